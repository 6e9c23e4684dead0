#include "characters/stats/NPCStatsComponent.h"

#include "characters/interaction/InteractableComponent.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "realtime/Replication.h"
#include "shell/util/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(NPCStatsComponent, InteractRPC)

/// In seconds.
constexpr double kPauseBetweenInteractions = 0.5;

void NPCStatsComponent::OnSpawn() {
    LocalOnly = Interactable() && Interactable()->localOnly;
}

void NPCStatsComponent::ChangeTeamToInteractable() {
    SetTeam(eTeamId::Interactable);
    GetSceneObject().SetLayer(InteractableComponent::GetInteractableLayer());
    GetSceneObject().GetOrAdd<InteractableComponent>();
}

void NPCStatsComponent::ChangeTeamToEnemy() {
    SetTeam(eTeamId::Enemy);
    GetSceneObject().SetLayer(FindLayer("Enemy"));
}

InteractableComponent* NPCStatsComponent::Interactable() const {
    return GetSceneObject().Get<InteractableComponent>();
}

float NPCStatsComponent::InteractionRangeSq() const {
    return Interactable() ? GameUtils::Square(Interactable()->interactionRange) : 0;
}

bool NPCStatsComponent::IsInRange(const SceneObject* character) const {
    return character && Interactable() && Interactable()->IsInRange(*character);
}

void NPCStatsComponent::Interact(SceneObject* player) {
    const double now = GetClock().time;
    if (_lastInteractTimestamp && now - *_lastInteractTimestamp < kPauseBetweenInteractions) return;
    _lastInteractTimestamp = now;
    InteractFromRPC(player);
    if (!LocalOnly) CallOthers(*this, "InteractRPC", Replication::GetViewId(player));
}

void NPCStatsComponent::InteractFromRPC(SceneObject* player) {
    if (player && Interactable()) Interactable()->Interact(player);
}

void NPCStatsComponent::InteractRPC(ViewId playerViewId) {
    InteractFromRPC(Replication::GetObjectFromViewId(playerViewId));
}

}  // namespace game
