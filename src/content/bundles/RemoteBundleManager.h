#pragma once

#include "content/bundles/BundleInfo.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace VQ {

/// The bundles that the game consists of, as the last list from a server or from the packaged files says.
class RemoteBundleManager {
public:
    /// Replaces the list by the one at the address. The callback gets false when there is none, and the old one is then
    /// no longer in use.
    void GetRemoteBundlesInfoFile(const std::string& url, const QZ::Action<bool>& callback);
    /// False when the text is no list.
    bool ParseRemoteBundlesInfoFile(std::string_view text);
    bool IsReady() const { return isReady; }

    // All of these find nothing until there is a list. Their pointers are valid as long as the list.

    const BundleInfo* GetBundleInfo(std::string_view bundleName) const;
    const BundleInfo* GetBundleInfoContainsAsset(std::string_view assetName) const;
    /// The size of the packed file, in bytes.
    int64_t GetBundleDownloadSize(std::string_view bundleName) const;
    int64_t GetTotalDownloadSize() const;
    /// What must be open before the bundle, the nearest first.
    std::vector<std::string> GetAncestors(std::string_view bundleName) const;
    /// The bundles up to a priority, or all, in the order of the list.
    std::vector<std::string> GetBundleNames(int32_t priority = -1) const;

private:
    using Index = std::map<std::string_view, const BundleInfo*>;

    Task Fetch(std::string url, QZ::Action<bool> callback);
    void Take(std::vector<BundleInfo> list);

    std::vector<BundleInfo> bundles;
    /// Of several with one name, the first counts.
    Index byName;
    Index byAsset;
    bool isReady = false;
    bool isGetting = false;
};

}  // namespace VQ
