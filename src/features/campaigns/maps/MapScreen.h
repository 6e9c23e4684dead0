#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}  // namespace engine

namespace game {

class CampaignTextureCmp;
class DungeonMapTouchLogic;
class UI3DLobby;

/// Base of the full-screen maps: the world map, the chapter maps and the challenge levels.
class MapScreen : public UIController {
    DESCRIBE(MapScreen, UIController)
public:
    /// The map's picture, which is the parent of all objects on the map.
    Ref<SceneObject> MapTran;
    Ref<DungeonMapTouchLogic> TouchLogic;

    void OnChatBtnClick();
    void OnFriendBtnClick();

    bool IsFullscreen() const override { return true; }
    Task OnRemoveFromStack() override;
};

/// A map with nodes, dotted lines between them, and the hero who walks along these lines.
class NodeMapScreen : public MapScreen {
    DESCRIBE(NodeMapScreen, MapScreen)
public:
    Ref<Label> ChapterNameLabel;
    Ref<CampaignTextureCmp> MapTex;
    Ref<SceneObject> NodeContainerTran;
    Ref<SceneObject> NodeObjInstance;
    Ref<TextureWidget> LobbyTexture;
    Vec3 RightRotation{0, -125, 0};
    Vec3 LeftRotation{0, 55, 0};

    /// The positions of the dots between two nodes.
    static std::vector<Vec2> GetDotPositions(const Vec2& start, const Vec2& end, float spacing);

    Task OnRemoveFromStack() override;

protected:
    void ShowMap(const std::string& mapName);
    /// Removes the node objects and the dots.
    void ClearMap();
    SceneObject& AddNodeObject(const std::string& nodeId, const Vec2& position);
    /// Null if there is no such node.
    SceneObject* FindNodeObject(const std::string& nodeId) const;
    /// Creates the dots between two nodes, and returns them.
    std::vector<Ref<SceneObject>> AddLink(const SceneObject& start, const SceneObject& end, const SceneObject& dot,
                                          SceneObject& container, float spacing);

    /// Shows the hero, standing still. If the model can't be loaded, Lobby stays null.
    void CreateBuddyModel();
    void StartWalking(const Vec2& from, const Vec2& to);
    void StopWalking();

    std::vector<Ref<SceneObject>> nodeObjList;
    Ref<UI3DLobby> Lobby;

private:
    void Turn(const Vec3& angles);

    std::vector<Ref<SceneObject>> linkNodeObjList;
};

}  // namespace game
