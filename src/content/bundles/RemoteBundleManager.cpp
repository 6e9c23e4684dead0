/*
 * Holds the list of bundles that the game should have and answers questions about it. The text
 * comes from a download or straight from a caller; both ways end in the same parsing, which
 * replaces the list and builds two indexes into it. While a new list is being fetched, or after
 * one has failed, the old data may still be in memory, but isReady hides it from the lookups.
 */
#include "content/bundles/RemoteBundleManager.h"

#include "content/JSON.h"
#include "content/assets/DownloadProgress.h"
#include "content/bundles/AssetUtils.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/system/Files.h"
#include "engine/device/Download.h"

#include <algorithm>
#include <set>

namespace VQ {

using QZ::Debug::LogError;
using QZ::Debug::LogWarning;

void RemoteBundleManager::GetRemoteBundlesInfoFile(const std::string& url, const QZ::Action<bool>& callback) {
    if (isGetting) {
        // The refused caller is answered at once, and the running download goes on undisturbed.
        LogError("GetRemoteBundlesInfoFile is downloading");
        return callback(false);
    }
    isGetting = true;
    isReady = false;
    QZ::Coroutines::Run(Fetch(url, callback));
}

// The parameters are taken by value because the coroutine still needs them after the caller has
// returned.
Task RemoteBundleManager::Fetch(std::string url, QZ::Action<bool> callback) {
    QZ::Debug::Log("Getting Remote Bundles Info File from: {0}", url);
    QZ::Assets::GetDownloadProgress().IsDownloadingManifest = true;
    Download download(url, {.maxRedirects = AssetUtils::kMaxRedirects, .acceptsGzip = true});
    co_await download;
    QZ::Assets::GetDownloadProgress().IsDownloadingManifest = false;
    // Cleared before the callback runs, so that the callback may request a list again.
    isGetting = false;
    // A file has no status.
    const int status = download.GetStatus();
    if (!download.GetError().empty()) LogWarning("No list of bundles from {0}: {1}", url, download.GetError());
    else if (status != 200 && status != 0) LogWarning("No list of bundles from {0}: status {1}", url, status);
    else ParseRemoteBundlesInfoFile(download.GetBytes());
    callback(isReady);
}

bool RemoteBundleManager::ParseRemoteBundlesInfoFile(std::string_view text) {
    isReady = false;
    try {
        // Text that can't be converted throws before Take() touches the old list. isReady is set
        // only once the indexes are complete.
        Take(JSON::ToObject<std::vector<BundleInfo>>(text));
        isReady = true;
    } catch (const std::exception& error) {
        LogWarning("The list of bundles can't be read: {0}", error.what());
    }
    return isReady;
}

void RemoteBundleManager::Take(std::vector<BundleInfo> list) {
    // The names are used as paths.
    std::erase_if(list, [](const BundleInfo& info) {
        const bool isSafe = !info.BundleName.empty() && StaysBelow(info.BundleName);
        if (!isSafe) LogError("The list of bundles names \"{0}\", which is left out", info.BundleName);
        return !isSafe;
    });
    // Sizes are added up, and no bundle is larger than this.
    constexpr int64_t kLargestBundle = int64_t{1} << 40;
    // A size of -5 becomes 0. With at most 2^40 bytes each, a sum reaches the limit of int64_t
    // only at 2^23 bundles, about 8 million.
    for (BundleInfo& info : list) info.Size = std::clamp<int64_t>(info.Size, 0, kLargestBundle);
    // The indexes hold views and pointers into the list, so they are emptied before it is
    // replaced, and the list must not be changed after they are filled.
    byName.clear();
    byAsset.clear();
    bundles = std::move(list);
    for (const BundleInfo& info : bundles) {
        // A repeated name is skipped together with its assets; otherwise byAsset could lead to an
        // entry that byName doesn't know.
        if (!byName.emplace(info.BundleName, &info).second) continue;
        for (const std::string& asset : info.Includes) byAsset.emplace(asset, &info);
    }
}

const BundleInfo* RemoteBundleManager::GetBundleInfo(std::string_view bundleName) const {
    const auto found = byName.find(bundleName);
    return isReady && found != byName.end() ? found->second : nullptr;
}

const BundleInfo* RemoteBundleManager::GetBundleInfoContainsAsset(std::string_view assetName) const {
    const auto found = byAsset.find(assetName);
    return isReady && found != byAsset.end() ? found->second : nullptr;
}

int64_t RemoteBundleManager::GetBundleDownloadSize(std::string_view bundleName) const {
    const BundleInfo* info = GetBundleInfo(bundleName);
    return info ? info->Size : 0;
}

int64_t RemoteBundleManager::GetTotalDownloadSize() const {
    int64_t total = 0;
    // Goes through the index rather than the list, so a repeated name is counted once.
    for (const auto& [name, info] : byName) total += GetBundleDownloadSize(name);
    return total;
}

std::vector<std::string> RemoteBundleManager::GetAncestors(std::string_view bundleName) const {
    std::vector<std::string> ancestors;
    const BundleInfo* info = GetBundleInfo(bundleName);
    // In a faulty list, parents may form a circle.
    std::set<const BundleInfo*> known{info};
    while (info && (info = GetBundleInfo(info->Parent)) && known.insert(info).second)
        ancestors.push_back(info->BundleName);
    return ancestors;
}

std::vector<std::string> RemoteBundleManager::GetBundleNames(int32_t priority) const {
    std::vector<std::string> names;
    for (const BundleInfo& info : bundles) {
        // Priority 1 gives the bundles with priority 1 or lower; a negative one gives all.
        if (isReady && (priority < 0 || info.Priority <= priority)) names.push_back(info.BundleName);
    }
    return names;
}

}  // namespace VQ
