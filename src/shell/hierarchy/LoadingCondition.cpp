/*
 * Evaluates a single loading condition against the present state of the game. Holds() picks the
 * question by the condition's type: game state, game flow and screen size are read directly, while
 * quests and dungeons are put to the callbacks in GetLoadingHooks(). Nothing is cached, so the
 * answer can differ from one call to the next.
 */
#include "shell/hierarchy/LoadingCondition.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/device/ScreenSize.h"
#include "engine/graph/StateMachine.h"
#include "shell/events/GameStateEvents.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ValueComparison, value, comparisonType)
DESCRIBE_MEMBERS(LoadingCondition, conditionType, sceneType, questGUID, objectiveID, dungeonGroupID, dungeonID,
                 screenRatioComparison, fsmStateName)

LoadingHooks& GetLoadingHooks() {
    static Global<LoadingHooks> hooks;
    return *hooks;
}

bool ValueComparison::Evaluate(float current) const {
    switch (comparisonType) {
        // Equality is exact, without a tolerance for rounding.
        case eComparisonType::EqualTo: return current == value;
        case eComparisonType::LesserThan: return current < value;
        case eComparisonType::LesserThanOrEqualTo: return current <= value;
        case eComparisonType::HigherThan: return current > value;
        case eComparisonType::HigherThanOrEqualTo: return current >= value;
    }
    return false;
}

static float GetScreenRatio() {
    // Both sides are converted before dividing; in whole numbers 1920 / 1080 would be 1 and not
    // about 1.78.
    return static_cast<float>(GetScreenSize().width) / static_cast<float>(GetScreenSize().height);
}

static bool IsIn(eSceneType scene) {
    switch (scene) {
        case eSceneType::Overworld: return GetGameState() == eGameState::Overworld;
        case eSceneType::Dungeon: return GetGameState() == eGameState::Dungeon;
        case eSceneType::Login: return GetGameState() == eGameState::Login;
        case eSceneType::LoadGame: return GetGameState() == eGameState::LoadGame;
        case eSceneType::Town: return false;
    }
    return false;
}

bool LoadingCondition::Holds() const {
    const LoadingHooks& hooks = GetLoadingHooks();
    switch (conditionType) {
        // Before there is a game state this holds whatever the list says. Afterwards an empty list
        // never matches.
        case eLoadingCondition::GameState: return !GetGameState() || std::ranges::any_of(sceneType, IsIn);
        case eLoadingCondition::ZoneSet: return false;
        case eLoadingCondition::QuestComplete: return hooks.isQuestComplete(questGUID, objectiveID);
        case eLoadingCondition::QuestCurrent: return hooks.isQuestCurrent(questGUID, objectiveID);
        case eLoadingCondition::Dungeon: return hooks.isInDungeon(dungeonGroupID, dungeonID);
        case eLoadingCondition::ScreenRatio: return screenRatioComparison.Evaluate(GetScreenRatio());
        case eLoadingCondition::GameFlow: {
            const StateMachine* flow = GetGameFlow();
            // Without a flow the condition is false, even if the name is empty.
            return flow && flow->GetActiveStateName() == fsmStateName;
        }
    }
    // Reached only by a type outside the enum, which then doesn't keep a set from being placed.
    return true;
}

}  // namespace game
