/*
 * Starts loading a bundle in the constructor and keeps the outcome for a waiting task. The
 * callback shares the result rather than pointing to the loader, so it may still come after the
 * loader is gone.
 */
#include "content/bundles/BundleLoader.h"

#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"

namespace VQ {

BundleLoader::BundleLoader(std::string bundleName, const Tracked* target)
    : name(std::move(bundleName)), target(target) {
    const auto onLoaded = [result = result](const std::string& name, engine::Bundle* bundle, bool success) {
        if (!success) QZ::Debug::LogWarning("BundleLoader.LoadCallback: failed to load bundle {0}", name);
        *result = {success, bundle};
    };
    AssetManager::CreateAssetBundle(name, {target, onLoaded});
}

void BundleLoader::Unload() {
    // The exchange clears the pointer, so a second call unloads nothing.
    if (std::exchange(result->bundle, nullptr)) AssetManager::UnloadBundle(name, false);
}

}  // namespace VQ
