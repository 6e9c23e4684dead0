#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "scenes/maps/MiniMapIntactItem.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class TextWidget;
}

namespace game {

class DialogueTextureCmp;
class MiniMapIntactGridScroll;

/// Maps world positions of one land to its picture.
struct MiniMapConfig {
    DESCRIBE_RECORD(MiniMapConfig)
    std::string m_Scene;
    float m_Scale = 1;
    Vec2 m_Size{0};
    Vec3 m_Offset{0};
};

/// The map of the current land, with the player, the NPCs and the transfer points: the view "MiniMapView". A click on
/// the map or in its list walks the player there.
class MiniMapController : public UIController {
    DESCRIBE(MiniMapController, UIController)
public:
    Ref<DialogueTextureCmp> m_MiniMapTexture;
    Ref<SceneObject> m_PlayerTemplate;
    Ref<SceneObject> m_NpcTemplate;
    Ref<SceneObject> m_TransferTemplate;
    Ref<TextWidget> m_SceneName;
    Ref<MiniMapIntactGridScroll> m_GridScroll;
    Ref<SceneObject> mAniamtionTarget;
    std::vector<MiniMapConfig> m_MiniMapConfigs;
    // For a land without a configuration
    float m_Scale = 1;
    Vec2 m_Size{0};
    Vec3 m_Offset{0};
    /// Frames to skip between two moves of the icons.
    int m_FrameDelta = 0;

    Vec3 TranslatePosToMap(const Vec3& world) const;
    Vec3 TranslateMapToPos(const Vec3& map) const;
    void OnMapClick();
    void OnMapLoadingOver();

    bool ShowUIBlocker() const override { return true; }
    Task OnRemoveFromStack() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    struct MiniMapObject {
        Ref<SceneObject> m_MinimapObject;
        Ref<SceneObject> m_WorldObject;
    };

    void Init();
    void Create();
    void AddIcon(const SceneObject& original, SceneObject& followed);
    void AddNpcs();
    void AddTransferPoints();
    void PlaceIcons() const;

    std::string m_Scene;
    std::vector<MiniMapObject> icons;
    std::vector<MiniMapIntactItemData> m_IntactDatas;
    int index = 0;
};

}  // namespace game
