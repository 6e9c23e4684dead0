#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <string>

namespace engine {
class Bundle;
}

/// Loads assets by name from the downloaded bundles, and whole bundles. A bundle that isn't up to date is downloaded
/// first. An asset that no bundle holds may have come with the program; a view then needs no template at all.
///
/// Bundles stay open as long as their assets have users: whoever keeps an asset or a bundle must release it with
/// UnloadAsset() or UnloadBundle(). Callbacks are always called, unless their owner is gone.
namespace VQ::AssetManager {

struct AssetOptions {
    /// Keeps the asset at hand until UnloadAsset(). Otherwise its bundle may be closed as soon as the callback returns.
    bool skipUnload = false;
    /// The parent of the new scene object.
    Ref<SceneObject> parent = nullptr;
    /// Makes no object if the parent has been destroyed meanwhile.
    bool isParentNeed = false;
};

/// Gets the name, the asset or null, and whether there is one.
template <class T>
using AssetCallback = QZ::Action<std::string, T*, bool>;

/// Calls back with a new scene object, or a component of one, or else with the shared asset.
TaskHandle GetAsset(std::string name, const Class& type, AssetCallback<Object> callback, AssetOptions options);
template <class T>
TaskHandle GetAsset(std::string name, const AssetCallback<T>& callback, AssetOptions options = {}) {
    return GetAsset(std::move(name), T::StaticClass(), QZ::CastAction<std::string, Object*, bool>(callback),
                    std::move(options));
}

/// The same within the call, kept until UnloadAsset(). Null when there is none on this device.
Object* GetAssetSync(const std::string& name, const Class& type);
template <class T>
T* GetAssetSync(const std::string& name) {
    return static_cast<T*>(GetAssetSync(name, T::StaticClass()));
}

/// Removes one user of the asset. With `unload`, closes its bundle at once and destroys everything that came from it,
/// even if it is in use.
void UnloadAsset(const std::string& name, bool unload);
/// Removes one user, and closes the bundle if that was the last one.
void CloseAsset(const std::string& name, bool unloadUnusedAssets);
/// The same for an asset that will soon be wanted again: its bundle stays open unless `close` is set.
void UnRefAsset(const std::string& name, bool close);

/// Calls back with the open bundle, which is the caller's until UnloadBundle().
TaskHandle CreateAssetBundle(const std::string& bundleName, const AssetCallback<Bundle>& callback);
/// With `unload`, also destroys everything that came from the bundle.
void UnloadBundle(const std::string& bundleName, bool unload);

/// Releases every asset that is kept for reuse, and frees the memory a moment later.
void FlushAllAndUnload();
/// Frees unused assets when all running loads have ended.
TaskHandle UnloadUnusedAssets();
/// The same after a while, which begins anew with each call.
void DelayUnloadUnusedAssets(int milliseconds);

/// True if no bundle is being opened and no asset read from one. Downloads don't count.
bool IsIdle();

/// Mark the two ends of a load for a profiler. None is attached, so they record nothing.
inline void RecordLoadStart(std::string_view /*tag*/, std::string_view /*assetName*/) {}
inline void RecordLoadEnd(std::string_view /*tag*/, std::string_view /*assetName*/) {}

}  // namespace VQ::AssetManager

namespace VQ {

void WarnOfFailedLoad(const std::string& assetName);

/// One asset for a task to wait for:
///
///     AssetLoader<SceneObject> lobby("UI3DLobby", this);
///     co_await lobby;
///     if (lobby.Success()) lobby.Instance()->SetName("lobby");
///
/// It is given up when its target, whom it is for, is gone.
template <class T>
class AssetLoader {
public:
    /// The asset stays at hand until UnloadAsset(), unless it is to be unloaded.
    AssetLoader(const std::string& name, const Tracked* target, bool unload = false)
        : AssetLoader(name, target, {.skipUnload = !unload}) {}
    /// Any other pointer would be read as "unload".
    template <class Other>
        requires(!std::same_as<Other, SceneObject>)
    AssetLoader(const std::string& name, const Tracked* target, Other* notAParent) = delete;
    AssetLoader(const std::string& name, const Tracked* target, SceneObject* parent, bool isParentNeed = true)
        : AssetLoader(name, target, {.skipUnload = true, .parent = parent, .isParentNeed = isParentNeed}) {}

    const std::string& AssetName() const { return assetName; }
    bool KeepWaiting() const { return !result->isThere && target.Lives(); }
    bool Success() const { return result->success; }
    const Ref<T>& Instance() const { return result->instance; }

protected:
    /// For derived classes, which load the asset themselves and pass it to Callback().
    AssetLoader(const Tracked* target, std::string name) : assetName(std::move(name)), target(target) {}
    AssetManager::AssetCallback<T> Callback(const Tracked* target) const {
        return {target, [result = result](const std::string& name, T* instance, bool success) {
                    if (!success) WarnOfFailedLoad(name);
                    *result = {true, success, instance};
                }};
    }

private:
    struct Result {
        bool isThere = false;
        bool success = false;
        Ref<T> instance;
    };

    AssetLoader(const std::string& name, const Tracked* target, AssetManager::AssetOptions options)
        : AssetLoader(target, name) {
        AssetManager::GetAsset<T>(name, Callback(target), std::move(options));
    }

    std::string assetName;
    Life target;
    std::shared_ptr<Result> result = std::make_shared<Result>();
};

}  // namespace VQ

namespace game {
using VQ::AssetLoader;
namespace AssetManager = VQ::AssetManager;
}  // namespace game
