/*
 * Keeps dates as ticks since the year 1 and turns them into calendar parts, text, Unix seconds and
 * local time. Numbers and texts become ticks through ToTicks, and every shift by a span goes
 * through AddTicks, so both refuse what lies outside the calendar. Calendar parts are worked out
 * from the ticks on each call. The clock and the chosen time zone are process-wide state. Zone
 * lookups and zone changes take the same lock, because the C library keeps one zone for all
 * threads.
 */
#include "engine/base/system/DateTime.h"

#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <limits>
#include <mutex>
#include <stdexcept>

namespace engine {

namespace {

constexpr int64_t ticksPerSecond = TimeSpan::ticksPerSecond;
constexpr int64_t ticksPerDay = 86400 * ticksPerSecond;

using std::chrono::year_month_day;

constexpr int64_t DaysSince1970(const year_month_day& date) {
    return std::chrono::sys_days(date).time_since_epoch().count();
}

constexpr int64_t firstDay = DaysSince1970({std::chrono::year(1), std::chrono::month(1), std::chrono::day(1)});
constexpr int64_t endDay = DaysSince1970({std::chrono::year(10000), std::chrono::month(1), std::chrono::day(1)});
// firstDay counts from 1970 and is negative, -719162, so this is the positive number of ticks from
// the year 1 to 1970.
constexpr int64_t unixStart = -firstDay * ticksPerDay;

/// Nothing when there is no such day or time.
std::optional<int64_t> ToTicks(int year, int month, int day, int hour, int minute, int second) {
    // Built before the parts are checked, which does no harm: a date made from cut-off numbers is
    // dropped by the range checks below.
    const year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    const auto within = [](int value, int start, int end) { return value >= start && value < end; };
    // The calendar's own types keep only the low bits of what they're given.
    if (!within(year, 1, 10000) || !within(month, 1, 13) || !within(day, 1, 32) || !date.ok()) return std::nullopt;
    // A second of 60 is refused, so leap seconds can't be expressed.
    if (!within(hour, 0, 24) || !within(minute, 0, 60) || !within(second, 0, 60)) return std::nullopt;
    const int64_t seconds = (DaysSince1970(date) - firstDay) * 86400 + hour * 3600 + minute * 60 + second;
    return seconds * ticksPerSecond;
}

/// Nothing before the year 1 and after 9999.
std::optional<int64_t> AddTicks(int64_t date, TimeSpan span) {
    int64_t ticks;
    // Signed overflow is undefined in C++, so the sum is checked while it is made and not
    // afterwards.
    const bool overflows = __builtin_add_overflow(date, span.Ticks(), &ticks);
    if (overflows || ticks < 0 || ticks >= (endDay - firstDay) * ticksPerDay) return std::nullopt;
    return ticks;
}

year_month_day ToCalendar(const DateTime& date) {
    const int64_t ticks = (date - DateTime()).Ticks();
    // Ticks are never negative here, so the division rounds down to the start of the day. Adding
    // firstDay moves the count from the year 1 to 1970, where the calendar types begin.
    return std::chrono::sys_days(std::chrono::days(ticks / ticksPerDay + firstDay));
}

DateTime SystemClock() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, ticksPerSecond>>;
    const auto sinceStart = std::chrono::system_clock::now().time_since_epoch();
    // FromUnixSeconds drops fractions, so the time since 1970 is added as a span to keep them.
    return DateTime::FromUnixSeconds(0) + TimeSpan(std::chrono::duration_cast<Ticks>(sinceStart).count());
}

struct DeviceClock {
    // Atomic, so that one thread can change the clock while another asks for the time.
    std::atomic<DateTime (*)()> now = SystemClock;
};
Global<DeviceClock> deviceClock;

/// Guards the C library's time zone, which is one for the whole process.
std::mutex zoneLock;

/// Puts the system's time zone back when the process-wide state is reset.
class ChosenZone {
public:
    ChosenZone() {
        // Copies the text, because the pointer from getenv may not outlive a later setenv. No
        // value means the variable wasn't set, which differs from an empty one.
        if (const char* zone = std::getenv("TZ")) original = zone;
    }
    ~ChosenZone() { Use(original); }

