/*
 * Provides the shared balancing asset and picks its damage percentages by the number of players.
 * Both getters use the same lookup on different lists, and the players are counted anew on each
 * call.
 */
#include "characters/data/GlobalBalanceData.h"

#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalAsset.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(GlobalBalanceData, regenInterval, staminaRefillCost, reviveCost, addSlotCost, meleeRetargetRange,
                 rangedRetargetRange, selfSelectRadius, healthOrbRestore, manaOrbRestore, elementalStrongMultiplier,
                 elementalWeakMultiplier, monsterDamageScaling, playerDamageScaling, difficultyMonsterDamageScaling,
                 difficultyPlayerDamageScaling, levelCap, levelXPCap, levelStaminaValues, levelAffinityValues,
                 spiritSlotLevelUnlocks, xpExpanded, percentDestructiblesWithGold, percentOfGoldInDestructibles,
                 monstersToGoldPilesProportion, goldVariance, minionLootWeight, standardLootWeight, championLootWeight,
                 minionGoldWeight, standardGoldWeight, championGoldWeight)

static float ForPlayerCount(const std::vector<float>& scaling) {
    constexpr size_t kMaxPlayers = 4;
    // An empty list means 100 percent. It must be handled before the clamp, whose upper bound
    // would otherwise be 0, below its lower bound of 1.
    if (scaling.empty()) return 100;
    const size_t players = PlayerManager::sPlayerControllers().size();
    // No players count as one, and the count is capped at four and at the list's length. With two
    // entries, three players get index 1; with four entries, six players get index 3.
    return scaling[std::clamp<size_t>(players, 1, std::min(kMaxPlayers, scaling.size())) - 1];
}

GlobalBalanceData& GlobalBalanceData::Instance() {
    return GetGlobalAsset<GlobalBalanceData>();
}

float GlobalBalanceData::GetNumPlayersMonsterDamage() const {
    return ForPlayerCount(monsterDamageScaling);
}

float GlobalBalanceData::GetNumPlayersPlayerDamage() const {
    return ForPlayerCount(playerDamageScaling);
}

}  // namespace game
