#pragma once

#include "core/runtime/Action.h"
#include "engine/device/Download.h"
#include "engine/frame/Task.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

/// Keeps downloaded files on the device, so that each is downloaded once. They stay until nobody has used them for 30
/// days, or the system empties the cache folder.
namespace QZ::Cache {

std::filesystem::path CacheFolder();
/// The cache file of a URL, whether or not it exists.
std::filesystem::path GetCacheFile(std::string_view url);
/// Logs an error if the file can't be written.
void SaveToCache(std::string_view url, std::string_view bytes);

/// Loads the cached file, or downloads the URL and caches it. Null if the URL is malformed, which is logged. The caller
/// may drop the download at any time: the cache holds it until the file is saved.
std::shared_ptr<Download> LoadFromCacheOrDownload(const std::string& url);

/// Removes the cached file of a URL, also if it is still being saved: a download may turn out to be something else,
/// such as a hotspot's login page.
void Forget(const std::string& url);

/// Caches a file ahead of its use. The callback gets the URL of the cached file, or the given URL if caching failed.
TaskHandle Precache(const std::string& url, const Action<std::string>& callback = {});

}  // namespace QZ::Cache
