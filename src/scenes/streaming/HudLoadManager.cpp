/*
 * Loads the HUDs that the configuration lists for a state, and reports once with the names to
 * show. LoadHudAsync puts all names into a pending set; each HUD that finishes leaves it, and the
 * last one, or the first failure, triggers the report. The names to show come from the current
 * configuration and the substitutes switch, both for that report and when HUDs are put back on the
 * screen stack. The configuration must have been fetched before a state can be loaded.
 */
#include "scenes/streaming/HudLoadManager.h"

#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "scenes/streaming/LoadConfigs.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/stack/UIStack.h"

#include <map>
#include <set>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(HudLoadConfig, Load, Show, Substitutes)

namespace HudLoadManager {

namespace {

struct State {
    std::map<std::string, HudRootEntry> m_HudRootDict;
    LoadConfigs<HudLoadConfig> m_HudLoadConfigDict;
    bool completed = false;
    /// The configuration of the current or last load.
    HudLoadConfig m_Config;
    /// The HUDs that the running load still waits for.
    std::set<std::string> pending;
    HudLoadComplete m_Complete;
    TaskHandle restacking;
};
Global<State> state;
Global<bool> usesSubstitutes(Lifetime::Account);

// Take Show = A, B and the substitutes A: C and D: E. With the switch off, A is listed and stays,
// but D is not, so E is added: A, B, E. With it on, A is replaced too: B, C, E. Substitutes go to
// the end, not to the place of the HUD they replace.
std::vector<std::string> GetShownNames() {
    std::vector<std::string> shown = state->m_Config.Show;
    for (const auto& [name, substitutes] : state->m_Config.Substitutes) {
        if (!*usesSubstitutes && std::ranges::count(shown, name) > 0) continue;
        std::erase(shown, name);
        shown.insert(shown.end(), substitutes.begin(), substitutes.end());
    }
    return shown;
}

UIController* FindScreen(const std::string& name) {
    const HudRootEntry* hud = GetHudRoot(name);
    auto* screen = hud && hud->GetRoot() ? hud->GetRoot()->Get<UIController>() : nullptr;
    return screen && screen->IsHudUI() ? screen : nullptr;
}

/// Shows the HUDs in their order, and waits for those that must be loaded again.
Task Restack(std::vector<std::string> names) {
    for (const std::string& name : names) {
        HudRootEntry* hud = GetHudRoot(name);
        // Not while a load is running: asking an entry again replaces its callbacks, and the load
        // would then wait forever for that name.
        if (hud && !hud->GetRoot() && state->pending.empty()) {
            Answer<std::string> loaded;
            // Either outcome resumes the task. After a failure there is still no root, so
            // FindScreen finds nothing and the loop moves on.
            hud->LoadHudAsync(loaded.Callback(), loaded.Callback());
            co_await loaded;
        }
        const UIStack* stack = UIStack::Instance();
        UIController* screen = FindScreen(name);
        if (!stack || !screen || stack->IsStacked(*screen) || stack->IsQueued(*screen)) continue;
        // Placing a HUD opens it, or queues it behind the loading screen.
        UIHierarchyHelper::Instance()->Place(screen->GetSceneObject(), eUIType::HUD_Dynamic, ScreenSide::Center);
    }
}

void Report(bool success) {
    // Callback and names are taken before Clear empties the state. The call comes last, because it
    // may start the next load, which must find everything settled.
    const HudLoadComplete report = state->m_Complete;
    const std::vector<std::string> shown = GetShownNames();
    Clear();
    state->completed = true;
    report(success, shown);
}

void OnParallelLoadFinish(std::string name) {
    Debug::Log("[HudLoadManager]OnParallelLoadFinish: HudName = {0}", name);
    // The name is missing if Clear or a newer load has dropped it since; such a late result must
    // not complete anything.
    if (!state->pending.erase(name))
        return Debug::LogWarning("[HudLoadManager]OnParallelLoadFinish: status changed, skip HudName = {0}", name);
    if (state->pending.empty()) Report(true);
}

void OnParallelLoadFailed(std::string name) {
    // Report empties the set, so further failures of the same load are ignored.
    if (state->pending.contains(name)) Report(false);
}

}  // namespace

TaskHandle LoadConfigAsync() {
    return state->m_HudLoadConfigDict.Load("HudLoad", "hud");
}

bool IsReady() {
    return state->m_HudLoadConfigDict.IsReady();
}

bool IsLoadingConfig() {
    return state->m_HudLoadConfigDict.IsLoading();
}

const HudLoadConfig* GetHudLoadConfig(const std::string& stateName) {
    return state->m_HudLoadConfigDict.Find(stateName);
}

void LoadHudAsync(const std::string& stateName, const HudLoadComplete& finish) {
    state->completed = false;
    HideAll();
    // Drops the callback of a load that is still running, which then never reports.
    Clear();
    const HudLoadConfig* config = GetHudLoadConfig(stateName);
    if (!config) Debug::LogError("[HudLoadManager]LoadHudAsync: There is no config for {0}", stateName);
    const HudLoadConfig previous = std::exchange(state->m_Config, config ? *config : HudLoadConfig());
    // A copy, since a callback in the loops below may start another load and replace m_Config.
    const std::vector<std::string> names = state->m_Config.Load;
    // Filled before any HUD is requested. One that is already loaded finishes inside its request,
    // and the set would otherwise be empty too early and report success.
    state->pending = {names.begin(), names.end()};
    state->m_Complete = finish;
    // Going from A, B to B, C destroys A, keeps B hidden and downloads C.
    for (const std::string& name : previous.Load) {
        if (!state->pending.contains(name)) DestroyHud(name);
    }
    Debug::Log("[HudLoadManager]LoadHudAsync: Length = {0}", names.size());
    // An empty list is a success, a missing configuration a failure.
    if (names.empty()) return Report(config != nullptr);
    for (const std::string& name : names) state->m_HudRootDict.try_emplace(name, name);
    for (const std::string& name : names) {
        // A failure may have ended the game by now.
        if (HudRootEntry* hud = GetHudRoot(name)) hud->LoadHudAsync(OnParallelLoadFailed, OnParallelLoadFinish);
    }
}

bool Completed() {
    return state->completed;
}

// Downloads go on, but their results are no longer awaited. Completed() keeps its value.
void Clear() {
    state->m_Complete.Clear();
    state->pending.clear();
    state->restacking.Stop();
}

HudRootEntry* GetHudRoot(const std::string& name) {
    const auto found = state->m_HudRootDict.find(name);
    return found == state->m_HudRootDict.end() ? nullptr : &found->second;
}

void RestackShownHuds() {
    // Two of these tasks at once could place the same HUD twice.
    state->restacking.Stop();
    state->restacking = Coroutines::Run(Restack(GetShownNames()));
}

bool UseSubstitutes(bool uses) {
    const std::vector<std::string> before = GetShownNames();
    const bool usedSubstitutes = std::exchange(*usesSubstitutes, uses);
    const std::vector<std::string> after = GetShownNames();
    // Closes only the screens that drop out of the list; the restacking then places the new ones.
    for (const std::string& name : before) {
        UIController* screen = FindScreen(name);
        if (screen && std::ranges::count(after, name) == 0) screen->Close();
    }
    RestackShownHuds();
    return usedSubstitutes;
}

void HideAll() {
    for (const auto& [name, hud] : state->m_HudRootDict) hud.Hide();
}

bool DestroyHud(const std::string& name) {
    // The entry stays in the dictionary, so the HUD can be loaded again through it.
    HudRootEntry* hud = GetHudRoot(name);
    if (hud) hud->DestroyHud();
    else Debug::LogError("[HudLoadManager]DestroyHud: There is no definition of hud [{0}]. ", name);
    return hud != nullptr;
}

void DestroyAllHud() {
    for (auto& [name, hud] : state->m_HudRootDict) hud.DestroyHud();
    state->m_HudRootDict.clear();
    state->m_Config = {};
    Clear();
}

}  // namespace HudLoadManager
}  // namespace game
