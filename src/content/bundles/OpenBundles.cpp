#include "content/bundles/OpenBundles.h"

#include "content/assets/AssetUsers.h"
#include "content/bundles/AssetUtils.h"
#include "content/bundles/BundleDownloads.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <map>

namespace VQ::OpenBundles {

using namespace QZ::Debug;

namespace {

struct AssetBundleHandle {
    /// Users of the bundle: holders of its assets, pending requests, and bundles that depend on it.
    int refCount = 0;
    Ref<Bundle> bundle;
    /// The task that reads the file.
    TaskHandle opening;
    QZ::AssetUsers assets;
};

/// By bundle name.
Global<std::map<std::string, AssetBundleHandle>> handles;

/// Whoever reads a file holds one more reference to it.
struct Reading {
    std::shared_ptr<int> mark = std::make_shared<int>();
};
Global<Reading> reading;

AssetBundleHandle* Find(const std::string& bundleName) {
    const auto found = handles->find(bundleName);
    return found == handles->end() ? nullptr : &found->second;
}

/// The bundle, or one that it needs.
bool IsAnyOutdated(const std::string& bundleName) {
    return AssetManager::IsLocalBundleOutdated(bundleName) ||
           std::ranges::any_of(AssetManager::GetRemoteBundles().GetAncestors(bundleName),
                               AssetManager::IsLocalBundleOutdated);
}

bool MustBeRead(const std::string& bundleName) {
    return !(*handles)[bundleName].bundle && !AssetManager::IsLocalBundleOutdated(bundleName);
}

void SetOpened(const std::string& bundleName, Bundle* opened) {
    Ref<Bundle>& bundle = (*handles)[bundleName].bundle;
    if (opened)
        Log("Created AssetBundle {0} from file {1}", bundleName, AssetUtils::GetFullBundlePath(bundleName).string());
    if (!opened) AssetManager::DiscardLocalBundle(bundleName);
    // A synchronous call opened it while the task was still reading the file.
    else if (bundle) DestroyNow(opened);
    else bundle = opened;
}

void Read(const std::string& bundleName) {
    if (MustBeRead(bundleName)) SetOpened(bundleName, Bundle::Open(AssetUtils::GetFullBundlePath(bundleName)));
}

Task ReadLater(std::string bundleName) {
    const Ref<Bundle> opened = co_await Bundle::OpenLater(AssetUtils::GetFullBundlePath(bundleName));
    SetOpened(bundleName, opened.Get());
}

void AddUser(const std::string& bundleName) {
    for (const std::string& parent : AssetManager::GetRemoteBundles().GetAncestors(bundleName)) {
        ++(*handles)[parent].refCount;
        Read(parent);
    }
    ++(*handles)[bundleName].refCount;
}

/// The bundle if it is open. Otherwise removes the user that AddUser() has just added.
Bundle* GetOpened(const std::string& bundleName) {
    Bundle* bundle = (*handles)[bundleName].bundle.Get();
    if (bundle) return bundle;
    if (AssetManager::IsLocalBundleOutdated(bundleName))
        LogWarning("CreateAssetBundleFromFile: bundle is outdated {0}", bundleName);
    else LogWarning("Bundle {0} can't be opened", bundleName);
    RemoveUser(bundleName, {.bundle = true});
    return nullptr;
}

/// False when there was none.
bool RemoveOneUser(const std::string& bundleName, bool close) {
    AssetBundleHandle* handle = Find(bundleName);
    if (!handle) {
        LogWarning("UnloadAssetBundleImpl: bundle {0} already unloaded or closed", bundleName);
        return false;
    }
    const bool hadUser = handle->refCount > 0;
    if (hadUser && --handle->refCount > 0) return true;
    if (handle->bundle) handle->bundle->GiveUpAssets();
    if (close) {
        Log("UnloadAssetBundleImpl: close bundle {0}", bundleName);
        DestroyNow(handle->bundle.Get());
        handles->erase(bundleName);
    }
    return hadUser;
}

}  // namespace

Bundle* Open(const std::string& bundleName) {
    AddUser(bundleName);
    Read(bundleName);
    return GetOpened(bundleName);
}

Task OpenLater(std::string bundleName, Ref<Bundle>& bundle) {
    const bool wasOutdated = IsAnyOutdated(bundleName);
    if (wasOutdated) co_await AssetManager::DownloadAssetBundle(bundleName);
    // Others mustn't wait for a download, which can take minutes.
    auto mark = BeginReading();
    AddUser(bundleName);
    if (MustBeRead(bundleName)) {
        TaskHandle& opening = (*handles)[bundleName].opening;
        if (!opening.IsRunning()) opening = QZ::Coroutines::Run(ReadLater(bundleName));
        co_await opening;
        // Others may have closed it by force before this task went on.
        Read(bundleName);
    }
    bundle = GetOpened(bundleName);
    // Its file has turned out to be damaged.
    if (bundle || wasOutdated || !IsAnyOutdated(bundleName)) co_return;
    mark.reset();
    co_await OpenLater(bundleName, bundle);
}

std::shared_ptr<int> BeginReading() {
    return reading->mark;
}

bool IsReading() {
    return reading->mark.use_count() > 1;
}

void RemoveUser(const std::string& bundleName, Closing closing) {
    if (!RemoveOneUser(bundleName, closing.bundle)) return;
    for (const std::string& parent : AssetManager::GetRemoteBundles().GetAncestors(bundleName))
        RemoveOneUser(parent, closing.ancestors);
}

void DestroyContent(const std::string& bundleName) {
    const AssetBundleHandle* handle = Find(bundleName);
    if (!handle || !handle->bundle) return;
    if (handle->refCount > 1)
        LogError("UnloadAssetBundleImpl: force unload bundle {0} refCount = {1}", bundleName, handle->refCount);
    handle->bundle->DestroyWithAssets();
}

Object* FindAsset(const std::string& bundleName, const std::string& name, const Class& kind) {
    AssetBundleHandle* handle = Find(bundleName);
    return handle ? handle->assets.Find(name, kind) : nullptr;
}

Object* LoadAsset(const std::string& bundleName, const std::string& name, const Class& kind) {
    if (Object* known = FindAsset(bundleName, name, kind)) return known;
    AssetBundleHandle* handle = Find(bundleName);
    // Others may have closed the bundle by force while the caller was waiting for the asset.
    if (handle) Read(bundleName);
    Object* loaded = handle && handle->bundle ? handle->bundle->Load(name, kind) : nullptr;
    if (loaded) handle->assets.Add(name, static_cast<Asset&>(*loaded));
    else LogError("Asset {0} not found in bundle {1}", name, bundleName);
    return loaded;
}

bool RemoveAssetUser(const std::string& bundleName, const std::string& name) {
    AssetBundleHandle* handle = Find(bundleName);
    return handle && handle->assets.Remove(name) != QZ::AssetUsers::Removal::None;
}

std::vector<std::string> GetUsedAssets() {
    std::vector<std::string> names;
    for (const auto& [bundleName, handle] : *handles) std::ranges::move(handle.assets.GetNames(), back_inserter(names));
    return names;
}

}  // namespace VQ::OpenBundles
