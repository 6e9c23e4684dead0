/*
 * Prepares objects for use by players and passes that use on. OnCreated gives the object its
 * stats, its Selectable and the layer by which IsGameObjectInteractable recognises it. IsInRange
 * measures from the interaction point nearest to the character, and Interact ends automatic
 * walking before it informs event listeners and the object's own delegate.
 */
#include "characters/interaction/InteractableComponent.h"

#include "characters/stats/InteractableStatsComponent.h"
#include "engine/base/Describe.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/hooks/SceneHooks.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/geometry/GeometryUtils.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(Selectable)
DESCRIBE_MEMBERS(InteractableComponent, interactionRange, interactionPoints, deselectOnInteract, localOnly,
                 disableInteraction, interactOnTap)

int InteractableComponent::GetInteractableLayer() {
    return FindLayer(InteractableLayerName);
}

void InteractableComponent::OnCreated() {
    SceneObject& object = GetSceneObject();
    if (!object.Get<IInteractable>()) object.Add<InteractableStatsComponent>();
    object.GetOrAdd<Selectable>();
    // The layer is set only on an object with a collider. Without one, the object is switched off
    // instead of staying in the scene unusable.
    if (object.Get<Collider>()) return object.SetLayer(GetInteractableLayer());
    DebugSystem::LogError("Interactable " + GetName() + " does not have a have a collider!");
    object.SetActive(false);
}

SceneObject& InteractableComponent::GetClosestInteractionPointTransform(const Vec3& origin) const {
    SceneObject* closest = &GetSceneObject();
    float leastDistance = std::numeric_limits<float>::max();
    for (const Ref<SceneObject>& point : interactionPoints) {
        // Empty entries are skipped. If no point remains, the object itself is returned, and of
        // equally near points the first wins.
        if (!point) continue;
        const float distance = GameUtils::GetDistSqXZ(point->GetPosition(), origin);
        if (distance >= leastDistance) continue;
        closest = point.Get();
        leastDistance = distance;
    }
    return *closest;
}

Vec3 InteractableComponent::GetClosestInteractionPoint(const Vec3& origin) const {
    return GetClosestInteractionPointTransform(origin).GetPosition();
}

bool InteractableComponent::IsInRange(const SceneObject& character) const {
    const Vec3 position = character.GetPosition();
    return GameUtils::GetDistXZ(position, GetClosestInteractionPoint(position)) < interactionRange;
}

void InteractableComponent::Interact(SceneObject* player) {
    const SceneHooks& scene = GetSceneHooks();
    if (scene.isCampaign()) scene.stopCampaignAutoPathFind(false);
    else scene.stopWorldMapPath();

    // Checked after the walk was ended, so a blocking screen suppresses the event and the delegate
    // but not the stop.
    if (UIStack::Instance() && UIStack::Instance()->IsUIBlockingScreen()) return;
    EventManager::Raise(OnInteractEvent{.player = player, .interactable = &GetSceneObject()});
    onInteract(player);
}

}  // namespace game
