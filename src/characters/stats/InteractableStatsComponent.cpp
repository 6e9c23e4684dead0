#include "characters/stats/InteractableStatsComponent.h"

#include "characters/interaction/InteractableComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "realtime/Replication.h"

namespace game {

DESCRIBE_MEMBERS(InteractableStatsComponent, ShouldOutline, InteractRPC)

constexpr double kInteractionCooldown = 0.5;

void InteractableStatsComponent::OnStarted() {
    if (!Interactable()) return QZ::Debug::LogError("InteractableStatsComponent: _interactable is null");
    LocalOnly = Interactable()->localOnly;
    if (!LocalOnly) ReplicationView::Observe(*this);
}

InteractableComponent* InteractableStatsComponent::Interactable() const {
    return GetSceneObject().Get<InteractableComponent>();
}

bool InteractableStatsComponent::IsAlive() const {
    if (Interactable()) return Interactable()->IsAlive();
    QZ::Debug::LogError("Object should not have an interactable stat component without an interactable component.");
    return false;
}

float InteractableStatsComponent::InteractionRangeSq() const {
    const float range = Interactable() ? Interactable()->interactionRange : 0;
    return range * range;
}

bool InteractableStatsComponent::IsInRange(const SceneObject* character) const {
    if (!character || !Interactable()) {
        QZ::Debug::LogError("IsInRange: character or interactable is null");
        return false;
    }
    return Interactable()->IsInRange(*character);
}

void InteractableStatsComponent::Interact(SceneObject* player) {
    if (lastInteractTimestamp && GetClock().time - *lastInteractTimestamp < kInteractionCooldown) return;
    lastInteractTimestamp = GetClock().time;
    InteractFromRPC(player);
    if (!LocalOnly) CallOthers(*this, "InteractRPC", Replication::GetViewId(player));
}

void InteractableStatsComponent::InteractRPC(ViewId playerViewId) {
    InteractFromRPC(Replication::GetObjectFromViewId(playerViewId));
}

void InteractableStatsComponent::InteractFromRPC(SceneObject* player) {
    if (player && Interactable()) Interactable()->Interact(player);
}

}  // namespace game
