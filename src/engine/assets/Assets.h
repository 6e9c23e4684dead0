#pragma once

#include "engine/assets/Asset.h"

#include <filesystem>
#include <string_view>
#include <vector>

namespace engine {

/// Adds a folder to the packaged resources. Its files take the place of those with the same path and kind in folders
/// that were added before.
void AddAssetFolder(const std::filesystem::path& folder);

Object* LoadAsset(std::string_view path, const Class& type);
std::vector<Object*> LoadAssets(std::string_view folder, const Class& type);

/// The packaged resource at a path like "Icons/Hero": no file ending, any letter case. The same object every time, and
/// null when there is none of this kind.
template <class T>
T* LoadAsset(std::string_view path) {
    return static_cast<T*>(LoadAsset(path, T::StaticClass()));
}

/// All packaged resources of a kind below a folder, in the order of their paths; "" stands for all folders.
template <class T>
std::vector<T*> LoadAssets(std::string_view folder) {
    std::vector<T*> found;
    for (Object* asset : LoadAssets(folder, T::StaticClass())) found.push_back(static_cast<T*>(asset));
    return found;
}

}  // namespace engine
