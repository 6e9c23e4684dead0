#pragma once

#include "shell/refresh/TimerScheduler.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// A time of day at which something is reset, such as the daily donations.
class TimeRefresher {
public:
    /// Counts from the local time on at which it begins.
    TimeRefresher(std::string name, const DateTime& beginTime, int32_t refreshHour, int32_t refreshMinute);

    const std::string& Name() const { return name; }
    /// True at the first call after the time of day has passed, then false until it has passed again.
    bool Refreshed();

private:
    std::string name;
    TimerScheduler m_TimerScheduler;
    /// Local time; empty if the hour and minute are invalid.
    std::optional<DateTime> m_RefreshTime;
};

/// Keeps the daily resets, each under a unique name.
class TimeRefresherManager {
public:
    /// Logs an error and changes nothing if the name is taken.
    void AddRefreshExcuter(TimeRefresher refresher);
    /// Logs an error and returns false for an unknown name.
    bool GetRefreshed(std::string_view name);
    void End() { refreshers.clear(); }

private:
    TimeRefresher* Find(std::string_view name);

    std::vector<TimeRefresher> refreshers;
};

}  // namespace game
