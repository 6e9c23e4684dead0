/*
 * Draws one node of a challenge map according to the state of its ChallengeDungeonNode.
 * SetCampaignData stores the node and SetNodeInfo draws it, and the latter can be repeated
 * whenever the node's state changes. Enemies and buildings are loaded asynchronously; for each, a
 * loading flag and a reference to the finished model prevent a second load. The dots towards child
 * nodes are drawn separately, from linkNodeObjDic and the states of the children.
 */
#include "features/campaigns/challenge/ChallengeCampaignItemTemplate.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/views/PooledCharacter.h"
#include "content/bundles/AssetManager.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "features/campaigns/maps/DungeonHudConfig.h"
#include "shell/pools/ObjectManager.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChallengeCampaignItemTemplate, StateSprite, UnknownSprite, TypeSprite, PortalObj, MonsterContainer)

using namespace DungeonHudConfig;

ChallengeDungeonNode* ChallengeCampaignItemTemplate::MainNode() const {
    return mainNode.Get();
}

// A null node is ignored, so the node set before stays in place.
void ChallengeCampaignItemTemplate::SetCampaignData(ChallengeDungeonNode* node) {
    if (!node) return;
    mainNode = node;
    SetNodeInfo();
}

void ChallengeCampaignItemTemplate::SetNodeInfo() {
    if (!mainNode) return;
    const bool isKnown = mainNode->GetNodeState() != DungeonState::Unknown;
    GetSceneObject().SetActive(isKnown);
    StateSprite->SetSpriteName(isKnown ? KnownSpriteName : UnKnownSpriteName);
    SetShown(UnknownSprite, !isKnown);
    SetNodeType();
}

// Needs mainNode to be set, which SetNodeInfo has checked. The order of the tests matters: an
// enemy takes precedence over the node's type, and the plain icon is used only when there is no
// enemy, building or portal.
void ChallengeCampaignItemTemplate::SetNodeType() {
    const ChallengeNodeType type = mainNode->GetNodeType();
    const DungeonState state = mainNode->GetNodeState();
    const bool isOpen = state == DungeonState::UnComplated;

    if (mainNode->HadMonster()) {
        const std::string modelName = mainNode->GetNodeMonsterModelName();
        // An empty name means that there is no enemy to show, so one placed earlier is removed.
        // With a name, a node that isn't open starts no load, but a model already there stays.
        if (modelName.empty()) {
            DestoryMonster();
            // With it, the part that takes taps on the monster.
            MonsterContainer->SetActive(false);
        } else if (isOpen) LoadMonsterModel(modelName);
    } else if (const auto building = NodeTypeModel.find(type); building != NodeTypeModel.end()) {
        // Not started as a task of this object, because the load must continue while the nodes are hidden by a dialog.
        if (isOpen) Coroutines::Run(LoadBuildingModel(building->second));
        else DestoryBuildingModel();
    } else if (type == ChallengeNodeType::PortalPoint) {
        // Unlike the icons below, a portal stays visible once its node is completed.
        PortalObj->SetActive(state != DungeonState::Unknown);
    } else {
        const auto icon = ChallengeNodeTypeSprite.find(type);
        const bool hasIcon = icon != ChallengeNodeTypeSprite.end();
        SetShown(TypeSprite, isOpen && hasIcon);
        if (hasIcon) TypeSprite->SetSpriteName(icon->second);
    }
}

void ChallengeCampaignItemTemplate::SetAllLinkNode() {
    for (const auto& [childId, dots] : linkNodeObjDic) SetLinkNode(childId);
}

void ChallengeCampaignItemTemplate::SetLinkNode(const std::string& targetNodeId) {
    const auto link = linkNodeObjDic.find(targetNodeId);
    if (!mainNode || link == linkNodeObjDic.end()) return;
    const ChallengeDungeonNode* child = mainNode->MainMap().GetNodeById(targetNodeId);
    // A child that the map doesn't contain counts as visible; the dots are hidden only for a child
    // that is found and Unknown.
    const bool isVisible = !child || child->GetNodeState() != DungeonState::Unknown;
    for (const Ref<SceneObject>& dot : link->second) {
        dot->Get<Sprite>()->SetSpriteName(isVisible ? KnownLinkNodeName : UnKnownLinkNodeName);
        dot->SetActive(isVisible);
    }
}

