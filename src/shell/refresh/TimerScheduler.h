#pragma once

#include "engine/base/system/DateTime.h"
#include "shell/refresh/CronEntryBase.h"

#include <optional>
#include <string_view>
#include <vector>

namespace game {

/// A schedule of local times: minute, hour, day of the month, month and day of the week (0 is Sunday), each a field of
/// CronEntryBase. "0 5 * * *" is each day at 05:00, "30 9,21 * * 1-5" twice on each working day.
class TimerScheduler {
public:
    TimerScheduler() = default;
    explicit TimerScheduler(std::string_view regular) { isLegalTimer = ParseTimerRegular(regular); }

    /// False if the expression is invalid. No time matches it then.
    bool IsLegalTimer() const { return isLegalTimer; }

    /// The first matching minute after that of the start. Empty if there is none before the end.
    std::optional<DateTime> GetNext(const DateTime& start, const DateTime& end = DateTime(9999, 12, 31)) const;
    /// All matching minutes between start and end.
    std::vector<DateTime> GetAll(const DateTime& start, const DateTime& end) const;

private:
    bool ParseTimerRegular(std::string_view regular);
    bool IncludesDay(const DateTime& day) const;
    /// The first matching time of a day from this one on.
    std::optional<TimeSpan> GetNextTime(int32_t hour, int32_t minute) const;

    bool isLegalTimer = false;
    CronEntryBase _minutes;
    CronEntryBase _hours;
    CronEntryBase _days;
    CronEntryBase _months;
    CronEntryBase _daysOfWeek;
};

}  // namespace game
