#pragma once

#include "characters/data/BaseDataModel.h"
#include "characters/stats/CombatTypes.h"
#include "characters/stats/GenericFormulaValue.h"
#include "engine/base/maths/Colour.h"
#include "shell/util/objects/ResourcesReference.h"

namespace engine {
class SceneObject;
}

namespace game {

class DungeonGroupModel;
class LootListModel;
class MonsterSetModel;

ENUM(eDungeonDifficulty, Easy = 0, Normal, Hard, VeryHard)

/// A dungeon that the player can enter. The server uses its loot and experience values.
class DungeonModel : public BaseDataModel {
    DESCRIBE(DungeonModel, BaseDataModel)
public:
    static constexpr std::string_view AllowedVariables[] = {"Level"};

    std::string displayName;
    eDamageType element = eDamageType::Neutral;
    int length = 1;
    int staminaCost = 0;
    /// The limits of the dungeon's level.
    int minLevel = 0;
    int maxLevel = 0;
    eDungeonDifficulty difficulty = eDungeonDifficulty::Easy;
    /// The largest party.
    int maxCharacters = 1;
    bool isSafeZone = false;
    /// For the statistics: completing this dungeon ends the tutorial.
    bool userTutorialStatTrackingCompletionStep = false;
    ResourcesReference openingCinematicRef;
    ResourcesReference closingCinematicRef;
    /// The scene of a quest dungeon; empty if the server assembles the level.
    std::string specificLevel;
    std::string objectiveTitle;
    std::string objectiveDescription;

    // The rewards for each enemy, followed by those for the boss.
    int minGold = 0;
    int maxGold = 0;
    int minItems = 0;
    int maxItems = 0;
    int minSpirits = 0;
    int maxSpirits = 0;
    GenericFormulaValueModel minXPFormula;
    GenericFormulaValueModel maxXPFormula;
    Ref<LootListModel> itemLootList;
    Ref<LootListModel> spiritLootList;
    int bossMinGold = 0;
    int bossMaxGold = 0;
    int bossMinItems = 0;
    int bossMaxItems = 0;
    int bossMinSpirits = 0;
    int bossMaxSpirits = 0;
    Ref<LootListModel> bossItemLootList;
    Ref<LootListModel> bossSpiritLootList;
    float healthOrbMultiplier = 1;
    float manaOrbMultiplier = 1;

    Colour fogColor{1, 1, 1, 0};
    float fogDistStart = 35;
    float fogDistEnd = 50;
    float fogHeightStart = 0;
    float fogHeightEnd = 0;
    float groundHeight = 0;

    std::vector<std::string> layouts;
    std::vector<Ref<MonsterSetModel>> monsterSets;
    std::vector<Ref<MonsterSetModel>> bossMonsterSets;
    /// The group that lists this dungeon.
    Ref<DungeonGroupModel> group;
    ResourcesReference dungeonAvailableRef;
    ResourcesReference dungeonCompletedRef;

    /// The dungeon that is played, or null.
    static DungeonModel* Current();

    const std::string& GetName() const override { return displayName; }
    int GetCurrentStaminaCost() const { return staminaCost; }
    bool IsQuestDungeon() const { return !specificLevel.empty(); }
    const std::string& DungeonCompletedTexturePath() const { return dungeonCompletedRef.fileName; }
    const std::string& DungeonAvailableTexturePath() const { return dungeonAvailableRef.fileName; }
    /// Templates; null if there is none.
    SceneObject* OpeningCinematic() const;
    SceneObject* ClosingCinematic() const;

    /// Both are for the current character; false if there is none.
    bool IsCompleted() const;
    /// Each dungeon of a group unlocks the next, and the group unlocks the first. An event group unlocks them all.
    bool IsUnlocked() const;

    /// Throws std::runtime_error if a loot list is missing.
    Table GetServerData() const override;

protected:
    std::vector<std::string_view> ServerDataFields() const override;
};

}  // namespace game
