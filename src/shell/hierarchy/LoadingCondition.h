#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

#include <string>
#include <vector>

namespace game {

ENUM(eLoadingCondition, GameState = 0, ZoneSet, QuestComplete, QuestCurrent, Dungeon, ScreenRatio, GameFlow)
ENUM(eSceneType, Overworld = 1, Dungeon = 2, Town = 4, Login = 8, LoadGame = 16)
ENUM(eComparisonType, EqualTo = 0, LesserThan, LesserThanOrEqualTo, HigherThan, HigherThanOrEqualTo)

struct ValueComparison {
    DESCRIBE_RECORD(ValueComparison)
    float value = 0;
    eComparisonType comparisonType = eComparisonType::EqualTo;

    bool Evaluate(float current) const;
};

/// One condition for placing things in the scene. Its type says which of the fields it uses.
struct LoadingCondition {
    DESCRIBE_RECORD(LoadingCondition)
    eLoadingCondition conditionType = eLoadingCondition::GameState;
    /// True in any of these scene types, and before there is a game state.
    std::vector<eSceneType> sceneType;
    std::string questGUID;
    /// The objective's index, or -1 for the whole quest.
    int32_t objectiveID = -1;
    int32_t dungeonGroupID = 0;
    int32_t dungeonID = 0;
    /// Compares the screen's width divided by its height.
    ValueComparison screenRatioComparison;
    /// The name of the game flow's active state.
    std::string fsmStateName;

    bool Holds() const;
};

/// Callbacks that answer the conditions' questions about the game. A condition whose callback isn't set is false.
struct LoadingHooks {
    Delegate<bool(const std::string& quest, int32_t objective)> isQuestComplete;
    Delegate<bool(const std::string& quest, int32_t objective)> isQuestCurrent;
    Delegate<bool(int32_t group, int32_t dungeon)> isInDungeon;
};
LoadingHooks& GetLoadingHooks();

}  // namespace game
