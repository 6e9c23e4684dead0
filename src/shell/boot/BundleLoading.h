#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <cstdint>
#include <string>

namespace game {

/// How many of the bundles on the list are there, or of those that the loader was told to fetch.
struct BundleProgress {
    int32_t downloaded = 0;
    int32_t total = 0;
    int64_t bytes = 0;
    bool isRunning = false;

    bool IsComplete() const { return downloaded == total; }
};

/// What the start of the client needs of the loader of bundles. Without one there are only packaged assets.
struct BundleLoading {
    /// Reads the list of bundles at this address, beside which they lie. Tells whether that has worked.
    Delegate<void(const std::string& list, const Delegate<void(bool)>& done)> readList;
    /// Fetches those on the list that are missing, up to this priority; all for a negative one.
    Delegate<void(int32_t priority)> fetch;
    Delegate<BundleProgress()> getProgress;
    /// Goes on with the rest while the game runs.
    Delegate<void()> fetchRest;
    /// Reads the texts of the current language that came in bundles.
    Delegate<void(const Delegate<void()>& done)> loadLanguages;
};
BundleLoading& GetBundleLoading();

}  // namespace game
