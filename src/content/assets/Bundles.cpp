/*
 * Keeps the registry of bundles and opens and closes their files. Bundles are found by id or by
 * asset path, both in lower case, and opening one opens its closed parents first. Closing takes
 * two steps: UnloadBundle marks and queues a bundle, and ProcessDeferedUnloads closes it unless it
 * was asked for again or is being read. Registering a known bundle again makes it reopen from its
 * new file once its readers have finished.
 */
#include "content/assets/Bundles.h"

#include "content/assets/CoreAssets.h"
#include "content/assets/Loader.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <filesystem>
#include <map>

namespace QZ::Assets {

namespace {

struct Registry {
    /// None is ever removed.
    std::map<std::string, AssetBundleInfo> bundles;
    // Keys are in lower case and sorted, which GetOpenPaths relies on. The pointers stay valid
    // because a std::map doesn't move its entries.
    std::map<std::string, AssetBundleInfo*> byPath;
    /// In the order in which they are to be closed.
    std::vector<AssetBundleInfo*> unloads;
};

Global<Registry> registry;

/// What has to be opened for the bundle, parents first. Empty when one of them isn't known.
std::vector<AssetBundleInfo*> GatherBundleLoadList(AssetBundleInfo& bundle) {
    std::vector<AssetBundleInfo*> list{&bundle};
    // Walks up from the bundle and puts each parent in front: Texts with the parent Shared becomes
    // Shared, Texts. An open bundle ends the walk, as its own parents are not needed to open it.
    while (!list.front()->bundle && !list.front()->parent.empty()) {
        AssetBundleInfo* parent = GetBundleInfo(list.front()->parent);
        // A parent that is in the list already means that the parents form a circle, which would
        // keep the walk going for ever.
        if (!parent || std::ranges::count(list, parent) > 0) {
            Debug::LogError("Bundle {0} can't be loaded: there is no parent {1}", bundle.id, list.front()->parent);
            return {};
        }
        list.insert(list.begin(), parent);
    }
    return list;
}

Task Load(std::string id) {
    AssetBundleInfo* wanted = GetBundleInfo(id);
    if (!wanted) {
        Debug::LogError("ERROR: Bundle {0} does not exist!", id);
        co_return;
    }
    for (AssetBundleInfo* info : GatherBundleLoadList(*wanted)) {
        // Asking for a bundle withdraws a pending request to close it, even if it is open and
        // nothing else has to be done.
        info->unload = false;
        if (info->bundle) continue;
        const Ref<Bundle> opened =
            co_await Loader::OpenBundle(Loader::GetBundlePath(info->packId, Loader::GetBundlePath(info->id)));
        if (!opened) {
            Debug::LogError("Something went VERY WRONG loading bundle: {0}", info->id);
            // The bundles further down the list need this one, so none of them is tried.
            co_return;
        }
        // Somebody else may have opened it meanwhile.
        if (info->bundle) DestroyNow(opened.Get());
        else info->bundle = opened;
        Debug::Log("***** BUNDLE LOADED : {0}", info->id);
    }
}

void Close(AssetBundleInfo& info) {
    Debug::Log("***** UNLOADING BUNDLE: {0}", info.id);
    // Assets in use have to outlive their bundle, so they are released from it before it is
    // destroyed. The Ref is not reset here; it tests as false once its object is destroyed, and
    // that is how the bundle counts as closed.
    info.bundle->GiveUpAssets();
    CoreAssets::Instance().KeepAll();
    DestroyNow(info.bundle.Get());
}

}  // namespace

bool AssetBundleInfo::isLoaded() const {
    return bool(bundle);
}

void AddAssetBundleInfo(const AssetBundleInfo& info) {
    // A known entry is updated in place. Its open bundle, its readers and its place in the queue
    // are kept, and pointers to it stay valid.
    AssetBundleInfo& known = registry->bundles[ToLower(info.id)];
    for (const std::string& path : known.paths) {
        // Another bundle may have registered the path since, and its claim must stay.
        if (GetBundleInfoOfPath(path) == &known) registry->byPath.erase(ToLower(path));
    }
    known.packId = info.packId;
    known.id = ToLower(info.id);
    known.paths = info.paths;
    known.parent = info.parent;
    for (const std::string& path : known.paths) registry->byPath[ToLower(path)] = &known;
    // Set for a new bundle too, where the next call merely clears it because nothing is open.
    known.isReplaced = true;
    ReopenIfReplaced(known);
}

void ReopenIfReplaced(AssetBundleInfo& info) {
    // The order of the tests matters. While somebody reads, the mark stays for the last reader to
    // find. Otherwise it is cleared even for a closed bundle, which will open the new file anyway.
    if (info.asyncLoadingCount > 0 || !std::exchange(info.isReplaced, false) || !info.bundle) return;
    Close(info);
    LoadBundle(info.id);
}

AssetBundleInfo* GetBundleInfo(std::string_view bundleId) {
    const auto found = registry->bundles.find(ToLower(bundleId));
    return found == registry->bundles.end() ? nullptr : &found->second;
}

AssetBundleInfo* GetBundleInfoOfPath(std::string_view path) {
    const auto found = registry->byPath.find(ToLower(path));
    return found == registry->byPath.end() ? nullptr : found->second;
}

std::string BundleName(std::string_view path) {
    const AssetBundleInfo* info = GetBundleInfoOfPath(path);
    return info ? info->id : "";
}

std::string AssetName(std::string_view path) {
    return std::filesystem::path(path).stem();
}

std::vector<std::string> GetOpenPaths(std::string_view folder) {
    // The slash keeps a folder such as "texts2" out of a search for "texts". The folder must come
    // without one at its end, and an empty folder matches every path.
    const std::string start = folder.empty() ? "" : ToLower(folder) + "/";
    std::vector<std::string> paths;
    // Paths with the same start are neighbours in the sorted map, so the loop begins at the first
    // and stops at the first that differs. Deeper folders are included.
    for (auto entry = registry->byPath.lower_bound(start);
         entry != registry->byPath.end() && entry->first.starts_with(start); ++entry) {
        if (entry->second->bundle) paths.push_back(entry->first);
    }
    return paths;
}

TaskHandle LoadBundle(const std::string& bundleId) {
    return Coroutines::Run(Load(bundleId));
}

TaskHandle LoadBundleFromResourcePath(std::string_view path) {
    const AssetBundleInfo* info = GetBundleInfoOfPath(path);
    return info ? LoadBundle(info->id) : TaskHandle();
}

bool IsBundleLoaded(std::string_view bundleId) {
    const AssetBundleInfo* info = GetBundleInfo(bundleId);
    return info && info->isLoaded();
}

std::vector<Object*> LoadAllBundleAssets(std::string_view bundleId) {
    // The assets are not registered with CoreAssets here, so this adds no users.
    if (IsBundleLoaded(bundleId)) return GetBundleInfo(bundleId)->bundle->LoadAll(Asset::StaticClass());
    Debug::LogError("Failed to load all bundle : {0}", bundleId);
    return {};
}

TaskHandle WaitForIdle() {
    return Coroutines::Run([]() -> Task {
        while (Loader::CountDownloads() > 0) co_await NextFixedStep();
    });
}

void PrintBundleLoadList(std::string_view bundleId) {
    Debug::Log("Dumping bundle load list...");
    AssetBundleInfo* bundle = GetBundleInfo(bundleId);
    if (!bundle) return;
    for (const auto* info : GatherBundleLoadList(*bundle))
        Debug::Log("bundleInfo : {0}, {1}", info->id, info->isLoaded());
}

void PrintBundleList() {
    Debug::Log("DUMPING BUNDLE LIST...{0}", registry->bundles.size());
    for (const auto& [id, info] : registry->bundles) Debug::Log("bundle : {0}", id);
}

void PrintLoadedBundles() {
    std::string text = "Bundles Loaded:\n";
    for (const auto& [id, info] : registry->bundles) {
        if (info.isLoaded()) text += "\tbundle: " + id + "\n";
    }
    LogInfo(text);
}

void UnloadBundle(std::string_view bundleId) {
    AssetBundleInfo* info = GetBundleInfo(bundleId);
    if (!info || !info->bundle) return;
    info->unload = true;
    // A bundle is queued once. If it was asked for again and then given up before the next round,
    // it keeps its earlier place.
    if (std::ranges::count(registry->unloads, info) == 0) registry->unloads.push_back(info);
}

void UnloadBundleFromResourcePath(std::string_view path) {
    UnloadBundle(BundleName(path));
}

TaskHandle ProcessDeferedUnloads(bool runCleanup) {
    bool hasClosed = false;
    // Returning true takes the bundle off the queue: it is closed already, wanted again, or closed
    // right here. One with readers stays for a later round.
    std::erase_if(registry->unloads, [&](AssetBundleInfo* info) {
        if (!info->bundle || !info->unload) return true;
        if (info->asyncLoadingCount > 0) return false;
        Close(*info);
        return hasClosed = true;
    });
    // Without a cleanup, or when nothing was closed, the handle is empty and there is nothing to
    // wait for.
    return runCleanup && hasClosed ? UnloadUnusedAssets() : TaskHandle();
}

TaskHandle UnloadUnusedAssets() {
    return CoreAssets::Instance().UnloadUnusedAssets();
}

bool IsUnloadOperationDone() {
    return CoreAssets::Instance().IsUnloadOperationDone();
}

}  // namespace QZ::Assets