    void Use(const std::optional<std::string>& zone) {
        const std::lock_guard lock(zoneLock);
        if (zone) setenv("TZ", zone->c_str(), 1);
        else unsetenv("TZ");
        // Makes the C library take over the changed variable.
        tzset();
    }

private:
    std::optional<std::string> original;
};
Global<ChosenZone> chosenZone;

/// How far the device's clocks are ahead of universal time at a moment.
int64_t ZoneOffset(int64_t unixSeconds) {
    const std::lock_guard lock(zoneLock);
    // A traveller's phone changes its zone while the game runs. localtime_r alone looks at the first one for ever.
    tzset();
    tm parts{};
    localtime_r(&unixSeconds, &parts);
    // Seconds east of universal time, with daylight time included: 7200 for a summer day in
    // Central Europe.
    return parts.tm_gmtoff;
}

TimeSpan Seconds(int64_t seconds) {
    return TimeSpan(seconds * ticksPerSecond);
}

void AppendPadded(std::string& text, int64_t value, size_t digits) {
    const std::string number = std::to_string(value);
    // Pads but never cuts: 5 with two digits gives "05", 2026 with one gives "2026". The min keeps
    // the unsigned subtraction from wrapping. Negative values would get their zeros before the
    // sign, so callers pass none.
    text.append(digits - std::min(digits, number.size()), '0').append(number);
}

/// Reads a text piece by piece from its start.
struct Scanner {
    // A view, so the scanned text has to outlive the scanner.
    std::string_view rest;

    bool Skip(std::string_view anyOf) {
        if (rest.empty() || anyOf.find(rest[0]) == std::string_view::npos) return false;
        rest.remove_prefix(1);
        return true;
    }

    bool Read(int& number, size_t mostDigits) {
        // The search yields npos when everything left is digits; the size then sets the limit.
        // mostDigits also keeps the number within an int.
        const size_t digits = std::min({rest.find_first_not_of("0123456789"), rest.size(), mostDigits});
        number = 0;
        for (const char digit : rest.substr(0, digits)) number = number * 10 + digit - '0';
        rest.remove_prefix(digits);
        return digits > 0;
    }

    /// The digits behind a decimal point.
    TimeSpan ReadFraction() {
        int64_t ticks = 0;
        int64_t step = ticksPerSecond;
        // Each digit is worth a tenth of the one before: "25" gives 2 * 1,000,000 + 5 * 100,000
        // ticks, a quarter of a second. From the eighth digit on the step is 0, so further digits
        // are read but add nothing.
        for (int digit; Read(digit, 1);) ticks += digit * (step /= 10);
        return TimeSpan(ticks);
    }

