#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Sprite;
}  // namespace engine

namespace game {

class ChallengeDungeonNode;

/// A node on the map of a challenge level: its marker, its enemy or building, and the dots towards its child nodes.
class ChallengeCampaignItemTemplate : public Component {
    DESCRIBE(ChallengeCampaignItemTemplate, Component)
public:
    Ref<Sprite> StateSprite;
    Ref<Sprite> UnknownSprite;
    Ref<Sprite> TypeSprite;
    Ref<SceneObject> PortalObj;
    Ref<SceneObject> MonsterContainer;

    /// The dots, by the child node's id.
    std::map<std::string, std::vector<Ref<SceneObject>>> linkNodeObjDic;

    ChallengeDungeonNode* MainNode() const;
    void SetCampaignData(ChallengeDungeonNode* node);
    void SetNodeInfo();
    void SetAllLinkNode();
    void SetLinkNode(const std::string& targetNodeId);
    /// Returns the enemy to its pool.
    void DestoryMonster();
    SceneObject* GetMonster() const { return monsterObj.Get(); }
    SceneObject* GetBuilding() const { return buildingModelObj.Get(); }

    void OnLateFrame() override;
    void OnDestroyed() override { DestoryMonster(); }

private:
    void SetNodeType();
    void LoadMonsterModel(const std::string& modelName);
    void OnMonsterLoaded(SceneObject* pooled);
    Task LoadBuildingModel(std::string name);
    void DestoryBuildingModel();

    Ref<ChallengeDungeonNode> mainNode;
    bool isBuildingLoading = false;
    Ref<SceneObject> buildingModelObj;
    bool isMonsterLoading = false;
    Ref<SceneObject> monsterObj;
};

}  // namespace game
