/*
 * Loads the group of levels that the configuration lists for a state, and destroys those of the
 * previous group that the new one doesn't need. One level of the group is the one to show, and it
 * alone carries the caller's callbacks; the others load silently beside it. The list of the group
 * is also published to the data cache for other code to read. The configuration must have been
 * fetched first.
 */
#include "scenes/streaming/SceneLoadManager.h"

#include "core/json/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/Layers.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/streaming/LoadConfigs.h"
#include "scenes/streaming/UpdateFiles.h"

#include <algorithm>
#include <map>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SceneLoadConfig, Load, HideLayers, Show)

uint32_t SceneLoadConfig::GetHideLayerMask() const {
    // The result has a bit for each layer that stays visible: hiding layers 3 and 5 clears 0x28
    // from the full mask.
    uint32_t mask = kAllLayers;
    // An unknown name is layer -1, which wraps to the last bit.
    for (const std::string& name : HideLayers) mask &= ~(1u << (FindLayer(name) & 31));
    return mask;
}

namespace SceneLoadManager {

namespace {

struct State {
    std::map<std::string, SceneRootEntry> m_SceneRootDict;
    LoadConfigs<SceneLoadConfig> m_SceneLoadConfigDict;
    std::vector<std::string> m_ScenesLoaded;
    std::string m_CurrentSceneName;
    std::string m_CurrentStateName;
};
Global<State> state;

void LoadLevel(const std::string& fileName, const SceneRootEntry::Begin& begin, const SceneRootEntry::Failed& failed,
               const SceneRootEntry::Loading& loading, const SceneRootEntry::Finished& finish) {
    // Cuts at the first dot, so "a.b.c" gives "a", and a name without a dot stays whole. The
    // dictionary and the address use the full file name.
    const std::string levelName = fileName.substr(0, fileName.find('.'));
    Debug::Log("[SceneLoadManager]LoadOTALevelAsync: sceneFileName = {0}", fileName);
    Debug::Log("[SceneLoadManager]LoadOTALevelAsync: levelName = {0}", levelName);
    // Reuses the entry of a level that was requested before.
    SceneRootEntry& level = state->m_SceneRootDict.try_emplace(fileName, fileName).first->second;
    level.LoadOTALevelAsync(levelName, UpdateFiles::GetAddress(fileName), begin, failed, loading, finish);
}

bool Contains(const std::vector<std::string>& names, const std::string& name) {
    return std::ranges::find(names, name) != names.end();
}

// Lists the levels of the current group, whether or not they have finished loading, as it runs
// before they are requested.
void PublishLoadedLevels() {
    List names;
    for (const std::string& name : state->m_ScenesLoaded) names.Add(name);
    DataLookupsCache::Instance().CacheData("SceneLoad.Content", JSON::Stringify(names).value());
}

}  // namespace

TaskHandle LoadConfigAsync() {
    return state->m_SceneLoadConfigDict.Load("SceneLoad", "scene");
}

bool IsReady() {
    return state->m_SceneLoadConfigDict.IsReady();
}

bool IsLoadingConfig() {
    return state->m_SceneLoadConfigDict.IsLoading();
}

const SceneLoadConfig* GetSceneLoadConfig(const std::string& stateName) {
    Debug::Log("[SceneLoadManager]GetSceneLoadConfig: name = {0}", stateName);
    return state->m_SceneLoadConfigDict.Find(stateName);
}

const std::string& CurrentSceneName() {
    return state->m_CurrentSceneName;
}

const std::string& CurrentStateName() {
    return state->m_CurrentStateName;
}

void LoadOTALevelGroupAsync(const std::string& stateName, const SceneRootEntry::Begin& begin,
                            const SceneRootEntry::Failed& failed, const SceneRootEntry::Loading& loading,
                            const SceneRootEntry::Finished& finish) {
    const SceneLoadConfig* found = GetSceneLoadConfig(stateName);
    // The shown level must be among the loaded ones, or nobody would ever call the callbacks.
    // Failing here leaves the current state and its levels as they were.
    if (!found || !Contains(found->Load, found->Show)) {
        Debug::LogError("[SceneLoadManager]LoadOTALevelGroupAsync: CAN NOT find scene load config file for {0}.",
                        stateName);
        return failed();
    }
    // A copy, because a callback may fetch the configuration again and so invalidate the pointer.
    const SceneLoadConfig config = *found;
    state->m_CurrentStateName = stateName;
    state->m_CurrentSceneName = config.Show;
    // Going from a, b to b, c destroys a and leaves b loaded.
    for (const std::string& name : std::exchange(state->m_ScenesLoaded, config.Load)) {
        if (!Contains(config.Load, name)) DestroyLevel(name);
    }
    // Also hides the levels that are kept, including the one that will be shown.
    HideAll();
    PublishLoadedLevels();
    for (const std::string& name : config.Load) {
        // The finish callback speaks for the shown level only; the others may still be loading, or
        // have failed, by then.
        if (name == config.Show) LoadLevel(name, begin, failed, loading, finish);
        else LoadLevel(name, {}, {}, {}, {});
    }
}

SceneRootEntry* GetSceneRoot(const std::string& fileName) {
    const auto found = state->m_SceneRootDict.find(fileName);
    return found == state->m_SceneRootDict.end() ? nullptr : &found->second;
}

// The entry remains, so the level can be loaded again later. False means that the level was never
// requested.
bool DestroyLevel(const std::string& fileName) {
    SceneRootEntry* level = GetSceneRoot(fileName);
    if (level) level->DestroyLevel();
    else Debug::LogError("[SceneLoadManager]DestroyLevel: There is no definition of level [{0}]. ", fileName);
    return level != nullptr;
}

void HideAll() {
    for (const auto& [name, level] : state->m_SceneRootDict) level.HideLevel();
}

void DestroyAllLevel() {
    // The list is emptied first and the loop runs over the old one. The current names and the
    // published list are not reset.
    for (const std::string& name : std::exchange(state->m_ScenesLoaded, {})) DestroyLevel(name);
}

}  // namespace SceneLoadManager
}  // namespace game
