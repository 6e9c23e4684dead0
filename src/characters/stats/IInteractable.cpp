/*
 * Runs an interaction locally and repeats it on the other clients. Interact applies the cooldown
 * and sends InteractRPC; both paths meet in InteractFromRPC, which has no cooldown of its own.
 */
#include "characters/stats/IInteractable.h"

#include "characters/interaction/InteractableComponent.h"
#include "characters/stats/BaseStatsComponent.h"
#include "engine/frame/Clock.h"
#include "realtime/Replication.h"

namespace game {

InteractableComponent* IInteractable::Interactable() const {
    return AsStats().GetSceneObject().Get<InteractableComponent>();
}

float IInteractable::InteractionRangeSq() const {
    // Without an interactable the range is 0.
    const float range = Interactable() ? Interactable()->interactionRange : 0;
    return range * range;
}

bool IInteractable::IsInRange(const SceneObject* character) const {
    return character && Interactable() && Interactable()->IsInRange(*character);
}

void IInteractable::Interact(SceneObject* player) {
    constexpr double kCooldown = 0.5;
    const double now = GetClock().time;
    // A refused attempt doesn't restart the cooldown: after one at 10.0 s, 10.4 is ignored and
    // 10.5 goes through.
    if (lastInteractTimestamp && now - *lastInteractTimestamp < kCooldown) return;
    lastInteractTimestamp = now;
    InteractFromRPC(player);
    if (!AsStats().LocalOnly) CallOthers(AsStats(), "InteractRPC", Replication::GetViewId(player));
}

void IInteractable::InteractRPC(ViewId playerViewId) {
    // Tested before the id is resolved, so a refused call changes nothing on this client.
    if (!Replication::MayCallerActFor(playerViewId.p))
        throw std::invalid_argument("a player can't use objects in another's name");
    InteractFromRPC(Replication::GetObjectFromViewId(playerViewId));
}

void IInteractable::InteractFromRPC(SceneObject* player) {
    if (player && Interactable()) Interactable()->Interact(player);
}

}  // namespace game