void ChallengeCampaignItemTemplate::LoadMonsterModel(const std::string& modelName) {
    // The exchange both tests and sets the flag: the first call reads false and goes on, a second
    // call during the load reads true and returns. If a model is already there, the flag isn't
    // touched.
    if (monsterObj || std::exchange(isMonsterLoading, true)) return;
    // The callback has no owner, so that a model is returned to its pool even if this object was destroyed.
    const auto onLoaded = [item = Ref(this)](SceneObject* pooled) {
        if (item) item->OnMonsterLoaded(pooled);
        else if (pooled) ObjectManager::DestroyManagedObject(pooled);
    };
    ObjectManager::GetNextAsync(CharacterVariant::PathOf(modelName + "-I"), Vec3(0), Quat(), onLoaded);
}

void ChallengeCampaignItemTemplate::OnMonsterLoaded(SceneObject* pooled) {
    if (!pooled) return;
    auto* variant = pooled->Get<CharacterVariant>();
    // The flag is false here if DestoryMonster ran during the load. The late model is then no
    // longer wanted and goes straight back to its pool.
    if (!variant || monsterObj || !isMonsterLoading) return ObjectManager::DestroyManagedObject(pooled);
    isMonsterLoading = false;

    MonsterContainer->SetActive(true);
    pooled->SetParent(MonsterContainer.Get());
    variant->SyncLoad = false;
    monsterObj = PlaceCharacter(*variant, *MonsterContainer, {MonsterPos, MonsterRotation, MonsterScale});
}

void ChallengeCampaignItemTemplate::DestoryMonster() {
    // Clearing the flag is what cancels a load in progress, so it must happen even when there is
    // no monster yet.
    isMonsterLoading = false;
    // The field is emptied first, so that a repeated call, such as the one from OnDestroyed, finds
    // nothing left to return.
    const Ref monster = std::exchange(monsterObj, nullptr);
    if (!monster) return;
    // The character is reused through its pool, so its effects are stopped before it is returned.
    if (auto* effects = monster->Get<MoveEditor::FXHelper>()) effects->StopAll(true);

    // The children of an object that is being destroyed can't get another parent.
    auto* variant = GetSceneObject().IsDoomed() ? nullptr : MonsterContainer->GetBelow<CharacterVariant>(Search::All);
    if (variant) ReturnCharacter(*variant);
}

// The name is taken by value, because a coroutine keeps its own copy of it across the wait,
// whereas a reference could outlive the caller's string.
Task ChallengeCampaignItemTemplate::LoadBuildingModel(std::string name) {
    // A model that has been loaded before is only shown again.
    if (buildingModelObj) co_return buildingModelObj->SetActive(true);
    if (std::exchange(isBuildingLoading, true)) co_return;
    const AssetLoader<SceneObject> loader(name, this, &GetSceneObject());
    co_await loader;
    if (!loader.Success()) co_return;

    isBuildingLoading = false;
    buildingModelObj = loader.Instance();
    // The node may have been completed during the load, so its state is checked again and a model
    // that came too late is removed at once.
    if (!mainNode || mainNode->IsNodeCompleted()) co_return DestoryBuildingModel();
    const bool isBox = mainNode->GetNodeType() == ChallengeNodeType::BoxPoint;
    buildingModelObj->SetLocalPosition(GeneralModelPos);
    buildingModelObj->SetLocalScale(GeneralModelScale);
    buildingModelObj->SetAngles(isBox ? BoxModelRotation : GeneralModelRotation);
}

void ChallengeCampaignItemTemplate::DestoryBuildingModel() {
    isBuildingLoading = false;
    if (buildingModelObj) Destroy(std::exchange(buildingModelObj, nullptr).Get());
}

// Repeated in each frame, since either model can arrive or disappear between two frames.
void ChallengeCampaignItemTemplate::OnLateFrame() {
    if (monsterObj) DrawAbovePanel(*monsterObj);
    if (buildingModelObj) DrawAbovePanel(*buildingModelObj);
}

}  // namespace game
