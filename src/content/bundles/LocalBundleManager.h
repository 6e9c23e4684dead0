#pragma once

#include "content/bundles/BundleInfo.h"
#include "engine/frame/Task.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace VQ {

/// The record of the bundles on this device. All of them are known to QZ::Assets as well.
///
/// Even if the program is killed during a download, the record lists no half-written file: a bundle's entry is removed
/// before its file is replaced, and added again when the new file is complete.
class LocalBundleManager {
public:
    /// Reads the record. Without one no bundle is there.
    LocalBundleManager();

    // These two give null when the bundle isn't there.
    const BundleInfo* GetBundleInfo(std::string_view bundleName) const;
    const BundleInfo* GetBundleInfoContainsAsset(std::string_view assetName) const;

    /// The bundle's file is whole. The record is saved a little later.
    void AddLocalBundleInfo(const BundleInfo& info);
    /// The bundles' files are about to be replaced. False when they mustn't be, since the record can't be changed.
    bool RemoveLocalBundleInfo(const std::vector<std::string>& bundleNames);
    bool SaveLocalBundlesInfoFile();
    /// Saves the record now if that is still to come.
    void SaveIfDelayed();

private:
    void LoadLocalBundlesInfoFile();
    static void Register(const BundleInfo& info);

    std::map<std::string, BundleInfo, std::less<>> bundles;
    TaskHandle delayedSave;
    double oldestUnsaved = 0;
};

}  // namespace VQ
