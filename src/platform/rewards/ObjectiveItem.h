#pragma once

#include "platform/rewards/RedeemerItem.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// A task with a target count and rewards. Times are the server's, in seconds since 1970.
struct ObjectiveItem {
    explicit ObjectiveItem(const Value& data);

    std::string Id;
    std::string Category;
    std::string Description;
    std::string Name;
    List Data;
    int32_t Current = 0;
    int32_t Target = 0;
    std::vector<RedeemerItem> Rewards;
    bool IsNew = false;
    int32_t CompleteTime = 0;
    int32_t NextTime = 0;
    std::string ObjectiveType;
    bool Rewarded = false;

    bool IsValid() const { return Target > 0; }
    bool IsComplete() const { return Current >= Target; }
    /// Negative when the time has passed.
    int32_t SecondsUntilNext() const;
    /// Changes the local copy only; ObjectivesManager::Report() sends progress.
    void IncrementProgress(int32_t progress);
    std::string ToString() const;
};

/// Progress to be sent to the server.
struct ObjectiveReport {
    std::string Category;
    std::string Id;
    int32_t Increment = 0;

    bool IsValid() const { return !Category.empty() && !Id.empty() && Increment > 0; }
    void IncrementCount() { ++Increment; }
};

}  // namespace QZ::Lumox
