/*
 * Holds the one quality profile of the running program and answers which record applies to a view.
 * It starts with built-in settings, which DataLoaded later replaces. Scenes announce themselves
 * through UseScene, and the remembered name is looked up afresh on each query.
 */
#include "shell/performance/PerformanceManager.h"

#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/graph/StateMachine.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/GameStateEvents.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

static Global<PerformanceManager> instance;

// The built-in profile lists no scenes, so without these entries every lookup would return null.
// Each view gets its own name as the key, and QuickCombatView shares the record of CombatView.
PerformanceManager::PerformanceManager() : PerformanceInfo(Table{{"profile", Table{{"cpu", "High"}}}}) {
    auto& scenes = PerformanceInfo.scenesToEnvironment;
    for (const auto& view : NamesOf(eENVIRONMENT()).Members()) scenes.emplace(view.name, eENVIRONMENT(view.value));
    scenes.emplace("QuickCombatView", eENVIRONMENT::CombatView);
}

PerformanceManager& PerformanceManager::Instance() {
    return *instance;
}

const EnvironmentInfo* PerformanceManager::FlowEnvironmentInfo() const {
    const StateMachine* flow = GetGameFlow();
    return flow ? PerformanceInfo.EnvironmentInfoForScene(flow->GetActiveStateName()) : nullptr;
}

const EnvironmentInfo* PerformanceManager::UseScene(const std::string& sceneName) {
    const EnvironmentInfo* environment = PerformanceInfo.EnvironmentInfoForScene(sceneName);
    if (environment) currentScene = sceneName;
    return environment;
}

void PerformanceManager::DataLoaded(const Value& data) {
    DataLookupsCache::Instance().CacheData(Table{{"performance", data}});
    // The records are overwritten in place, so pointers handed out earlier now show the new
    // values. currentScene stays, but has no record if the new profile doesn't list it.
    PerformanceInfo = game::PerformanceInfo(data);
    const auto state = GetGameState();
    const std::string message = Format("Loaded CPU profile {0}. Setting values for state = {1}",
                                       PerformanceInfo.CpuProfileName, state ? ToText(*state) : "none");
    DebugSystem::Log(message, "PerformanceManager");
}

}  // namespace game
