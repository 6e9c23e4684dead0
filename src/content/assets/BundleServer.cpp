/*
 * Decides from the build configuration whether bundles come from a bundle server, and fetches them
 * from there. Each download is saved without its header under DevDataPath, and the bundle is
 * opened from that copy, so an earlier copy serves when the server fails.
 */
#include "content/assets/BundleServer.h"

#include "content/assets/Loader.h"
#include "core/BuildConfig.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Bundle.h"
#include "engine/base/system/Files.h"
#include "engine/device/Download.h"
#include "engine/device/Folders.h"

namespace QZ::Assets {

DevBundleType CurrentBundleMode() {
    // Without an entry the mode is NoBundles.
    return DevBundleType(Dot::Integer("BundleMode", GetBuildConfig(), int(DevBundleType::NoBundles)));
}

bool HasBundles() {
    return CurrentBundleMode() != DevBundleType::NoBundles;
}

std::string BundleCacheServerAddress() {
    if (CurrentBundleMode() != DevBundleType::BundleServer) return "";
    return Dot::String("BundleServerAddress", GetBuildConfig(), "");
}

bool BundleCacheServerEnabled() {
    return !BundleCacheServerAddress().empty();
}

}  // namespace QZ::Assets

namespace QZ::Loader {

std::filesystem::path DevDataPath() {
    return GetFolders().persistent / "DevData";
}

static void CacheWWWAsset(const Download& download, const std::string& relativePath) {
    const std::string_view bytes = download.GetBytes();
    const auto copy = DevDataPath() / relativePath;
    Debug::Log("Saving Asset to cache path: {0}", copy.string());
    // A reply must be longer than the header: 1024 bytes are refused, 1025 leave one byte to save.
    // After an error the task still tries to open whatever copy exists.
    if (bytes.size() <= BundleCacheBlankHeaderSize || !WriteFile(copy, bytes.substr(BundleCacheBlankHeaderSize)))
        Debug::LogError("Error using bundle cache for file: {0}", relativePath);
}

Task OpenFromBundleServer(std::string relativePath, Answer<Ref<Bundle>> answer) {
    constexpr int kAttempts = 3;
    const std::string url = Assets::BundleCacheServerAddress() + "/" + std::string(Folder) + relativePath;
    // Failed attempts follow each other without a pause, and the first success ends the loop.
    for (int attempt = 0; attempt < kAttempts; ++attempt) {
        const Download download(url);
        co_await download;
        if (download.GetError().empty()) {
            CacheWWWAsset(download, relativePath);
            break;
        }
        Debug::LogWarning("Failed to load {0} error: {1}", url, download.GetError());
    }
    // Reached after success and failure alike, so whoever waits gets an answer.
    answer.Callback()(Bundle::Open(DevDataPath() / relativePath));
}

}  // namespace QZ::Loader
