/*
 * Hands out assets and bundles by name and counts who uses them. A load finds the bundle that
 * holds the asset, opens it, reads the asset and delivers either a clone or the shared object;
 * without a bundle it turns to the packaged assets. A successful load from a bundle holds a user
 * of the asset and one of the bundle, and the two are given back together. Releasing through
 * UnloadAsset() starts a timer, and the sweep it leads to waits until no load is reading.
 */
#include "content/bundles/AssetManager.h"

#include "content/assets/Bundles.h"
#include "content/bundles/BundleDownloads.h"
#include "content/bundles/OpenBundles.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/NamedSprites.h"

#include <algorithm>

namespace VQ::AssetManager {

using namespace QZ::Debug;

namespace {

Global<TaskHandle> delayedSweep;

std::string BundleOf(const std::string& assetName) {
    const BundleInfo* info = GetRemoteBundles().GetBundleInfoContainsAsset(assetName);
    return info ? info->BundleName : "";
}

/// A new scene object, or a component of one; other assets are shared.
Object* MakeInstance(const std::string& name, Object& source, const Class& type, SceneObject* parent) {
    auto* original = dynamic_cast<ObjectTemplate*>(&source);
    // Whoever asks for an asset class gets the template itself; only scene objects and components
    // are cloned.
    if (!original || type.Is(Asset::StaticClass())) return &source;
    // Checked before cloning, so that the search below surely finds a part and its result can be
    // dereferenced.
    if (!original->FindPart(type)) {
        QZ::Debug::LogWarning("Asset {0} has no component {1}, so no instance is made", name, type.name);
        return nullptr;
    }
    const auto parts = Clone(original->GetRoot(), parent).Together();
    return *std::ranges::find_if(parts, [&](Object* part) { return part->GetClass().Is(type); });
}

/// True if the callback got an asset.
bool Deliver(const std::string& name, Object* source, const Class& type, const AssetCallback<Object>& callback,
             const AssetOptions& options) {
    // False when the owner is gone; Load() then gives the asset back, even with skipUnload.
    if (!callback) return false;
    const bool hasLostParent = options.isParentNeed && !options.parent;
    if (source && hasLostParent)
        QZ::Debug::LogWarning("The parent for asset {0} is gone, so no instance is made", name);
    Object* instance = source && !hasLostParent ? MakeInstance(name, *source, type, options.parent.Get()) : nullptr;
    callback(name, instance, instance != nullptr);
    return instance != nullptr;
}

/// An asset that no bundle holds may have come with the program.
Object* LoadPackaged(const std::string& name, const Class& type) {
    Object* source = LoadAsset(name, ObjectTemplate::KindFor(type));
    // Icons and portraits go by bare names, and have stand-ins while there is no art.
    if (!source && &type == &Texture::StaticClass() && name.find('/') == name.npos) source = FindSpriteTexture(name);
    if (!source) LogError("There is no bundle contains asset {0}", name);
    return source;
}

// The arguments are copies because the task may go on after its caller has returned; the class is
// only pointed to and must outlive the load.
Task Load(std::string name, const Class* type, AssetCallback<Object> callback, AssetOptions options) {
    if (!callback) co_return QZ::Debug::LogWarning("LoadAssetAsyncCoroutine: target is null, stop load {0}", name);
    const std::string bundleName = BundleOf(name);
    if (bundleName.empty()) {
        Deliver(name, LoadPackaged(name, *type), *type, callback, options);
        co_return;
    }
    Ref<Bundle> bundle;
    co_await OpenBundles::OpenLater(bundleName, bundle);
    if (!bundle) {
        callback(name, nullptr, false);
        co_return;
    }
    // Held until the task ends, so that IsIdle() stays false and no sweep starts between reading
    // the asset and handing it over.
    const auto reading = OpenBundles::BeginReading();
    const Class& kind = ObjectTemplate::KindFor(*type);
    Object* source = OpenBundles::FindAsset(bundleName, name, kind);
    if (!source) {
        // Reading a file anew must not hold up the frame that asks for it.
        RecordLoadStart("LoadAssetAsyncCoroutine", name);
        co_await bundle->LoadLater(name, kind);
        RecordLoadEnd("LoadAssetAsyncCoroutine", name);
        // Looked up by bundle name, not through the pointer, since the bundle may have been closed
        // by force during the wait.
        source = OpenBundles::LoadAsset(bundleName, name, kind);
        if (source) Log("LoadAssetAsyncCoroutine: load asset {0} from {1}", name, bundleName);
    }
    const bool isTaken = Deliver(name, source, *type, callback, options);
    // Without an asset there is just the bundle's user to give back. With one, both users go,
    // unless skipUnload is set and the callback got an instance: after a failure the caller has
    // nothing to release.
    if (!source) UnloadBundle(bundleName, false);
    else if (!isTaken || !options.skipUnload) UnloadAsset(name, false);
}

}  // namespace

TaskHandle GetAsset(std::string name, const Class& type, AssetCallback<Object> callback, AssetOptions options) {
    return QZ::Coroutines::Run(Load(std::move(name), &type, std::move(callback), std::move(options)));
}

Object* GetAssetSync(const std::string& name, const Class& type) {
    const std::string bundleName = BundleOf(name);
    if (bundleName.empty()) {
        Object* source = LoadPackaged(name, type);
        return source ? MakeInstance(name, *source, type, nullptr) : nullptr;
    }
    if (!OpenBundles::Open(bundleName)) return nullptr;
    Object* source = OpenBundles::LoadAsset(bundleName, name, ObjectTemplate::KindFor(type));
    Object* instance = source ? MakeInstance(name, *source, type, nullptr) : nullptr;
    if (!source) UnloadBundle(bundleName, false);
    else if (!instance) UnloadAsset(name, false);
    return instance;
}

void UnloadAsset(const std::string& name, bool unload) {
    const std::string bundleName = BundleOf(name);
    if (unload) OpenBundles::DestroyContent(bundleName);
    // A release without a matching user ends here, so it can't take the bundle from others who use
    // it; the forced destruction above happens all the same.
    if (!OpenBundles::RemoveAssetUser(bundleName, name)) return;
    OpenBundles::RemoveUser(bundleName, {.bundle = true, .ancestors = unload});
    DelayUnloadUnusedAssets(1000);
}

void CloseAsset(const std::string& name, bool unloadUnusedAssets) {
    UnRefAsset(name, true);
    if (unloadUnusedAssets) DelayUnloadUnusedAssets(1000);
}

void UnRefAsset(const std::string& name, bool close) {
    const std::string bundleName = BundleOf(name);
    if (OpenBundles::RemoveAssetUser(bundleName, name)) OpenBundles::RemoveUser(bundleName, {.bundle = close});
}

TaskHandle CreateAssetBundle(const std::string& bundleName, const AssetCallback<Bundle>& callback) {
    return QZ::Coroutines::Run([=]() -> Task {
        Ref<Bundle> bundle;
        co_await OpenBundles::OpenLater(bundleName, bundle);
        // Nobody is left to call UnloadBundle(), so the user just gained is given back here.
        if (bundle && !callback) UnloadBundle(bundleName, false);
        callback(bundleName, bundle.Get(), bool(bundle));
    });
}

void UnloadBundle(const std::string& bundleName, bool unload) {
    if (unload) OpenBundles::DestroyContent(bundleName);
    OpenBundles::RemoveUser(bundleName, {.bundle = true, .ancestors = unload});
}

void FlushAllAndUnload() {
    for (const std::string& name : OpenBundles::GetUsedAssets()) UnloadAsset(name, false);
    // Starts the delay even when no asset was in use.
    DelayUnloadUnusedAssets(1000);
}

TaskHandle UnloadUnusedAssets() {
    delayedSweep->Stop();
    return QZ::Coroutines::Run([]() -> Task {
        while (!IsIdle()) co_await NextFrame();
        co_await QZ::Assets::UnloadUnusedAssets();
    });
}

// Calls at 0 and 600 ms with a delay of 1000 lead to one sweep at 1600 ms, as the second call
// stops the first timer.
void DelayUnloadUnusedAssets(int milliseconds) {
    delayedSweep->Stop();
    *delayedSweep = QZ::Coroutines::SetTimeout([] { UnloadUnusedAssets(); }, milliseconds);
}

bool IsIdle() {
    return !OpenBundles::IsReading();
}

}  // namespace VQ::AssetManager

void VQ::WarnOfFailedLoad(const std::string& assetName) {
    QZ::Debug::LogWarning("AssetLoader.LoadCallback: failed to load asset {0}", assetName);
}
