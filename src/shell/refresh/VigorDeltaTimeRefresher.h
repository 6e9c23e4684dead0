#pragma once

#include "shell/refresh/DeltaTimeRefresher.h"

#include <string>

namespace QZ::Lumox {
struct LevelRewardsStatus;
}

namespace game {

/// Lets vigor grow, and tells how long that takes.
class VigorDeltaTimeRefresher : public DeltaTimeRefresher {
public:
    VigorDeltaTimeRefresher();

    /// The time until vigor grows by one, and until it is full: "00:05:20", or a text that says that it is full.
    std::string GetVigorRecoverOneCountDown() const;
    std::string GetVigorRecoverAllCountDown() const;
    /// The seconds until vigor is full.
    int32_t GetVigorRecoverFullNeedTime() const;
    /// The seconds that one point of vigor takes.
    static int32_t GetVigorFreshDeltaTime();

private:
    /// The time at which vigor reaches the maximum.
    int64_t GetFullTime(int32_t vigor, int32_t max) const;

    void OnResourcesUpdate(const Value& payload);
    void OnLevelChange(const QZ::Lumox::LevelRewardsStatus& status);
};

}  // namespace game
