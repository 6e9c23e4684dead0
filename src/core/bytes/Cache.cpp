/*
 * Finds a URL's file on disk under a name made from its hash, and on a miss starts a download
 * whose bytes a coroutine later hands to a worker thread for writing. Load takes this decision for
 * both LoadFromCacheOrDownload and Precache; the latter also waits until the saving has ended.
 * Downloaded files are written and removed through the queue of that single thread, so a removal
 * queued after a write also takes effect after it. SaveToCache writes on the caller's thread,
 * outside this order.
 */
#include "core/bytes/Cache.h"

#include "core/bytes/Hash.h"
#include "core/bytes/Uri.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/ThreadPool.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"
#include "engine/base/system/UnusedFiles.h"
#include "engine/device/Folders.h"

namespace QZ::Cache {

namespace fs = std::filesystem;

fs::path CacheFolder() {
    return GetFolders().cache / "asset_cache";
}

fs::path GetCacheFile(std::string_view url) {
    const std::string_view name = url.substr(url.rfind('/') + 1);
    // A name without a dot gives npos, which is cut to the name's length, so the extension is
    // empty instead of substr throwing.
    const size_t dot = std::min(name.rfind('.'), name.size());
    return CacheFolder() / (std::to_string(Hash::StringHash(url)) + std::string(name.substr(dot)));
}

static bool IsCached(std::string_view url) {
    std::error_code error;
    // With an error code, a folder that can't be read counts as a miss instead of throwing.
    return fs::exists(GetCacheFile(url), error);
}

static std::string AddressOfCopy(std::string_view url) {
    return "file://" + GetCacheFile(url).string();
}

static void Report(std::string_view url, const fs::path& file, bool isSaved) {
    if (isSaved) LogInfo("Cached asset: " + std::string(url) + "->" + file.string());
    else LogError("Failed to write to cache folder! url:" + std::string(url) + ", ex:can't write " + file.string());
}

void SaveToCache(std::string_view url, std::string_view bytes) {
    const fs::path file = GetCacheFile(url);
    Report(url, file, WriteFile(file, bytes));
}

/// Writes the files on a thread of its own, since a slow disk would hold up the frame.
struct Saver : ThreadPool {
    Saver() : ThreadPool(1) {
        constexpr int kDaysKept = 30;
        // Queued before the pool can take any other work, so the cleanup is over before the first
        // file is written.
        Queue([folder = CacheFolder()] { RemoveUnusedFiles(folder, kDaysKept); });
    }
};
static Global<Saver> saver;

// Takes its arguments by value: the coroutine outlives the call that starts it, and its share
// keeps the download alive when the caller drops theirs.
static Task SaveWhenDone(std::string url, std::shared_ptr<Download> download) {
    co_await download;
    // Nothing is stored for a failed download, so the next request tries again.
    if (!download->GetError().empty()) co_return;
    const fs::path file = GetCacheFile(url);
    // The worker's function holds its own share of the flag, the download and the path, so it
    // needs nothing from this coroutine's frame while it writes.
    const auto isSaved = std::make_shared<bool>(false);
    co_await saver->Queue([=] { *isSaved = WriteFile(file, download->GetBytes()); });
    Report(url, file, *isSaved);
}

/// A download, and the task that caches it unless it comes from the cache.
struct Loading {
    std::shared_ptr<Download> download;
    TaskHandle saving;
};

static Loading Load(const std::string& url) {
    Uri uri;
    const bool isPackaged = url.starts_with("jar:");
    // A "jar:" address skips the parser, which leaves `uri` empty; the check below therefore asks
    // for isPackaged before the scheme.
    if (!isPackaged && !uri.Parse(url)) {
        LogError("LoadFromCacheOrDownload Parse Failed " + url);
        return {};
    }
    if (isPackaged || uri.Scheme() == "file") return {std::make_shared<Download>(url)};
    if (IsCached(url)) {
        // Renews the file's age, or the cleanup would remove a file that is in regular use.
        MarkAsUsed(GetCacheFile(url));
        return {std::make_shared<Download>(AddressOfCopy(url))};
    }

    LogInfo("Loading to Cache " + url);
    const auto download = std::make_shared<Download>(url);
    return {download, Coroutines::Run(SaveWhenDone(url, download))};
}

std::shared_ptr<Download> LoadFromCacheOrDownload(const std::string& url) {
    return Load(url).download;
}

static Task Remove(fs::path file) {
    // Whoever saves the same download begins in this frame at the latest, and the worker keeps the order.
    co_await NextFrame();
    // The error code keeps a failed removal from throwing on the worker thread.
    saver->Queue([file] {
        std::error_code error;
        fs::remove(file, error);
    });
}

void Forget(const std::string& url) {
    Coroutines::Run(Remove(GetCacheFile(url)));
}

// Waits for the saving too, since the file isn't there yet when the download ends. The result is
// then judged by the file on disk, so a failed download and a failed write both give back the
// given URL, and so does a "file:" address, which is never copied.
static Task FetchAhead(std::string url, Action<std::string> callback) {
    const Loading loading = Load(url);
    co_await loading.download;
    co_await loading.saving;
    callback(IsCached(url) ? AddressOfCopy(url) : url);
}

TaskHandle Precache(const std::string& url, const Action<std::string>& callback) {
    return Coroutines::Run(FetchAhead(url, callback));
}

}  // namespace QZ::Cache
