#pragma once

#include "content/bundles/RemoteBundleManager.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <cstdint>
#include <string>
#include <vector>

/// Brings the bundles of this device up to date. The start of the game says where they come from:
///
///     AssetManager::SetRemoteBundleFileBaseUrl(server + "/Android/");
///     AssetManager::GetRemoteBundlesInfoFile(server + "/Android/BundleShipInfo.json", callback);
///     co_await AssetManager::DownloadRequiredAssetBundles(-1);
///
/// QZ::Assets::GetDownloadProgress() tells how that comes along. AssetManager.h loads what is in the bundles.
namespace VQ::AssetManager {

/// Limits of the downloads, and how they treat errors.
struct DownloadSettings {
    /// If true, a batch skips bundles that can't be downloaded; otherwise it stops at the first one.
    bool SuppressErrors = false;
    /// Limits the memory in bytes that running downloads take up, and their number; 0 for no limit. A single download
    /// is always allowed.
    int64_t MaxMemorySize = 0;
    int MaxDecompressQueueSize = 0;
};
DownloadSettings& GetDownloadSettings();
/// Takes as many threads for unpacking as the start needs. Later one is enough: BundleDownloader::threadPool().
void InitilizeThreadPool();

/// Shows the player the bundles that are being downloaded.
struct DownloadObserver {
    QZ::Action<const BundleInfo&> Push;
    /// Called with the bundle's name, also after a failure.
    QZ::Action<const std::string&> Finish;
};
DownloadObserver& GetDownloadObserver();

/// The list of the bundles that there are.
const RemoteBundleManager& GetRemoteBundles();
/// Downloads the list from an address. The callback gets true on success.
void GetRemoteBundlesInfoFile(const std::string& url, const QZ::Action<bool>& callback);
bool IsReady();
/// Where the bundles lie, with a "/" at its end.
void SetRemoteBundleFileBaseUrl(std::string url);
const std::string& GetRemoteBundleFileBaseUrl();

/// True if the device lacks the listed version of the bundle.
bool IsLocalBundleOutdated(const std::string& bundleName);
/// The bundle's file can't be used. It is outdated from now on, and will be downloaded anew.
void DiscardLocalBundle(const std::string& bundleName);
/// The program may end now. Bundles that aren't recorded yet would be downloaded again.
void SaveRecordOfBundles();

// All of these also fetch the bundles that others need. They end when no download is running any more. If any bundle is
// still missing then, DownloadedBundles is less than ToDownloadBundles.

/// The start waits for these two: all bundles, and those up to a priority (all when it is below 0).
TaskHandle DownloadLocalAssetBundles();
TaskHandle DownloadRequiredAssetBundles(int32_t priority);
/// All bundles, while the game runs.
TaskHandle DownloadTotalAssetBundlesBackground();
/// One that the player waits for.
TaskHandle DownloadAssetBundle(const std::string& bundleName);

// Sizes of packed bundles, in bytes.

int64_t GetTotalDownloadSize();
/// Downloaded since the start of the program.
int64_t GetDownloadedSize();
/// Bytes still to download for these bundles.
int64_t GetDownloadingSize(const std::vector<std::string>& bundleNames);
/// The number of running downloads.
int GetDownloadingBundles();

}  // namespace VQ::AssetManager
