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

    /// Until there is one more, and until nothing is missing: "00:05:20", or a text that says that vigor is full.
    std::string GetVigorRecoverOneCountDown() const;
    std::string GetVigorRecoverAllCountDown() const;
    /// The latter in seconds.
    int32_t GetVigorRecoverFullNeedTime() const;
    /// How many seconds each one takes.
    static int32_t GetVigorFreshDeltaTime();

private:
    /// When there are as many as the maximum.
    int64_t GetFullTime(int32_t vigor, int32_t max) const;

    void OnResourcesUpdate(const Value& payload);
    void OnLevelChange(const QZ::Lumox::LevelRewardsStatus& status);
};

}  // namespace game
