/*
 * Turns a level's description text into a hidden root filled with placed objects.
 * LoadOTALevelAsync keeps the callbacks and asks for the text, LoadedSceneDescription parses it
 * and requests the listed assets, and ParallelDownloadResult places the arrivals and counts them
 * until the last one ends the load. Success and failure both pass through ClearLoading, which
 * raises currentLoad. Answers carry the number of the load that asked for them, so a late one
 * can't touch a newer load.
 */
#include "scenes/streaming/SceneRootEntry.h"

#include "content/JSON.h"
#include "content/LevelDescriptionPoolManager.h"
#include "content/bundles/AssetManager.h"
#include "content/bundles/Fetches.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "scenes/SceneLogic.h"
#include "scenes/streaming/UpdateFiles.h"

namespace game {

using namespace QZ;

// The member names are the JSON keys. A key that is left out keeps the member's default, such as a
// localScale of 1.
DESCRIBE_MEMBERS(SceneRootEntry::PlacedAsset, name, parent, localPosition, localScale, localRotation, blocking)

void SceneRootEntry::LoadOTALevelAsync(const std::string& levelName, const std::string& url, const Begin& begin,
                                       const Failed& failed, const Loading& loading, const Finished& finish) {
    Debug::Log("GET SCENE DESCRIPTION: {0}", url);
    // The running load keeps its own callbacks; the second caller's `failed` is the one that runs.
    if (m_Loading) {
        Debug::Log("[SceneRootEntry]LoadOTALevelAsync: Loading is in progress.");
        return failed();
    }
    if (!UpdateFiles::IsSafePath(m_Path)) {
        Debug::LogError("The level {0} is refused: its name is no path below the update server's folder", m_Path);
        return failed();
    }
    OnFailed = failed;
    OnLoading = loading;
    OnFinished = finish;
    m_LevelAssetIndex = 0;
    // Set before begin(), so that a request made from inside that callback is refused instead of
    // starting a second load.
    m_Loading = true;
    begin();
    // An existing root answers within this call, reporting for example 3 of 3, and nothing is
    // fetched.
    if (IsLoaded()) {
        loading(int32_t(m_LevelAssets.size()), int32_t(m_LevelAssets.size()));
        return HandleFinished();
    }
    // If DestroyLevel ran while the text was under way, the captured number is too small and the
    // text is ignored.
    const auto onText = [this, load = currentLoad](std::string name, std::optional<std::string> text) {
        if (load == currentLoad) LoadedSceneDescription(name, text);
    };
    AssetManager::FetchSceneDescriptionFile(levelName, url, {this, onText});
}

// Gives nothing for malformed text but an empty list for "[]", so that the caller can log
// different errors. An object such as "{}" or a page such as "<html>" already fails the test for
// the bracket.
static std::optional<std::vector<SceneRootEntry::PlacedAsset>> ParseDescription(const std::string& text) {
    if (!Trim(text).starts_with('[')) return {};
    try {
        return VQ::JSON::ToObject<std::vector<SceneRootEntry::PlacedAsset>>(text);
    } catch (const std::invalid_argument&) {
        return {};
    }
}

void SceneRootEntry::LoadedSceneDescription(const std::string& levelName, const std::optional<std::string>& text) {
    const auto assets = ParseDescription(text.value_or(""));
    if (!assets || assets->empty()) {
        Debug::Log("{0}", text.value_or(""));
        if (assets) Debug::LogError("Level {0} has no data definition in its Json file!", levelName);
        else Debug::LogError("Level {0}'s Json file is invalid!", levelName);
        return HandleFaild();
    }
    Debug::Log("[SceneRootEntry]LoadSceneAsync: name = {0}, ts = {1}", assets->front().name, GetClock().time);
    m_LevelName = levelName;
    m_Description = *text;
    m_LevelAssets = *assets;
    // The root must exist before the requests below, which name it as parent. From here on
    // IsLoaded() is true, even though the objects are still missing.
    m_SceneRoot = &SceneObject::Create(levelName);
    m_SceneRoot->SetActive(false);
    if (levelName != "MainLandView" && levelName != "CombatView") SceneLogic::PreLoadMainHero();

    // A callback may come at once, and end this load or this entry.
    const Ref<SceneRootEntry> self = this;
    const int load = currentLoad;
    // Walks the local list, because a failure inside the loop empties m_LevelAssets.
    for (const PlacedAsset& asset : *assets) {
        if (!self || load != currentLoad) return;
        const auto onObject = [this, load, asset](std::string, SceneObject* instance, bool) {
            ParallelDownloadResult(load, asset, instance);
        };
        AssetManager::GetAsset<SceneObject>(asset.name, {this, onObject},
                                            {.skipUnload = true, .parent = m_SceneRoot, .isParentNeed = true});
    }
}

void SceneRootEntry::ParallelDownloadResult(int load, const PlacedAsset& asset, SceneObject* instance) {
    Debug::Log("[SceneRootEntry]ParallelDownloadResult: assetname = {0}, bSuccessed = {1}, ts = {2}", asset.name,
               instance != nullptr, GetClock().time);
    if (load != currentLoad) return Destroy(instance);
    // One missing object fails the whole level, and those already placed go with the root.
    if (!instance) {
        Debug::LogError("Download a block scene item {0} failed!", asset.name);
        return HandleFaild();
    }
    instance->SetLocalPosition(asset.localPosition);
    instance->SetLocalScale(asset.localScale);
    instance->SetLocalRotation(asset.localRotation);
    const auto total = int32_t(m_LevelAssets.size());
    // Arrivals may come in any order, since they are only counted: two assets report 1 of 2, then
    // 2 of 2, and then the load finishes.
    OnLoading(++m_LevelAssetIndex, total);
    if (m_LevelAssetIndex < total) return;
    // The pool gets the text only after every object has arrived, and before HandleFinished, which
    // clears it.
    RegisterDescription();
    HandleFinished();
}

void SceneRootEntry::RegisterDescription() const {
    auto& pool = LevelDescriptionPoolManager::Instance();
    if (!pool.IsLevelRegitered(m_LevelName)) pool.RegisterLevelDescription(m_LevelName, m_Description);
}

void SceneRootEntry::HandleFinished() {
    // Copied because ClearLoading empties the member. The entry is idle again when the callback
    // runs, so the callback may start another load.
    const Finished finish = OnFinished;
    ClearLoading();
    finish(*this);
}

void SceneRootEntry::HandleFaild() {
    const Failed failed = OnFailed;
    // A partly filled root would count as loaded at the next request.
    DestroyLevel();
    failed();
}

void SceneRootEntry::ClearLoading() {
    m_Loading = false;
    ++currentLoad;
    m_Description.clear();
    OnFailed.Clear();
    OnLoading.Clear();
    OnFinished.Clear();
}

void SceneRootEntry::ShowLevel() const {
    if (m_SceneRoot) m_SceneRoot->SetActive(true);
}

void SceneRootEntry::HideLevel() const {
    if (m_SceneRoot) m_SceneRoot->SetActive(false);
}

void SceneRootEntry::SetParent(SceneObject* parentObject) const {
    if (m_SceneRoot && parentObject) m_SceneRoot->SetParent(parentObject);
}

void SceneRootEntry::DestroyLevel() {
    ClearLoading();
    DestroyNow(m_SceneRoot.Get());
    m_SceneRoot = nullptr;
    // The list is emptied as it is taken, so a second call unloads nothing twice.
    for (const PlacedAsset& asset : std::exchange(m_LevelAssets, {})) AssetManager::UnloadAsset(asset.name, true);
}

}  // namespace game
