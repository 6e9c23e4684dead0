#include "core/bytes/Cache.h"

#include "core/bytes/Hash.h"
#include "core/bytes/Uri.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Folders.h"

namespace QZ::Cache {

namespace fs = std::filesystem;

fs::path CacheFolder() {
    return GetFolders().cache / "asset_cache";
}

fs::path GetCacheFile(std::string_view url) {
    const std::string_view name = url.substr(url.rfind('/') + 1);
    const size_t dot = std::min(name.rfind('.'), name.size());
    return CacheFolder() / (std::to_string(Hash::StringHash(url)) + std::string(name.substr(dot)));
}

static bool IsCached(std::string_view url) {
    std::error_code error;
    return fs::exists(GetCacheFile(url), error);
}

static std::string AddressOfCopy(std::string_view url) {
    return "file://" + GetCacheFile(url).string();
}

void SaveToCache(std::string_view url, std::string_view bytes) {
    const fs::path file = GetCacheFile(url);
    if (WriteFile(file, bytes)) LogInfo("Cached asset: " + std::string(url) + "->" + file.string());
    else LogError("Failed to write to cache folder! url:" + std::string(url) + ", ex:can't write " + file.string());
}

static Task SaveWhenDone(std::string url, std::shared_ptr<Download> download) {
    co_await download;
    if (download->GetError().empty()) SaveToCache(url, download->GetBytes());
}

std::shared_ptr<Download> LoadFromCacheOrDownload(const std::string& url) {
    Uri uri;
    const bool isPackaged = url.starts_with("jar:");
    if (!isPackaged && !uri.Parse(url)) {
        LogError("LoadFromCacheOrDownload Parse Failed " + url);
        return nullptr;
    }
    if (isPackaged || uri.Scheme() == "file") return std::make_shared<Download>(url);
    if (IsCached(url)) return std::make_shared<Download>(AddressOfCopy(url));

    LogInfo("Loading to Cache " + url);
    auto download = std::make_shared<Download>(url);
    Coroutines::Run(SaveWhenDone(url, download));
    return download;
}

static Task FetchAhead(std::string url, Action<std::string> callback) {
    co_await LoadFromCacheOrDownload(url);
    // The copy is saved in the frame in which the download is done.
    co_await engine::NextFrame();
    callback(IsCached(url) ? AddressOfCopy(url) : url);
}

TaskHandle Precache(const std::string& url, const Action<std::string>& callback) {
    return Coroutines::Run(FetchAhead(url, callback));
}

}  // namespace QZ::Cache
