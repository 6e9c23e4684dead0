#pragma once

#include "shell/refresh/TimerScheduler.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// A time of day at which something begins anew, such as the daily donations.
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
    /// Local; none when there is no such time of day.
    std::optional<DateTime> m_RefreshTime;
};

/// Keeps these, each under a name of its own.
class TimeRefresherManager {
public:
    /// A name that is there already is refused, with an error in the log.
    void AddRefreshExcuter(TimeRefresher refresher);
    /// An unknown name is logged, and never refreshed.
    bool GetRefreshed(std::string_view name);
    void End() { refreshers.clear(); }

private:
    TimeRefresher* Find(std::string_view name);

    std::vector<TimeRefresher> refreshers;
};

}  // namespace game
