#pragma once

#include "characters/stats/IInteractable.h"
#include "characters/stats/StatsComponent.h"

namespace game {

/// The stats of a character that can change from an enemy to an NPC that players talk to.
class NPCStatsComponent : public StatsComponent, public IInteractable {
    DESCRIBE(NPCStatsComponent, StatsComponent)
public:
    static constexpr std::string_view kPeerMethods =
        "SetHitPointsRPC, SetEnergyRPC, SetManaRPC, SetTempHealthRPC, ForceKillRPC, InteractRPC";

    bool IsCountedAsTarget() const override { return Team() == eTeamId::Enemy; }
    /// Any player may send this call, not only the owner.
    bool IsOpenToAll(std::string_view method) const override { return method == "InteractRPC"; }
    /// Copies localOnly of the InteractableComponent.
    void OnSpawn();
    void ChangeTeamToInteractable();
    /// Makes the character an enemy again.
    void ChangeTeamToEnemy();

protected:
    const BaseStatsComponent& AsStats() const override { return *this; }
};

}  // namespace game
