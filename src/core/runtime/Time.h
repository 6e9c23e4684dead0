#pragma once

#include "core/Names.h"
#include "engine/base/system/DateTime.h"
#include "engine/frame/Clock.h"

/// The server's time. Each reply sets it with SetNow, and from then on it goes by the steady clock of the program, so
/// changing the device's date doesn't move it. Until then it is the device's time.
///
/// Moments are whole seconds since 1970, universal time.
namespace QZ::Time {

/// True once the server's time is known.
bool Valid();
int32_t Now();
void SetNow(double seconds);

int32_t ToPosixTime(const DateTime& date);
DateTime FromPosixTime(double seconds);

/// Seconds from a moment until now, or from now until a moment; 0 when it lies on the other side.
int32_t Since(double seconds);
int32_t After(double seconds);
/// The same for a local date, by the device's clock.
int32_t Since(const DateTime& date);

/// These two go by the device's clock: the same universal day, or the same day where the player is.
bool IsToday(double seconds);
bool IsLocalToday(double seconds);

/// The calendar of the server's time where the player is.
DateTime LocalNow();
int LocalYear();
int LocalMonth();
int LocalDay();
/// 0 is Sunday.
int LocalWeek();
int LocalDaysInMonth();
TimeSpan LocalTimeOfDay();
/// Includes both ends. A range over midnight holds no time at all.
bool LocalInRange(TimeSpan start, TimeSpan end);

/// Days since the first day of 2000, and back; today is the device's local date.
int GetDaysFromY2K(const DateTime& date);
int GetDaysFromY2K();
DateTime GetTimeByDY2K(int days);

/// The frame loop's clocks under the names that the game uses.
inline float deltaTime() {
    return GetClock().delta;
}
inline float& timeScale() {
    return GetClock().scale;
}
inline double realtimeSinceStartup() {
    return GetClock().RealTime();
}

}  // namespace QZ::Time
