/*
 * Finds the times that match a schedule of five fields. Parsing fills one set of values per field;
 * GetNext() then walks day by day, testing the date with IncludesDay() and the time with
 * GetNextTime(), and GetAll() repeats it from each hit. An expression that didn't parse matches
 * nothing.
 */
#include "shell/refresh/TimerScheduler.h"

#include "engine/base/text/Text.h"

namespace game {

/// A day that comes at all comes within 40 years: the 29th of February is a Sunday in 1880, and next in 1920.
static constexpr int kLongestWait = 41 * 366;

bool TimerScheduler::ParseTimerRegular(std::string_view regular) {
    const auto fields = Split(regular, ' ');
    // The first bad field ends the chain, so those after it aren't read. Fields beyond the fifth
    // are ignored.
    return fields.size() >= 5 && _minutes.Initialize(fields[0], 0, 59) && _hours.Initialize(fields[1], 0, 23) &&
           _days.Initialize(fields[2], 1, 31) && _months.Initialize(fields[3], 1, 12) &&
           _daysOfWeek.Initialize(fields[4], 0, 6);
}

std::optional<DateTime> TimerScheduler::GetNext(const DateTime& start, const DateTime& end) const {
    if (!isLegalTimer) return {};
    // A minute later, so that the start itself is excluded. Seconds drop out, as only hour and
    // minute are used: 04:59:30 gives 05:00.
    const DateTime first = start + TimeSpan::FromMinutes(1);
    auto time = GetNextTime(first.Hour(), first.Minute());
    DateTime day = first.Date();
    for (int i = 0; i < kLongestWait && day < end; ++i) {
        if (time && IncludesDay(day)) {
            const DateTime next = day + *time;
            return next < end ? std::optional(next) : std::nullopt;
        }
        day = day + TimeSpan::FromDays(1);
        time = GetNextTime(0, 0);
    }
    return {};
}

std::vector<DateTime> TimerScheduler::GetAll(const DateTime& start, const DateTime& end) const {
    std::vector<DateTime> all;
    for (auto next = GetNext(start, end); next; next = GetNext(*next, end)) all.push_back(*next);
    return all;
}

bool TimerScheduler::IncludesDay(const DateTime& day) const {
    // The day of the month and the day of the week must both match, not just one of them.
    return _months.Contains(day.Month()) && _days.Contains(day.Day()) && _daysOfWeek.Contains(day.DayOfWeek());
}

std::optional<TimeSpan> TimerScheduler::GetNextTime(int32_t hour, int32_t minute) const {
    int32_t nextMinute = _hours.Contains(hour) ? _minutes.Next(minute) : CronEntryBase::RolledOver;
    if (nextMinute == CronEntryBase::RolledOver) {
        // From 09:41, the minutes 10,40 have rolled over, so the hours 9-10 move on to 10 and the
        // minute begins again: 10:10.
        hour = _hours.Next(hour + 1);
        nextMinute = _minutes.First();
    }
    if (hour == CronEntryBase::RolledOver || nextMinute == CronEntryBase::RolledOver) return {};
    return TimeSpan::FromMinutes(hour * 60 + nextMinute);
}

}  // namespace game
