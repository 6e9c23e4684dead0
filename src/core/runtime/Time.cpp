/*
 * Tells the time as the program's steady clock plus an offset that SetNow derives from the
 * server's time. While the offset isn't positive, Now falls back to the device's clock. The Local
 * functions build on Now and so follow the server, whereas the day comparisons and the days since
 * 2000 read the device's clock directly. Conversions to seconds go through ToSeconds, which keeps
 * odd input within 32 bits.
 */
#include "core/runtime/Time.h"

#include "engine/base/Global.h"

#include <algorithm>
#include <atomic>
#include <cmath>

namespace QZ::Time {

/// What to add to the program's clock, or 0 while the server's time isn't known. Threads read it as well.
static Global<std::atomic<int32_t>> offset;

/// Truncates to whole seconds and clamps to the range of 32 bits. The text "NaN" from a server counts as no time.
static int32_t ToSeconds(double seconds) {
    // Casting NaN or a number outside int32_t is undefined, and clamp would let NaN through. A
    // double holds both bounds exactly.
    if (std::isnan(seconds)) return 0;
    return static_cast<int32_t>(std::clamp(seconds, -0x1p31, 0x1p31 - 1));
}

bool Valid() {
    // A server time of 0 gives an offset of 0 or less and so counts as unknown.
    return *offset > 0;
}

int32_t Now() {
    if (!Valid()) return ToPosixTime(DateTime::UtcNow());
    return ToSeconds(std::floor(realtimeSinceStartup()) + *offset);
}

// Both sides are cut to whole seconds: 1700000000.9 at 12.75 s stores 1700000000 - 12 =
// 1699999988. Now then changes when the program's clock reaches a whole second, here to 1700000001
// at 13 s.
void SetNow(double seconds) {
    *offset = ToSeconds(ToSeconds(seconds) - std::floor(realtimeSinceStartup()));
}

int32_t ToPosixTime(const DateTime& date) {
    return ToSeconds(static_cast<double>(date.ToUnixSeconds()));
}

DateTime FromPosixTime(double seconds) {
    return DateTime::FromUnixSeconds(ToSeconds(seconds));
}

int32_t Since(double seconds) {
    // Subtracts as double, since int32_t could overflow: 1000 - (-2147483648) is 2147484648, which
    // ToSeconds clamps to 2147483647.
    return std::max(0, ToSeconds(static_cast<double>(Now()) - ToSeconds(seconds)));
}

int32_t After(double seconds) {
    return std::max(0, ToSeconds(static_cast<double>(ToSeconds(seconds)) - Now()));
}

int32_t Since(const DateTime& date) {
    return std::max(0, ToSeconds((DateTime::Now() - date).TotalSeconds()));
}

bool IsToday(double seconds) {
    return FromPosixTime(seconds).Date() == DateTime::UtcNow().Date();
}

bool IsLocalToday(double seconds) {
    return FromPosixTime(seconds).ToLocal().Date() == DateTime::Now().Date();
}

DateTime LocalNow() {
    return FromPosixTime(Now()).ToLocal();
}

int LocalYear() {
    return LocalNow().Year();
}

int LocalMonth() {
    return LocalNow().Month();
}

int LocalDay() {
    return LocalNow().Day();
}

int LocalWeek() {
    return LocalNow().DayOfWeek();
}

int LocalDaysInMonth() {
    // Year and month come from one reading, as two could fall on either side of the turn of a
    // month.
    const DateTime now = LocalNow();
    return DateTime::DaysInMonth(now.Year(), now.Month());
}

TimeSpan LocalTimeOfDay() {
    return LocalNow().TimeOfDay();
}

bool LocalInRange(TimeSpan start, TimeSpan end) {
    const TimeSpan now = LocalTimeOfDay();
    return start <= now && now <= end;
}

static DateTime Y2K() {
    return DateTime(2000, 1, 1, 0, 0, 0, DateTime::Kind::Local);
}

int GetDaysFromY2K(const DateTime& date) {
    // Days() drops the part of a day, so noon on 31 December 1999, half a day before, gives 0 and
    // not -1.
    return (date - Y2K()).Days();
}

int GetDaysFromY2K() {
    // Date() cuts the time of day off, so the number changes at local midnight.
    return GetDaysFromY2K(DateTime::Now().Date());
}

DateTime GetTimeByDY2K(int days) {
    return Y2K() + TimeSpan::FromDays(days);
}

}  // namespace QZ::Time
