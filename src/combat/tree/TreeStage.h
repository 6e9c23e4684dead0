#pragma once

#include "combat/fighter/FighterSlots.h"
#include "combat/fighter/TeamData.h"

#include <set>

namespace game {

/// The fighters of an event-tree battle: places the waves that CombatLogic names on the formations, and lets them enter
/// row by row.
class TreeStage : public FighterSlots {
public:
    static constexpr int32_t kTeamLength = 9;

    TreeStage() : FighterSlots(kTeamLength) {}

    /// Places all that are missing at once, without an entrance.
    void SetupTeams();
    void SetupTeam(int32_t team);
    /// Ends when all have entered. Rows are loaded one after the other and out of sight.
    Task SetupTeamsCoroutine();
    Task SetupTeamCoroutine(int32_t team);

    // Adds a fighter to a running battle.
    void AddCombatant(const CombatantData& data, const CombatantAttributes& attributes);
    Task AddCombatantAsync(CombatantData data, CombatantAttributes attributes);

    /// Removes all fighters in the frame after the next, and unloads the models of the other teams.
    void CleanupTeams();
    /// Call this every frame.
    void UpdateDestroyDudes();

private:
    using Entry = TeamComparer::Entry;
    using Entries = std::vector<Entry>;

    /// The current waves of these teams, in the order of their entrance.
    Entries GetPlacementList(std::initializer_list<int32_t> teams) const;
    SceneObject* FindAnchor(const CombatantData& data) const;
    bool IsHidden(const CombatantIndex& index) const;
    /// With entersLater, the fighter is out of sight until then.
    Newcomer Describe(const CombatantData& data, bool entersLater);

    Task LoadCharactersCoroutine(Entries list, bool isStaged);
    Task SpawnCharactersCoroutine(Entries list, bool isStaged);
    void Reveal(Combatant& fighter);
    void JoinWave(const CombatantData& data, const CombatantAttributes& attributes);

    /// Paths of the models that this battle has used, and of those that the player's own team keeps.
    std::set<std::string> toRemove, toPreserve;
    /// The frames until the fighters are removed; -1 if they stay.
    int framesToDestruction = -1;
};

}  // namespace game
