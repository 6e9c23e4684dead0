#include "content/bundles/AssetManager.h"

#include "content/assets/Bundles.h"
#include "content/bundles/AssetUtils.h"
#include "content/bundles/BundleDownloads.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <map>
#include <optional>

namespace VQ::AssetManager {

using namespace QZ::Debug;

namespace {

struct AssetBundleHandle {
    /// Those who have something from the bundle, wait for it, or have an open bundle that needs it.
    int refCount = 0;
    Ref<Bundle> bundle;
    std::optional<Answer<Ref<Bundle>>> opening;
};

struct Loads {
    std::map<std::string, AssetBundleHandle> bundles;
    /// What instances are made of, by the assets' names.
    std::map<std::string, Ref<Asset>> loadedAssets;
    TaskHandle delayedSweep;
    /// Each load that is under way holds one more reference to it.
    std::shared_ptr<int> busy = std::make_shared<int>();
};

Global<Loads> loads;

std::string BundleOf(const std::string& assetName) {
    const BundleInfo* info = GetRemoteBundles().GetBundleInfoContainsAsset(assetName);
    return info ? info->BundleName : "";
}

/// One more user of the bundle, which is opened if need be. None when it can't be, but the user counts.
Bundle* OpenNow(const std::string& bundleName) {
    AssetBundleHandle& handle = loads->bundles[bundleName];
    ++handle.refCount;
    if (!handle.bundle && !IsLocalBundleOutdated(bundleName))
        handle.bundle = Bundle::Open(AssetUtils::GetFullBundlePath(bundleName));
    return handle.bundle.Get();
}

/// One user less. Without any the bundle is closed, or stays open for the next one.
void Release(const std::string& bundleName, bool close) {
    const auto found = loads->bundles.find(bundleName);
    if (found == loads->bundles.end()) return;
    AssetBundleHandle& handle = found->second;
    if (--handle.refCount > 0) return;
    if (handle.bundle) handle.bundle->GiveUpAssets();
    if (!close) return;
    DestroyNow(handle.bundle.Get());
    loads->bundles.erase(found);
}

void CloseNow(const std::string& bundleName) {
    const auto found = loads->bundles.find(bundleName);
    if (found == loads->bundles.end()) return;
    const AssetBundleHandle handle = found->second;
    loads->bundles.erase(found);
    if (handle.refCount > 1)
        LogError("UnloadAssetBundleImpl: force unload bundle {0} refCount = {1}", bundleName, handle.refCount);
    if (handle.bundle) handle.bundle->DestroyWithAssets();
}

void ReleaseAncestors(const std::string& bundleName, bool close) {
    for (const std::string& parent : GetRemoteBundles().GetAncestors(bundleName)) Release(parent, close);
}

/// One more user of the bundle and of those that it needs, which are all opened if need be. None when that fails: then
/// nobody counts.
Task OpenLater(std::string bundleName, Ref<Bundle>& bundle) {
    if (IsLocalBundleOutdated(bundleName)) co_await DownloadAssetBundle(bundleName);
    for (const std::string& parent : GetRemoteBundles().GetAncestors(bundleName)) OpenNow(parent);
    AssetBundleHandle* handle = &loads->bundles[bundleName];
    ++handle->refCount;
    if (!handle->bundle && !IsLocalBundleOutdated(bundleName)) {
        if (!handle->opening) handle->opening = Bundle::OpenLater(AssetUtils::GetFullBundlePath(bundleName));
        const Ref<Bundle> opened = co_await Answer<Ref<Bundle>>(*handle->opening);
        // Meanwhile it may have been closed by force, or opened by somebody who needed it at once.
        handle = &loads->bundles[bundleName];
        handle->opening.reset();
        if (!handle->bundle) handle->bundle = opened;
        else if (handle->bundle != opened) DestroyNow(opened.Get());
    }
    bundle = handle->bundle;
    if (bundle) co_return;
    LogWarning("Bundle {0} can't be opened", bundleName);
    UnloadBundle(bundleName, false);
}

void GiveUp(const std::string& assetName) {
    const auto source = loads->loadedAssets.extract(assetName);
    if (source && source.mapped()) source.mapped()->GiveUp();
}

/// A new scene object, or a component of one; other assets are shared.
Object* MakeInstance(Object& source, const Class& type, SceneObject* parent) {
    auto* original = dynamic_cast<ObjectTemplate*>(&source);
    if (!original || type.Is(Asset::StaticClass())) return &source;
    if (!original->FindPart(type)) return nullptr;
    const auto parts = Clone(original->GetRoot(), parent).Together();
    return *std::ranges::find_if(parts, [&](Object* part) { return part->GetClass().Is(type); });
}

/// True when there was somebody to take it.
bool Deliver(const std::string& name, Object* source, const Class& type, const AssetCallback<Object>& callback,
             const AssetOptions& options) {
    if (!callback) return false;
    const bool canMake = source && (options.parent || !options.isParentNeed);
    Object* instance = canMake ? MakeInstance(*source, type, options.parent.Get()) : nullptr;
    callback(name, instance, instance != nullptr);
    return instance != nullptr;
}

/// An asset that no bundle holds may have come with the program.
Object* LoadPackaged(const std::string& name, const Class& type) {
    Object* source = LoadAsset(name, ObjectTemplate::KindFor(type));
    if (!source) LogError("There is no bundle contains asset {0}", name);
    return source;
}

Object* LoadFrom(Bundle& bundle, const std::string& name, const Class& type) {
    Object* source = bundle.Load(name, ObjectTemplate::KindFor(type));
    if (source) loads->loadedAssets[name] = static_cast<Asset*>(source);
    else LogError("Asset {0} not found in bundle {1}", name, bundle.GetName());
    return source;
}

Task Load(std::string name, const Class* type, AssetCallback<Object> callback, AssetOptions options) {
    if (!callback) co_return;
    const auto busy = loads->busy;
    const std::string bundleName = BundleOf(name);
    if (bundleName.empty()) {
        Deliver(name, LoadPackaged(name, *type), *type, callback, options);
        co_return;
    }
    Ref<Bundle> bundle;
    co_await OpenLater(bundleName, bundle);
    const bool isUser = bool(bundle);
    // Reading a file anew must not hold up the frame that asks for it.
    if (bundle && !loads->loadedAssets.contains(name)) co_await bundle->LoadLater(name, ObjectTemplate::KindFor(*type));
    Object* source = bundle ? LoadFrom(*bundle, name, *type) : nullptr;
    const bool isTaken = Deliver(name, source, *type, callback, options);
    if (isUser && (!isTaken || !options.skipUnload)) UnloadAsset(name, false);
}

}  // namespace

TaskHandle GetAsset(std::string name, const Class& type, AssetCallback<Object> callback, AssetOptions options) {
    return QZ::Coroutines::Run(Load(std::move(name), &type, std::move(callback), std::move(options)));
}

Object* GetAssetSync(const std::string& name, const Class& type) {
    const std::string bundleName = BundleOf(name);
    Object* source = nullptr;
    if (bundleName.empty()) {
        source = LoadPackaged(name, type);
    } else {
        for (const std::string& parent : GetRemoteBundles().GetAncestors(bundleName)) OpenNow(parent);
        Bundle* bundle = OpenNow(bundleName);
        if (bundle) source = LoadFrom(*bundle, name, type);
        else LogWarning("CreateAssetBundleFromFile: bundle is outdated {0}", bundleName);
        if (!source) UnloadBundle(bundleName, false);
    }
    return source ? MakeInstance(*source, type, nullptr) : nullptr;
}

void UnloadAsset(const std::string& name, bool unload) {
    const std::string bundleName = BundleOf(name);
    if (bundleName.empty()) return;
    GiveUp(name);
    UnloadBundle(bundleName, unload);
    DelayUnloadUnusedAssets(1000);
}

void UnRefAsset(const std::string& name, bool close) {
    const std::string bundleName = BundleOf(name);
    if (bundleName.empty()) return;
    Release(bundleName, close);
    ReleaseAncestors(bundleName, false);
}

TaskHandle CreateAssetBundle(const std::string& bundleName, const AssetCallback<Bundle>& callback) {
    return QZ::Coroutines::Run([=]() -> Task {
        const auto busy = loads->busy;
        Ref<Bundle> bundle;
        co_await OpenLater(bundleName, bundle);
        if (bundle && !callback) UnloadBundle(bundleName, false);
        callback(bundleName, bundle.Get(), bool(bundle));
    });
}

void UnloadBundle(const std::string& bundleName, bool unload) {
    if (unload) CloseNow(bundleName);
    else Release(bundleName, true);
    ReleaseAncestors(bundleName, unload);
}

TaskHandle UnloadUnusedAssets() {
    loads->delayedSweep.Stop();
    return QZ::Coroutines::Run([]() -> Task {
        while (!IsIdle()) co_await NextFrame();
        co_await QZ::Assets::UnloadUnusedAssets();
    });
}

void DelayUnloadUnusedAssets(int milliseconds) {
    loads->delayedSweep.Stop();
    loads->delayedSweep = QZ::Coroutines::SetTimeout([] { UnloadUnusedAssets(); }, milliseconds);
}

bool IsIdle() {
    return loads->busy.use_count() == 1;
}

}  // namespace VQ::AssetManager
