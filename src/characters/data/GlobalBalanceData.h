#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// The balancing values of the action game.
class GlobalBalanceData : public DataAsset {
    DESCRIBE(GlobalBalanceData, DataAsset)
public:
    /// Seconds for each point of stamina.
    int regenInterval = 0;
    /// Prices in hard currency.
    int staminaRefillCost = 0;
    int reviveCost = 0;
    int addSlotCost = 0;

    int meleeRetargetRange = 0;
    int rangedRetargetRange = 0;
    /// The radius within which a touch selects the player's character, and loot is picked up.
    float selfSelectRadius = 2.5f;
    /// In percent of the maximum.
    float healthOrbRestore = 20;
    float manaOrbRestore = 20;

    float elementalStrongMultiplier = 1.5f;
    float elementalWeakMultiplier = 0.5f;
    /// The damage of each side in percent, for one to four players.
    std::vector<float> monsterDamageScaling = {0, 0, 0, 0};
    std::vector<float> playerDamageScaling = {0, 0, 0, 0};
    /// The same by dungeon difficulty.
    std::vector<float> difficultyMonsterDamageScaling = {0, 0, 0, 0};
    std::vector<float> difficultyPlayerDamageScaling = {0, 0, 0, 0};

    int levelCap = 0;
    std::vector<int> levelXPCap;
    std::vector<int> levelStaminaValues;
    /// Its length also bounds the level of every character.
    std::vector<int> levelAffinityValues;
    std::vector<int> spiritSlotLevelUnlocks;
    bool xpExpanded = false;

    /// How the server spreads loot and gold over a level.
    int percentDestructiblesWithGold = 25;
    int percentOfGoldInDestructibles = 10;
    int monstersToGoldPilesProportion = 2;
    int goldVariance = 10;
    int minionLootWeight = 1;
    int standardLootWeight = 5;
    int championLootWeight = 10;
    int minionGoldWeight = 1;
    int standardGoldWeight = 2;
    int championGoldWeight = 4;

    static GlobalBalanceData& Instance();

    int MaxXP() const { return levelXPCap.empty() ? 0 : levelXPCap.back(); }
    /// In percent, for the current number of players.
    float GetNumPlayersMonsterDamage() const;
    float GetNumPlayersPlayerDamage() const;
    /// In percent. No dungeon reports its difficulty, so damage stays as it is.
    float GetDifficultyMonsterDamage() const { return 100; }
    float GetDifficultyPlayerDamage() const { return 100; }
};

}  // namespace game