    /// "Z", "+01:00" or "-0230".
    std::optional<TimeSpan> ReadOffset() {
        Skip(" ");
        if (Skip("Z")) return TimeSpan();
        // Has to be looked at before Skip takes the sign away.
        const bool isBehind = rest.starts_with('-');
        int hours, minutes;
        if (!Skip("+-") || !Read(hours, 2)) return std::nullopt;
        Skip(":");
        if (!Read(minutes, 2)) return std::nullopt;
        const TimeSpan offset = Seconds(hours * 3600 + minutes * 60);
        return isBehind ? -offset : offset;
    }
};

/// The part of a second, as seven digits.
std::string FractionDigits(TimeSpan span) {
    std::string digits;
    // The remainder has the sign of the span, which ToText writes separately.
    AppendPadded(digits, std::abs(span.Ticks() % ticksPerSecond), 7);
    return digits;
}

/// The text between the quotes that a pattern starts with. Takes it off the pattern.
std::string_view TakeQuoted(std::string_view& pattern) {
    const size_t end = pattern.find('\'', 1);
    const std::string_view text = pattern.substr(1, end - 1);
    // Without a closing quote the text runs to the end of the pattern, and the min keeps the
    // removal within it.
    pattern.remove_prefix(std::min(text.size() + 2, pattern.size()));
    return text;
}

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
    // Whole seconds apart, so that they stay exact.
    const double whole = std::trunc(seconds);
    constexpr double most = std::numeric_limits<int64_t>::max() / ticksPerSecond - 1;
    // Written as a negation so that NaN, for which every comparison is false, is refused too.
    if (!(std::abs(whole) <= most)) throw std::out_of_range("too long a time: " + ToText(seconds) + " s");
    return TimeSpan(static_cast<int64_t>(whole) * ticksPerSecond + std::llround((seconds - whole) * ticksPerSecond));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind kind) : kind(kind) {
    const std::optional<int64_t> found = ToTicks(year, month, day, hour, minute, second);
    if (!found) {
        std::string text = "no such date: ";
        for (const int part : {year, month, day, hour, minute, second}) text += std::to_string(part) + " ";
        throw std::out_of_range(text);
    }
    ticks = *found;
}

DateTime DateTime::UtcNow() {
    return deviceClock->now.load()();
}

DateTime DateTime::FromUnixSeconds(double seconds) {
    // Too many seconds throw in FromSeconds; a moment outside the calendar throws in the addition.
    return DateTime(unixStart, Kind::Utc) + TimeSpan::FromSeconds(std::trunc(seconds));
}

int64_t DateTime::ToUnixSeconds() const {
    return (ticks - unixStart) / ticksPerSecond;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    Scanner scanner{Trim(text)};
    int year, month, day, hour = 0, minute = 0, second = 0;
    // Each step runs only if the one before succeeded, so a failed read stops the scan where it
    // is.
    const bool hasDate = scanner.Read(year, 4) && scanner.Skip("-/") && scanner.Read(month, 2) && scanner.Skip("-/") &&
                         scanner.Read(day, 2);
    if (!hasDate) return std::nullopt;

    TimeSpan fraction;
    if (scanner.Skip("T ")) {
        if (!scanner.Read(hour, 2) || !scanner.Skip(":") || !scanner.Read(minute, 2)) return std::nullopt;
        if (scanner.Skip(":") && !scanner.Read(second, 2)) return std::nullopt;
        if (scanner.Skip(".,")) fraction = scanner.ReadFraction();
    }
    std::optional<TimeSpan> offset;
    if (!scanner.rest.empty()) {
        offset = scanner.ReadOffset();
        // Anything left over makes the whole text invalid, as in "2026-12-18x".
        if (!offset || !scanner.rest.empty()) return std::nullopt;
    }

    std::optional<int64_t> ticks = ToTicks(year, month, day, hour, minute, second);
    // An offset says how far the text is ahead of universal time, so it is subtracted: 00:30
    // +01:00 becomes 23:30 of the day before. That can leave the calendar, hence the second check.
    if (ticks) ticks = AddTicks(*ticks, fraction - offset.value_or(TimeSpan()));
    if (!ticks) return std::nullopt;
    return DateTime(*ticks, offset ? Kind::Utc : Kind::Unspecified);
}

int DateTime::Year() const {
    return static_cast<int>(ToCalendar(*this).year());
}

int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(ToCalendar(*this).month()));
}

int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(ToCalendar(*this).day()));
}

int DateTime::DayOfWeek() const {
    return static_cast<int>(std::chrono::weekday(std::chrono::sys_days(ToCalendar(*this))).c_encoding());
}

DateTime DateTime::Date() const {
    // The subtraction keeps the kind.
    return *this - TimeOfDay();
}

