/*
 * Opens a treasure once and scatters its drops. OnCreated connects Loot to the interaction, the
 * destruction or both, so each way of opening ends in the same method, and a flag lets only the
 * first call through. PredeterminedDrops must be set before that call, as later ones no longer
 * read it.
 */
#include "dungeon/objects/TreasureDropComponent.h"

#include "characters/control/PlayerManager.h"
#include "characters/interaction/DestructibleComponent.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "dungeon/items/ModelIds.h"
#include "dungeon/objects/LootDrops.h"
#include "engine/base/Describe.h"
#include "engine/stage/animation/ClipPlayer.h"

namespace game {

DESCRIBE_MEMBERS(TreasureDropComponent, distributionArc, lootListIDs, lootLists)

void TreasureDropComponent::OnCreated() {
    SceneObject& object = GetSceneObject();
    auto* destructible = object.Get<DestructibleComponent>();
    _interactable = object.Get<InteractableComponent>();
    // Only an object that can be neither used nor destroyed gets an interaction added; a breakable
    // one needs none.
    if (!_interactable && !destructible) _interactable = &object.Add<InteractableComponent>();
    if (_interactable) _interactable->onInteract.Add(this, &TreasureDropComponent::Loot);
    if (destructible) destructible->onDestroy.Add(this, &TreasureDropComponent::Loot);
    FixIDs();
}

void TreasureDropComponent::FixIDs() {
    TakeIds(lootLists, lootListIDs, "loot list", GetName());
}

void TreasureDropComponent::Loot(SceneObject*) {
    if (_hasBeenOpened) return;
    _hasBeenOpened = true;
    // A treasure without drops still opens: the animation plays and the interaction ends as usual.
    if (PredeterminedDrops) {
        const SceneObject* localPlayer = PlayerManager::LocalPlayerGameObject();
        const auto* locomotion = localPlayer ? localPlayer->Get<LocomotionComponentAPP>() : nullptr;
        DropLoot(*PredeterminedDrops, GetSceneObject(), locomotion ? locomotion->Simulator() : nullptr,
                 distributionArc);
    }
    if (auto* opening = GetSceneObject().Get<ClipPlayer>()) opening->Play();
    // Null for an object that can only be destroyed.
    if (_interactable) _interactable->disableInteraction = true;
}

}  // namespace game
