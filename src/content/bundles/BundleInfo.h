#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"

#include <cstdint>
#include <string>
#include <vector>

namespace VQ {

/// An entry of the local or remote list of bundles.
struct BundleInfo {
    DESCRIBE_RECORD(BundleInfo)

    std::string BundleName;
    /// The names of its assets.
    std::vector<std::string> Includes;
    /// The paths that its assets had when it was packed: "Assets/Resources/Icons/Hero".
    std::vector<std::string> Paths;
    int32_t Version = 0;
    /// Only compared, to notice that the content has changed.
    std::string MD5;
    /// The bundle that must be open before this one, if any.
    std::string Parent;
    /// The size of the packed file, in bytes.
    int64_t Size = 0;
    /// A new version of the game waits for those of priority 0 and below; the rest follows while it runs.
    int32_t Priority = 0;
};

}  // namespace VQ
