#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Object.h"
#include "engine/frame/Task.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {
class Asset;
}

/// Assets by path, from a bundle that is known to hold the path (Bundles.h), or else from the packaged resources. Each
/// is loaded once and shared; call Unload() as often as you have loaded it.
namespace QZ::Assets {

/// Null, and an error line, when there is none of the class. The bundle must be open: see LoadBundleFromResourcePath().
/// With returnSurrogate, a path that neither a bundle nor the program has gives MissingObject(), if that fits the
/// class.
Object* Load(std::string_view path, const Class& type, bool returnSurrogate = false);
template <class T>
T* Load(std::string_view path, bool returnSurrogate = false) {
    return static_cast<T*>(Load(path, T::StaticClass(), returnSurrogate));
}

/// All assets of a class below a folder, from the packaged resources and from open bundles. An asset in a bundle
/// replaces the packaged one with the same path.
std::vector<Object*> LoadAll(std::string_view folder, const Class& type);
template <class T>
std::vector<T*> LoadAll(std::string_view folder) {
    std::vector<T*> found;
    for (Object* asset : LoadAll(folder, T::StaticClass())) found.push_back(static_cast<T*>(asset));
    return found;
}

/// Opens the bundle if need be. The callback is always called, with null if there is no such asset.
TaskHandle LoadAsync(std::string path, const Class& type, Action<Object*> callback);
template <class T>
TaskHandle LoadAsync(std::string path, const Action<T*>& callback) {
    return LoadAsync(std::move(path), T::StaticClass(), CastAction<Object*>(callback));
}
/// The callback gets one object for each path, in the same order; null where there is none.
TaskHandle LoadMultiAsync(std::vector<std::string> paths, const Class& type, Action<std::vector<Ref<Object>>> callback);
/// Opens a bundle, loads all of its registered paths, and closes it again.
TaskHandle LoadBundleAssetsAndUnload(const std::string& bundleId);

/// True if there is anything at the path; its bundle may be closed.
bool Exists(std::string_view path);

/// True when nobody else uses the asset. It is then freed after a while, unless the scene or other assets refer to it.
bool Unload(std::string_view path);
bool Unload(Object* asset);

/// Unloads every asset that came from a bundle, whoever uses it, and closes those bundles.
void FlushAllAndUnload();

/// Registers a loaded asset under a path, with one user.
void Track(std::string_view path, Asset& asset);
/// The asset that is in use under the path, with one more user; null when there is none.
Object* Find(std::string_view path);
/// The paths that are in use, in lower case, and how many users each has.
std::vector<std::string> GetLoadedAssets();
std::vector<std::pair<std::string, int>> GetUseCounts();

}  // namespace QZ::Assets
