#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A length of time, in steps of 100 ns. It may be negative.
class TimeSpan {
public:
    static constexpr int64_t ticksPerSecond = 10'000'000;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : ticks(ticks) {}

    /// These throw std::out_of_range beyond some 29,000 years.
    static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
    static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static TimeSpan FromSeconds(double seconds);

    constexpr int64_t Ticks() const { return ticks; }

    /// The parts of "1.02:03:04": 1 day, 2 hours, 3 minutes and 4 seconds. All of them are negative in a negative span.
    int Days() const { return static_cast<int>(Seconds64() / 86400); }
    int Hours() const { return static_cast<int>(Seconds64() / 3600 % 24); }
    int Minutes() const { return static_cast<int>(Seconds64() / 60 % 60); }
    int Seconds() const { return static_cast<int>(Seconds64() % 60); }

    double TotalDays() const { return TotalSeconds() / 86400; }
    double TotalHours() const { return TotalSeconds() / 3600; }
    double TotalMinutes() const { return TotalSeconds() / 60; }
    double TotalSeconds() const { return static_cast<double>(ticks) / ticksPerSecond; }

    constexpr TimeSpan operator-() const { return TimeSpan(-ticks); }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks + b.ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks - b.ticks); }
    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;

private:
    int64_t Seconds64() const { return ticks / ticksPerSecond; }

    int64_t ticks = 0;
};

/// A date with its time of day, from the year 1 to 9999, and whether it is meant in universal or in local time.
/// Comparing and subtracting look at date and time alone: bring both to one kind first.
class DateTime {
public:
    enum class Kind { Unspecified, Utc, Local };

    /// The first moment of the year 1.
    constexpr DateTime() = default;

    /// Throws std::out_of_range when there is no such day or time.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Kind kind = Kind::Unspecified);

    /// The device's time. Tests set it with SetDeviceClock.
    static DateTime UtcNow();
    static DateTime Now() { return UtcNow().ToLocal(); }

    /// Universal time from seconds since 1970, and back. Back, the kind is not looked at and fractions are cut off.
    static DateTime FromUnixSeconds(double seconds);
    int64_t ToUnixSeconds() const;

    /// Reads "2026-12-18", "2026/12/18 9:05", "2026-12-18T09:05:01.25Z" and "... +01:00". Only with a "Z" or an offset
    /// is the kind known: Utc.
    static std::optional<DateTime> Parse(std::string_view text);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    /// 0 is Sunday.
    int DayOfWeek() const;
    /// Midnight of the same day.
    DateTime Date() const;
    TimeSpan TimeOfDay() const;
    Kind GetKind() const { return kind; }

    static int DaysInMonth(int year, int month);

    /// In the device's time zone. What isn't Local counts as universal time.
    DateTime ToLocal() const;
    /// What isn't Utc counts as local time. An hour that comes twice is taken as the later one.
    DateTime ToUtc() const;

    /// Fills a pattern: y, M, d, H (0 to 23), h (1 to 12), m, s and f (fractions) stand for their parts with at least
    /// as many digits as letters, 'text' in single quotes and everything else for itself. "yyyy-MM-dd HH:mm:ss".
    std::string Format(std::string_view pattern) const;

    /// These throw std::out_of_range when the result lies outside the calendar.
    friend DateTime operator+(const DateTime& date, TimeSpan span);
    friend DateTime operator-(const DateTime& date, TimeSpan span) { return date + -span; }
    friend TimeSpan operator-(const DateTime& a, const DateTime& b) { return TimeSpan(a.ticks - b.ticks); }

    friend bool operator==(const DateTime& a, const DateTime& b) { return a.ticks == b.ticks; }
    friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.ticks <=> b.ticks; }

private:
    DateTime(int64_t ticks, Kind kind) : ticks(ticks), kind(kind) {}

    /// Since the first moment of the year 1.
    int64_t ticks = 0;
    Kind kind = Kind::Unspecified;
};

/// "1.02:03:04", without the days when there are none, with a fraction when there is one.
std::string ToText(TimeSpan span);

/// "2026-12-18 09:05:01"
std::string ToText(const DateTime& date);

/// For tests, until the next reset of the process-wide state: what UtcNow() asks, and the device's time zone by name
/// ("Europe/Berlin") or by its rules ("CET-1CEST,M3.5.0,M10.5.0/3").
void SetDeviceClock(DateTime (*now)());
void SetLocalTimeZone(const std::string& zone);

}  // namespace engine
