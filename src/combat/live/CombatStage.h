#pragma once

#include "combat/fighter/FighterSlots.h"
#include "combat/sync/CombatSyncEvents.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The fighters of a live battle: loads their models, places them on the formations and lets them enter.
class CombatStage : public FighterSlots {
public:
    static constexpr int32_t kTeamLength = 6;

    CombatStage() : FighterSlots(kTeamLength) {}

    /// Ends when all have appeared. A fighter without a slot or an anchor is logged and left out.
    Task SetupTeams(CombatCharacterList records);

    // Adds a fighter to a running battle, in the formation of its team's current wave.
    void AddCombatant(const CombatCharacterPtr& data, const CombatantAttributes& attributes);
    TaskHandle AddCombatantAsync(CombatCharacterPtr data, CombatantAttributes attributes);

private:
    using Batches = std::array<CombatCharacterList, 2>;

    static Newcomer Describe(const CombatCharacterPtr& record, SceneObject* anchor);
    Task LoadCharacters(Batches batches, bool hasBossEntrance);
    Task LoadCharacter(CombatCharacterPtr record, bool hasBossEntrance);
    Task SpawnCharacters(Batches batches, bool hasBossEntrance);
    Task EnterAfterBoss();

    Task AddCombatantCoroutine(CombatCharacterPtr data, CombatantAttributes attributes);
    /// Null, with an error logged, if the fighter can't join.
    SceneObject* FindPlaceToJoin(const CombatCharacterSyncData& data, std::string_view caller) const;
};

}  // namespace game
