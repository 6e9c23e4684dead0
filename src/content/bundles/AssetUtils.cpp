/*
 * Builds the paths of downloaded bundles below the persistent folder and deletes what lies there.
 * The other functions go through the two path functions, so the folder and the record are each
 * named in one place.
 */
#include "content/bundles/AssetUtils.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "engine/device/Folders.h"

namespace VQ::AssetUtils {

namespace fs = std::filesystem;

fs::path AssetBundlePath() {
    return GetFolders().persistent / "AssetBundle";
}

fs::path LocalAssetBundleInfoFile() {
    return GetFolders().persistent / "LocalAssetBundleInfo.json";
}

fs::path GetFullBundlePath(std::string_view bundleName) {
    // Names are lowered, so "Lobby" and "lobby" both mean AssetBundle/lobby.assetbundle.
    return AssetBundlePath() / (ToLower(bundleName) + ".assetbundle");
}

bool LoadFromLocalFile(std::string_view url) {
    return url.starts_with("file://") || url.starts_with("jar:file://");
}

void ClearAssetsBundlesCache() {
    std::error_code error;
    // The error code keeps file system failures from throwing. For a missing record, remove
    // returns false and nothing is logged.
    if (fs::remove(LocalAssetBundleInfoFile(), error))
        QZ::Debug::Log("Local json file cleared: {0}", LocalAssetBundleInfoFile().string());
    if (fs::remove_all(AssetBundlePath(), error) > 0)
        QZ::Debug::Log("Assets cache cleared: {0}", AssetBundlePath().string());
}

void EmptyBundleCallback(const std::string& name, Bundle*, bool success) {
    QZ::Debug::Log("EemptyBundleCallback: result = {0}, assetname = {1}", success, name);
}

}  // namespace VQ::AssetUtils
