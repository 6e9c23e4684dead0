#include "shell/performance/PerformanceManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/graph/StateMachine.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/GameState.h"

namespace game {

static Global<PerformanceManager> instance;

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
    PerformanceInfo = game::PerformanceInfo(data);
    QZ::Debug::Log("Loaded CPU profile {0}. Setting values for state = {1}", PerformanceInfo.CpuProfileName,
                   ToText(GetGameState()));
}

}  // namespace game
