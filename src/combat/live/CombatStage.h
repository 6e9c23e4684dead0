#pragma once

#include "combat/fighter/CombatantAttributes.h"
#include "combat/fighter/FighterBody.h"
#include "combat/sync/CombatSyncEvents.h"
#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"

#include <array>

namespace game {

/// The fighters of a live battle in their slots: loads their models, places them on the formations and lets them enter.
class CombatStage : public Tracked {
public:
    static constexpr int32_t kTeamCount = 2;
    static constexpr int32_t kTeamLength = 6;
    /// Stands in for a model that can't be loaded.
    static constexpr const char* kPlaceholderModel = "P001-Variant";

    /// Null for an empty slot, and for an address that is out of range.
    Combatant* GetCombatant(const CombatantIndex& index) const;
    /// By team, then by slot.
    std::vector<Combatant*> GetCombatants() const;
    int32_t GetTeamCount(int32_t team) const;

    /// Ends when all have appeared. A fighter without a slot or an anchor is logged and left out.
    Task SetupTeams(CombatCharacterList records);
    void StopLoading() { StopTasksOf(this); }

    // For fighters that join a running battle, at the formation that their team's wave names.
    void AddCombatant(const CombatCharacterPtr& data, const CombatantAttributes& attributes);
    TaskHandle AddCombatantAsync(CombatCharacterPtr data, CombatantAttributes attributes);

    void RemoveCombatant(const CombatantIndex& idx);
    void CleanupTeam(int32_t team);
    void Clear();

private:
    struct Slot {
        FighterBody body;
        bool isLoading = false;
    };
    using Batches = std::array<CombatCharacterList, 2>;

    static bool IsOnStage(const CombatantIndex& index);
    Slot& SlotOf(const CombatantIndex& index) { return slots.at(index.TeamIndex).at(index.IndexOnTeam); }

    Task LoadCharacters(Batches batches, bool hasBossEntrance);
    Task LoadCharacter(CombatCharacterPtr record, bool hasBossEntrance);
    Task SpawnCharacters(Batches batches, bool hasBossEntrance);
    Task WaitUntilReady(CombatCharacterList batch);
    Task EnterAfterBoss();

    Task AddCombatantCoroutine(CombatCharacterPtr data, CombatantAttributes attributes);
    /// Null, with an error logged, if the fighter can't join.
    SceneObject* FindPlaceToJoin(const CombatCharacterSyncData& data, std::string_view caller) const;
    void Join(Combatant& fighter, const CombatantAttributes& attributes);

    /// Loads the fighter's model, or the placeholder, and seats it.
    Task LoadAndSeat(CombatCharacterPtr record, Ref<SceneObject> anchor);
    /// Builds the character of a pooled variant in the record's slot. On failure the variant goes back to its pool.
    Combatant* Seat(SceneObject* pooled, const CombatCharacterPtr& record, SceneObject& anchor);

    std::array<std::array<Slot, kTeamLength>, kTeamCount> slots;
};

}  // namespace game
