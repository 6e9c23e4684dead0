/*
 * Switches a character between enemy and interactable by changing its team and scene layer
 * together.
 */
#include "characters/stats/NPCStatsComponent.h"

#include "characters/interaction/InteractableComponent.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"

namespace game {

DESCRIBE_MEMBERS(NPCStatsComponent, InteractRPC)

void NPCStatsComponent::OnSpawn() {
    LocalOnly = Interactable() && Interactable()->localOnly;
}

void NPCStatsComponent::ChangeTeamToInteractable() {
    SetTeam(eTeamId::Interactable);
    GetSceneObject().SetLayer(InteractableComponent::GetInteractableLayer());
    GetSceneObject().GetOrAdd<InteractableComponent>();
}

// The InteractableComponent stays on the object; only team and layer change back, and
// IsCountedAsTarget follows the team.
void NPCStatsComponent::ChangeTeamToEnemy() {
    SetTeam(eTeamId::Enemy);
    GetSceneObject().SetLayer(FindLayer("Enemy"));
}

}  // namespace game
