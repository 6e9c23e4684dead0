#include "shell/hierarchy/LoadingCondition.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/device/ScreenSize.h"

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
        case eComparisonType::EqualTo: return current == value;
        case eComparisonType::LesserThan: return current < value;
        case eComparisonType::LesserThanOrEqualTo: return current <= value;
        case eComparisonType::HigherThan: return current > value;
        case eComparisonType::HigherThanOrEqualTo: return current >= value;
    }
    return false;
}

static float GetScreenRatio() {
    return static_cast<float>(GetScreenSize().width) / static_cast<float>(GetScreenSize().height);
}

bool LoadingCondition::Holds() const {
    const LoadingHooks& hooks = GetLoadingHooks();
    switch (conditionType) {
        case eLoadingCondition::GameState: {
            const auto current = hooks.getSceneType();
            return !current || std::ranges::find(sceneType, *current) != sceneType.end();
        }
        case eLoadingCondition::ZoneSet: return false;
        case eLoadingCondition::QuestComplete: return hooks.isQuestComplete(questGUID, objectiveID);
        case eLoadingCondition::QuestCurrent: return hooks.isQuestCurrent(questGUID, objectiveID);
        case eLoadingCondition::Dungeon: return hooks.isInDungeon(dungeonGroupID, dungeonID);
        case eLoadingCondition::ScreenRatio: return screenRatioComparison.Evaluate(GetScreenRatio());
        case eLoadingCondition::GameFlow: return hooks.getGameFlowState && hooks.getGameFlowState() == fsmStateName;
    }
    return true;
}

}  // namespace game
