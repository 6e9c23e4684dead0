/*
 * Answers the stats questions of an interactable object by asking its InteractableComponent.
 * Starting up copies the local-only setting and registers for replication only when interactions
 * are shared.
 */
#include "characters/stats/InteractableStatsComponent.h"

#include "characters/interaction/InteractableComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"

namespace game {

DESCRIBE_MEMBERS(InteractableStatsComponent, ShouldOutline, InteractRPC)

void InteractableStatsComponent::OnStarted() {
    if (!Interactable()) return QZ::Debug::LogError("InteractableStatsComponent: _interactable is null");
    // Interact reads this copy to decide whether to send, so later changes to the component's
    // localOnly go unnoticed.
    LocalOnly = Interactable()->localOnly;
    if (!LocalOnly) ReplicationView::Observe(*this);
}

bool InteractableStatsComponent::IsAlive() const {
    if (Interactable()) return Interactable()->IsAlive();
    QZ::Debug::LogError("Object should not have an interactable stat component without an interactable component.");
    return false;
}

bool InteractableStatsComponent::IsInRange(const SceneObject* character) const {
    // Only logs; the inherited check below returns false for either null.
    if (!character || !Interactable()) QZ::Debug::LogError("IsInRange: character or interactable is null");
    return IInteractable::IsInRange(character);
}

}  // namespace game