TimeSpan DateTime::TimeOfDay() const {
    return TimeSpan(ticks % ticksPerDay);
}

int DateTime::DaysInMonth(int year, int month) {
    const std::chrono::year_month_day_last last(std::chrono::year(year) / month / std::chrono::last);
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

DateTime DateTime::ToLocal() const {
    if (kind == Kind::Local) return *this;
    // Marked Local before the shift, since the addition passes the kind on.
    return DateTime(ticks, Kind::Local) + Seconds(ZoneOffset(ToUnixSeconds()));
}

DateTime DateTime::ToUtc() const {
    if (kind == Kind::Utc) return *this;
    // The clocks may change within a day of this moment: the offset is the one after the change if it leads to a moment
    // after the change.
    constexpr int64_t day = 86400;
    const int64_t later = ZoneOffset(ToUnixSeconds() + day);
    // In Central Europe, 02:30 on 2026-10-25 tries the next day's +1 h: 01:30 universal time has
    // that offset, so it holds. On 2026-03-29 the next day's +2 h leads to 00:30, where +1 h still
    // applies, so the offset of the day before is used and gives 01:30.
    const bool isLater = ZoneOffset(ToUnixSeconds() - later) == later;
    return DateTime(ticks, Kind::Utc) - Seconds(isLater ? later : ZoneOffset(ToUnixSeconds() - day));
}

std::string DateTime::Format(std::string_view pattern) const {
    std::string text;
    while (!pattern.empty()) {
        const char letter = pattern[0];
        if (letter == '\'') {
            text += TakeQuoted(pattern);
            continue;
        }
        // A run of the same letter is one field, and its length is the least number of digits.
        const size_t length = std::min(pattern.find_first_not_of(letter), pattern.size());
        switch (letter) {
            case 'y': AppendPadded(text, length > 2 ? Year() : Year() % 100, length); break;
            case 'M': AppendPadded(text, Month(), length); break;
            case 'd': AppendPadded(text, Day(), length); break;
            case 'H': AppendPadded(text, Hour(), length); break;
            // Maps 0 to 12, 12 to 12 and 15 to 3.
            case 'h': AppendPadded(text, (Hour() + 11) % 12 + 1, length); break;
            case 'm': AppendPadded(text, Minute(), length); break;
            case 's': AppendPadded(text, Second(), length); break;
            // Cuts and doesn't round: 0.0625 s with "fff" gives "062". More than seven letters
            // still give seven digits.
            case 'f': text += FractionDigits(TimeOfDay()).substr(0, length); break;
            default: text += pattern.substr(0, length);
        }
        pattern.remove_prefix(length);
    }
    return text;
}

DateTime operator+(const DateTime& date, TimeSpan span) {
    const std::optional<int64_t> ticks = AddTicks(date.ticks, span);
    if (!ticks) throw std::out_of_range("no such date: " + ToText(date) + " and " + ToText(span));
    return DateTime(*ticks, date.kind);
}

std::string ToText(TimeSpan span) {
    // The sign comes from the whole span, because the parts of -0.5 s are all 0. The parts are
    // then written without theirs.
    std::string text = span < TimeSpan() ? "-" : "";
    if (span.Days() != 0) text += std::to_string(std::abs(span.Days())) + ".";
    AppendPadded(text, std::abs(span.Hours()), 2);
    text += ':';
    AppendPadded(text, std::abs(span.Minutes()), 2);
    text += ':';
    AppendPadded(text, std::abs(span.Seconds()), 2);
    if (span.Ticks() % ticksPerSecond != 0) text += "." + FractionDigits(span);
    return text;
}

std::string ToText(const DateTime& date) {
    return date.Format("yyyy-MM-dd HH:mm:ss");
}

void SetDeviceClock(DateTime (*now)()) {
    deviceClock->now = now;
}

void SetLocalTimeZone(const std::string& zone) {
    chosenZone->Use(zone);
}

}  // namespace engine
