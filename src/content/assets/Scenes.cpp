/*
 * Loads levels one after another: each task waits until no other is loading, opens the level's own
 * bundle if one is registered, loads the level and gives the bundle up. The running task owns a
 * token that the shared state only watches, so the loading state ends with the task, however that
 * happens.
 */
#include "content/assets/Scenes.h"

#include "content/assets/Bundles.h"
#include "content/assets/DownloadProgress.h"
#include "content/assets/Loader.h"
#include "core/runtime/Coroutines.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Level.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

#include <map>
#include <memory>

namespace QZ::Assets {

namespace {

struct SceneState {
    std::map<std::string, AssetSceneInfo> known;
    std::string current;
    /// Exists as long as a task is loading a level.
    std::weak_ptr<int> loading;
};

Global<SceneState> scenes;

Task Load(std::string name, LevelMode mode, bool isForced) {
    while (IsLoadingScene()) co_await NextFrame();
    // Checked after the wait, because the load before this one may have brought the same level:
    // two quick calls for it load it once.
    if (scenes->current == name && !isForced) co_return;
    const auto loading = std::make_shared<int>();
    scenes->loading = loading;

    Ref<Bundle> bundle;
    const auto info = scenes->known.find(name);
    if (info != scenes->known.end())
        bundle = co_await Loader::OpenBundle(
            Loader::GetBundlePath(info->second.packId, Loader::GetSceneBundleName(info->second.id)));

    const LevelLoad load = engine::LoadLevel(name, mode);
    co_await load;
    // After a failure the old name stays, so that another call for this level isn't skipped.
    if (load.HasSucceeded()) scenes->current = name;
    // The bundle has to last until the load has ended, since the level lies in it.
    if (bundle) {
        bundle->GiveUpAssets();
        DestroyNow(bundle.Get());
    }
    // The token is still held here, so the next level waits for this sweep too.
    if (RequiresUnloadAssets() && IsUnloadOperationDone()) co_await UnloadUnusedAssets();
}

}  // namespace

void AddAssetSceneInfo(const AssetSceneInfo& info) {
    scenes->known.insert_or_assign(info.id, info);
}

TaskHandle LoadLevel(const std::string& name) {
    return Coroutines::Run(Load(name, LevelMode::Single, false));
}

TaskHandle ForceLoadLevel(const std::string& name) {
    return Coroutines::Run(Load(name, LevelMode::Single, true));
}

TaskHandle LoadLevelAdditive(const std::string& name) {
    return Coroutines::Run(Load(name, LevelMode::Additive, false));
}

TaskHandle ForceLoadLevelAdditive(const std::string& name) {
    return Coroutines::Run(Load(name, LevelMode::Additive, true));
}

std::vector<std::string> Scenes() {
    std::vector<std::string> names;
    for (const auto& [name, info] : scenes->known) names.push_back(name);
    return names;
}

std::string CurrentScene() {
    return scenes->current;
}

bool IsLoadingScene() {
    return !scenes->loading.expired();
}

}  // namespace QZ::Assets
