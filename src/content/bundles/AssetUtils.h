#pragma once

#include "core/Names.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {
class Bundle;
}

/// Where downloaded bundles lie and how they are named.
namespace VQ::AssetUtils {

/// The file ending of packed bundles on the update server.
inline constexpr std::string_view RemoteBundleSuffix = ".cz";
/// How often the update server may redirect a request.
inline constexpr int kMaxRedirects = 2;
/// The folder of the bundles that the program was delivered with, among the packaged files.
inline constexpr std::string_view STREAMING_ASSETS_BUNDLE_FOLDER_NAME = "AssetBundles";

/// The folder of downloaded bundles.
std::filesystem::path AssetBundlePath();
/// The file that lists the downloaded bundles.
std::filesystem::path LocalAssetBundleInfoFile();
std::filesystem::path GetFullBundlePath(std::string_view bundleName);

/// True if the address means a file of this device.
bool LoadFromLocalFile(std::string_view url);

/// Deletes all downloaded bundles and their record.
void ClearAssetsBundlesCache();

/// For whoever opens a bundle and needs no answer: it only logs the result.
void EmptyBundleCallback(const std::string& name, Bundle* bundle, bool success);

}  // namespace VQ::AssetUtils
