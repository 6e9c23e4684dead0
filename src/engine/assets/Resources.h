#pragma once

#include "engine/assets/Asset.h"

#include <filesystem>
#include <string_view>
#include <vector>

namespace engine {

class AssetSource;

/// Adds a folder to the packaged resources. Its files take the place of those with the same path and kind in folders
/// that were added before.
void AddAssetFolder(const std::filesystem::path& folder);

/// The packaged resource at a path like "Icons/Hero": no file ending, any letter case. The same object every time, and
/// null when there is none of this kind. A template may lie in the folder "Views" as well, and a view without a
/// template gets a scaffolded one.
Object* LoadAsset(std::string_view path, const Class& type);
template <class T>
T* LoadAsset(std::string_view path) {
    return static_cast<T*>(LoadAsset(path, T::StaticClass()));
}

/// All packaged resources of a kind below a folder, sorted by path; "" stands for all folders.
std::vector<Object*> LoadAssets(std::string_view folder, const Class& type);
template <class T>
std::vector<T*> LoadAssets(std::string_view folder) {
    std::vector<T*> found;
    for (Object* asset : LoadAssets(folder, T::StaticClass())) found.push_back(static_cast<T*>(asset));
    return found;
}

/// The asset at a path wherever it may be: in the given source (null for none), in an open bundle, among the packaged
/// resources, or still there from a bundle that was closed. Nothing is scaffolded.
Object* FindAsset(std::string_view path, const Class& type, AssetSource* source = nullptr);

/// Destroys the assets that were given up and that nothing refers to any more: no component of the scene and no asset
/// that stays. It sees described fields only, which is why an asset must be given up first.
void UnloadUnusedAssets();

}  // namespace engine
