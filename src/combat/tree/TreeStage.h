#pragma once

#include "combat/fighter/CombatantAttributes.h"
#include "combat/fighter/FighterBody.h"
#include "combat/fighter/TeamData.h"
#include "engine/frame/Task.h"

#include <array>
#include <set>

namespace game {

/// The fighters of an event-tree battle in their slots: places the waves that CombatLogic names on the formations, and
/// lets them enter row by row.
class TreeStage : public Tracked {
public:
    static constexpr int32_t kTeamCount = 2;
    static constexpr int32_t kTeamLength = 9;

    /// Null for an empty slot, and for an address that is out of range.
    Combatant* GetCombatant(const CombatantIndex& index) const;
    /// By team, then by slot.
    std::vector<Combatant*> GetCombatants() const;
    int32_t GetTeamCount(int32_t team) const;

    /// Places all that are missing at once, without an entrance.
    void SetupTeams();
    void SetupTeam(int32_t team);
    /// Ends when all have entered. Rows are loaded one after the other and out of sight.
    Task SetupTeamsCoroutine();
    Task SetupTeamCoroutine(int32_t team);
    void StopLoading() { StopTasksOf(this); }

    // For fighters that join a running battle.
    void AddCombatant(const CombatantData& data, const CombatantAttributes& attributes);
    Task AddCombatantAsync(CombatantData data, CombatantAttributes attributes);

    void RemoveCombatant(const CombatantIndex& index);
    void CleanupTeam(int32_t team);
    /// Lets all fighters go in the frame after the next, and unloads the models of the other teams.
    void CleanupTeams();
    /// Call it in every frame.
    void UpdateDestroyDudes();

private:
    using Entry = TeamComparer::Entry;
    using Entries = std::vector<Entry>;

    static bool IsOnStage(const CombatantIndex& index);
    FighterBody& SlotOf(const CombatantIndex& index) { return slots.at(index.TeamIndex).at(index.IndexOnTeam); }
    /// The current waves of these teams, in the order of their entrance.
    static Entries GetPlacementList(std::initializer_list<int32_t> teams);
    SceneObject* FindAnchor(const CombatantData& data) const;
    bool IsHidden(const CombatantIndex& index) const;

    Task LoadCharactersCoroutine(Entries list, bool isStaged);
    Task SpawnCharactersCoroutine(Entries list, bool isStaged);
    Task WaitUntilReady(Entries batch);
    void Reveal(Combatant& fighter);

    void SeatNow(const CombatantData& data, SceneObject& anchor);
    /// Loads the fighter's model, or the placeholder, and seats it; out of sight if it is to enter later.
    Task LoadAndSeat(CombatantData data, Ref<SceneObject> anchor, bool isHidden);
    bool Seat(SceneObject* pooled, const CombatantData& data, SceneObject& anchor, bool isHidden);
    void Join(const CombatantData& data, const CombatantAttributes& attributes);
    void DestroyFighters();

    std::array<std::array<FighterBody, kTeamLength>, kTeamCount> slots;
    TaskHandle loading;
    /// Paths of the models that this battle has used, and of those that the player's own team keeps.
    std::set<std::string> toRemove, toPreserve;
    /// Frames until the fighters go; -1 while nobody wants that.
    int framesToDestruction = -1;
};

}  // namespace game
