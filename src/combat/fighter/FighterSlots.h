#pragma once

#include "combat/fighter/CombatantAttributes.h"
#include "combat/fighter/CombatantIndex.h"
#include "combat/fighter/FighterBody.h"
#include "engine/base/Delegate.h"
#include "engine/frame/Task.h"

#include <array>

namespace game {

/// The fighters of two teams in their slots. Base of the stages of both protocols, which differ in where their fighters
/// stand and how they enter.
class FighterSlots : public Tracked {
public:
    static constexpr int32_t kTeamCount = 2;

    /// Null for an empty slot, and for an address that is out of range.
    Combatant* GetCombatant(const CombatantIndex& index) const;
    /// Sorted by team, then by slot.
    std::vector<Combatant*> GetCombatants() const;
    /// The number of a team's slots, and of the fighters in them; 0 for an unknown team.
    int32_t GetTeamLength(int32_t team) const;
    int32_t GetTeamCount(int32_t team) const;

    void RemoveCombatant(const CombatantIndex& index);
    void CleanupTeam(int32_t team);
    /// Removes all fighters after a battle, without raising events for the HUD.
    void Clear();
    void StopLoading() { StopTasksOf(this); }

protected:
    struct Newcomer {
        CombatantIndex index;
        std::string model;
        /// Asset names by partition name.
        std::map<std::string, std::string> equipments;
        /// Without an anchor the fighter is left out.
        Ref<SceneObject> anchor;
        /// Called to set the fighter's data, as soon as it is in its slot.
        Delegate<void(Combatant&)> setUp;
    };

    explicit FighterSlots(int32_t teamLength);

    bool IsOnStage(const CombatantIndex& index) const;
    // Both use a placeholder if the model can't be loaded.
    void SeatNow(const Newcomer& newcomer);
    Task LoadAndSeat(Newcomer newcomer);
    /// Ends when `loading` has placed these fighters and their equipment is loaded, or after a timeout.
    Task WaitUntilReady(std::vector<CombatantIndex> indices);
    /// The fighter takes part in the running battle.
    void Join(Combatant& fighter, const CombatantAttributes& attributes);

    /// The task that loads the teams.
    TaskHandle loading;

private:
    /// False if the character can't be built. The pool gets back what isn't used.
    bool Seat(const Newcomer& newcomer, SceneObject* pooled);

    std::array<std::vector<FighterBody>, kTeamCount> slots;
};

}  // namespace game
