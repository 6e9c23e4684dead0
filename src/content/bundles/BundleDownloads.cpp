/*
 * Compares the list of remote bundles with the local record and downloads what is missing or
 * outdated, parents before children. The public download functions start coroutines that end up in
 * Fetch, which runs a BundleDownloader and records the bundle once its file is saved. They share
 * the global Downloads, whose map of running downloads keeps two tasks from fetching the same
 * bundle at once. Old records are removed before the downloads begin, and a batch saves the record
 * file after its last fetch.
 */
#include "content/bundles/BundleDownloads.h"

#include "content/assets/DownloadProgress.h"
#include "content/bundles/AssetUtils.h"
#include "content/bundles/BundleDownloader.h"
#include "content/bundles/LocalBundleManager.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/device/Machine.h"

#include <algorithm>
#include <map>
#include <memory>
#include <set>

namespace VQ::AssetManager {

using QZ::Assets::GetDownloadProgress;

namespace {

struct Downloads {
    DownloadSettings settings;
    DownloadObserver observer;
    RemoteBundleManager remote;
    LocalBundleManager local;
    std::string baseUrl;
    /// The running downloads, by the bundles' names.
    std::map<std::string, std::shared_ptr<BundleDownloader>> running;
    // Packed bytes of the bundles that were downloaded and saved; GetDownloadedSize() adds the
    // parts of running ones.
    int64_t finishedSize = 0;
};

Global<Downloads> downloads;

/// Lists a download as running during its own lifetime.
class Running {
public:
    Running(const std::string& name, std::shared_ptr<BundleDownloader> downloader) : name(name) {
        downloads->running[name] = std::move(downloader);
    }
    Running(const Running&) = delete;
    ~Running() {
        // A coroutine that holds this object may be destroyed after the global is gone, and then
        // there is nothing to erase.
        if (downloads.Exists()) downloads->running.erase(name);
    }

private:
    const std::string name;
};

std::shared_ptr<BundleDownloader> FindRunning(const std::string& name) {
    const auto found = downloads->running.find(name);
    return found == downloads->running.end() ? nullptr : found->second;
}

/// Downloads one bundle, or waits if another task is downloading it.
Task Fetch(std::string name) {
    // The other task's entry vanishes after a success and after a failure alike. This one doesn't
    // try again, so callers learn the outcome from IsLocalBundleOutdated().
    if (FindRunning(name)) {
        while (FindRunning(name)) co_await NextFrame();
        co_return;
    }
    const BundleInfo* listed = downloads->remote.GetBundleInfo(name);
    if (!listed || !IsLocalBundleOutdated(name)) co_return;
    // The list may be replaced during the download.
    const BundleInfo info = *listed;
    const auto bundle = std::make_shared<BundleDownloader>(
        downloads->baseUrl + ToLower(name) + std::string(AssetUtils::RemoteBundleSuffix),
        AssetUtils::GetFullBundlePath(name));
    // Must come before the first wait: FetchAndCount and DownloadAll look for the downloader right
    // after they have started this task.
    const Running running(name, bundle);

    co_await bundle;
    // error() is asked again below, because after BeginSave() it also covers unpacking.
    if (bundle->error().empty()) co_await bundle->BeginSave();
    // Only ever sets the flag; the next batch resets it in DownloadAll.
    if (bundle->IsDeviceFull()) GetDownloadProgress().IsDeviceFull = true;
    if (!bundle->error().empty()) {
        QZ::Debug::LogWarning("Failed to download asset bundle {0}, error: {1}", name, bundle->error());
        co_return;
    }
    downloads->finishedSize += info.Size;
    // Recorded only when the file is in place. If the program ends before this, the file has no
    // record and the bundle counts as outdated, which costs a download but never vouches for a
    // wrong file.
    downloads->local.AddLocalBundleInfo(info);
}

/// The same, and counts the bundle. It counts as soon as it is transferred, so that the player sees when only unpacking
/// is left, and no longer if unpacking fails.
Task FetchAndCount(std::string name) {
    const TaskHandle fetch = QZ::Coroutines::Run(Fetch(name));
    int32_t counted = 0;
    // There is no downloader if Fetch ended at once, for example because the bundle is up to date.
    if (const auto bundle = FindRunning(name)) {
        co_await bundle;
        counted = bundle->error().empty() ? 1 : 0;
        GetDownloadProgress().DownloadedBundles += counted;
    }
    if (fetch.IsRunning()) co_await fetch;
    // Corrects the early count. If transfer and unpacking succeed, 1 was added before and 1 - 1 =
    // 0 follows. If unpacking fails, 0 - 1 takes the 1 back. If nothing was counted early but the
    // bundle is up to date, 1 - 0 is added now.
    GetDownloadProgress().DownloadedBundles += (IsLocalBundleOutdated(name) ? 0 : 1) - counted;
}

/// The bundles and all that they need, parents first. What the list doesn't know is left out.
std::vector<std::string> WithAncestors(const std::vector<std::string>& names) {
    const RemoteBundleManager& remote = downloads->remote;
    std::vector<std::string> all;
    std::set<std::string> known;
    for (const std::string& name : names) {
        std::vector<std::string> chain = remote.GetAncestors(name);
        // Puts the outermost ancestor first. If Lobby has the parent Shared, the names Lobby and
        // Words give Shared, Lobby, Words.
        std::ranges::reverse(chain);
        if (remote.GetBundleInfo(name)) chain.push_back(name);
        for (const std::string& each : chain) {
            // A bundle that several names need keeps its first place, which is still ahead of
            // everything that depends on it.
            if (known.insert(each).second) all.push_back(each);
        }
    }
    return all;
}

/// True if the limits allow another download.
bool HasRoomFor(const std::string& name) {
    const auto& [suppressErrors, maxMemory, maxCount] = downloads->settings;
    // Comes before the limits, so that a bundle larger than the memory limit still gets its turn.
    // Otherwise DownloadAll would wait for room forever.
    if (downloads->running.empty()) return true;
    int64_t size = downloads->remote.GetBundleDownloadSize(name);
    // If 10 MB are asked for while 20 MB and 30 MB are running, the sum is 60 MB, and the limit
    // must be at least 120 MB.
    for (const auto& [other, bundle] : downloads->running) size += downloads->remote.GetBundleDownloadSize(other);
    // Unpacking takes memory, too.
    return (maxMemory <= 0 || size * 2 <= maxMemory) && (maxCount <= 0 || std::ssize(downloads->running) < maxCount);
}

Task DownloadAll(std::vector<std::string> names) {
    const std::vector<std::string> all = WithAncestors(names);
    std::vector<std::string> missing;
    std::ranges::copy_if(all, std::back_inserter(missing), IsLocalBundleOutdated);
    GetDownloadProgress().ToDownloadBundles = static_cast<int32_t>(all.size());
    // Bundles that are up to date count as downloaded: with 3 in all and 1 missing, the progress
    // starts at 2 of 3.
    GetDownloadProgress().DownloadedBundles = static_cast<int32_t>(all.size() - missing.size());
    // The old records must go before any file is replaced, or a record could speak for a file that
    // it doesn't describe. If they can't be removed, the batch ends without downloading.
    GetDownloadProgress().IsDeviceFull = !downloads->local.RemoveLocalBundleInfo(missing);
    if (GetDownloadProgress().IsDeviceFull) co_return;

    std::vector<TaskHandle> fetches;
    for (const std::string& name : missing) {
        while (!HasRoomFor(name)) co_await NextFrame();
        fetches.push_back(QZ::Coroutines::Run(FetchAndCount(name)));
        // Waits for the download only, so that the next bundle is fetched while this one is unpacked.
        const auto bundle = FindRunning(name);
        if (bundle) co_await bundle;
        // Without a downloader the fetch is already over, and the state of the bundle tells how it
        // went. If unpacking fails after this check, the batch goes on.
        const bool hasFailed = bundle ? !bundle->error().empty() : IsLocalBundleOutdated(name);
        // Leaves only the loop: fetches that have begun are still awaited and recorded below.
        if (hasFailed && !downloads->settings.SuppressErrors) break;
    }
    // Waiting costs a frame, and most have ended long ago.
    for (const TaskHandle& fetch : fetches) {
        if (fetch.IsRunning()) co_await fetch;
    }
    if (!fetches.empty()) downloads->local.SaveLocalBundlesInfoFile();
}

Task DownloadOnLoad(int32_t priority) {
    while (!IsReady() || GetDownloadProgress().IsDownloadingOnLoad) co_await NextFrame();
    // Set without a wait after the check above, so of several waiting coroutines one goes on and
    // the others keep waiting until the flag is cleared.
    GetDownloadProgress().IsDownloadingOnLoad = true;
    co_await DownloadAll(downloads->remote.GetBundleNames(priority));
    GetDownloadProgress().IsDownloadingOnLoad = false;
}

Task DownloadInBackground() {
    while (!IsReady()) co_await NextFrame();
    co_await DownloadAll(downloads->remote.GetBundleNames());
}

Task DownloadForPlayer(std::string bundleName) {
    std::vector<std::string> missing = WithAncestors({bundleName});
    std::erase_if(missing, [](const std::string& name) { return !IsLocalBundleOutdated(name); });
    if (!downloads->local.RemoveLocalBundleInfo(missing)) co_return;
    // All are pushed before the first fetch, so the observer knows from the start what is to come.
    // Unlike DownloadAll, this leaves the bundle counts of the progress alone.
    for (const std::string& name : missing) downloads->observer.Push(*downloads->remote.GetBundleInfo(name));
    for (const std::string& name : missing) {
        // One after another, unpacking included, so a parent is dealt with before its child
        // begins.
        co_await Fetch(name);
        downloads->observer.Finish(name);
    }
}

}  // namespace

DownloadSettings& GetDownloadSettings() {
    return downloads->settings;
}

void InitilizeThreadPool() {
    // At least two threads: 8 processors give 4, while 2 processors give max(2, 1) = 2.
    BundleDownloader::threadPool().Resize(std::max(2, GetMachine().processorCount / 2));
}

DownloadObserver& GetDownloadObserver() {
    return downloads->observer;
}

const RemoteBundleManager& GetRemoteBundles() {
    return downloads->remote;
}

void GetRemoteBundlesInfoFile(const std::string& url, const QZ::Action<bool>& callback) {
    downloads->remote.GetRemoteBundlesInfoFile(url, callback);
}

bool IsReady() {
    return downloads->remote.IsReady();
}

void SetRemoteBundleFileBaseUrl(std::string url) {
    downloads->baseUrl = std::move(url);
}

const std::string& GetRemoteBundleFileBaseUrl() {
    return downloads->baseUrl;
}

bool IsLocalBundleOutdated(const std::string& bundleName) {
    const BundleInfo* local = downloads->local.GetBundleInfo(bundleName);
    const BundleInfo* remote = downloads->remote.GetBundleInfo(bundleName);
    // Without a record the bundle is outdated, even if the list doesn't know it. With a record but
    // no list entry it counts as current, so recorded bundles aren't outdated merely because the
    // list hasn't arrived.
    if (!local || !remote) return !local;
    std::error_code error;
    // The MD5 catches content that changed under the same version. The file check catches a
    // deleted file, and if the check itself fails, the bundle is outdated as well.
    return local->Version < remote->Version || local->MD5 != remote->MD5 ||
           !std::filesystem::exists(AssetUtils::GetFullBundlePath(bundleName), error);
}

void DiscardLocalBundle(const std::string& bundleName) {
    QZ::Debug::LogWarning("The file of bundle {0} is damaged or missing: it counts as outdated", bundleName);
    downloads->local.RemoveLocalBundleInfo({bundleName});
}

void SaveRecordOfBundles() {
    if (downloads.Exists()) downloads->local.SaveIfDelayed();
}

TaskHandle DownloadLocalAssetBundles() {
    return DownloadRequiredAssetBundles(-1);
}

TaskHandle DownloadRequiredAssetBundles(int32_t priority) {
    return QZ::Coroutines::Run(DownloadOnLoad(priority));
}

TaskHandle DownloadTotalAssetBundlesBackground() {
    return QZ::Coroutines::Run(DownloadInBackground());
}

TaskHandle DownloadAssetBundle(const std::string& bundleName) {
    return QZ::Coroutines::Run(DownloadForPlayer(bundleName));
}

int64_t GetTotalDownloadSize() {
    return downloads->remote.GetTotalDownloadSize();
}

int64_t GetDownloadedSize() {
    double size = 0;
    for (const auto& [name, bundle] : downloads->running)
        size += bundle->progress() * static_cast<double>(downloads->remote.GetBundleDownloadSize(name));
    // Fetch adds to finishedSize and leaves the running map without a wait in between, so a
    // finished bundle isn't counted twice. With 100 bytes finished and half of 40 running, the
    // result is 120.
    return downloads->finishedSize + static_cast<int64_t>(size);
}

int64_t GetDownloadingSize(const std::vector<std::string>& bundleNames) {
    double size = 0;
    for (const std::string& name : bundleNames) {
        const auto bundle = FindRunning(name);
        // A running bundle counts with its rest: at progress 0.25, one of 40 bytes adds 30.
        size +=
            (bundle ? 1 - bundle->progress() : 1) * static_cast<double>(downloads->remote.GetBundleDownloadSize(name));
    }
    return static_cast<int64_t>(size);
}

int GetDownloadingBundles() {
    return static_cast<int>(downloads->running.size());
}

}  // namespace VQ::AssetManager
