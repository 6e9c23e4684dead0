#pragma once

#include "core/runtime/Action.h"
#include "engine/device/Download.h"
#include "engine/frame/Task.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

/// Copies of downloaded files, so that each comes over the network once. They stay until the system empties the cache
/// folder.
namespace QZ::Cache {

std::filesystem::path CacheFolder();
/// Where the copy of an address belongs, whether or not it is there.
std::filesystem::path GetCacheFile(std::string_view url);
/// A copy that can't be saved is logged.
void SaveToCache(std::string_view url, std::string_view bytes);

/// The download of the copy, or of the address when there is none yet; its copy is then saved when it is done. Null,
/// which is logged, when this is no address. Let go of it whenever you like: the cache holds it as long as it has to.
std::shared_ptr<Download> LoadFromCacheOrDownload(const std::string& url);

/// Fetches the copy ahead of its use. The callback gets the address of the copy, or the given one when there is none.
TaskHandle Precache(const std::string& url, const Action<std::string>& callback = {});

}  // namespace QZ::Cache
