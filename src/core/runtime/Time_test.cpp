/*
 * Checks the server's time against a device clock that stands still, so each expected value is
 * exact. Program time passes only when a test advances the frame clock. The chosen moment lies on
 * different days in universal and in Berlin time, which shows which of the two a function uses.
 */
#include "core/runtime/Time.h"

#include "engine/base/Global.h"

#include <cmath>
#include <gtest/gtest.h>

namespace QZ {
namespace {

/// The device's clock stands at 23:30 on the last day of February 2024, universal time, half an hour before midnight
/// in London and half an hour behind it in Berlin.
class TimeTest : public testing::Test {
protected:
    TimeTest() {
        // The server's offset is global, so without this a test could start with the time that
        // another one set.
        ResetGlobals();
        SetDeviceClock([] { return DateTime(2024, 2, 29, 23, 30, 0, DateTime::Kind::Utc); });
        SetLocalTimeZone("Europe/Berlin");
    }
    ~TimeTest() override { ResetGlobals(); }

    // The device's moment in seconds since 1970: half an hour, or 1800 seconds, before 1709251200,
    // the start of 1 March.
    static constexpr int32_t deviceTime = 1709249400;
};

TEST_F(TimeTest, FollowsTheDeviceUntilTheServerAnswers) {
    EXPECT_FALSE(Time::Valid());
    EXPECT_EQ(Time::Now(), deviceTime);
    Time::SetNow(0);
    EXPECT_FALSE(Time::Valid());
    EXPECT_EQ(Time::Now(), deviceTime);
}

// The offset is 1700000000 - 12. The clock then goes from 12.75 to 12.875, still second 12, and to
// 13, one second more. These steps are exact in binary, so no rounding blurs the boundary.
TEST_F(TimeTest, ServerTimeGoesByTheProgramsWholeSeconds) {
    GetClock().Advance(12.75f);
    Time::SetNow(1700000000.9);
    EXPECT_TRUE(Time::Valid());
    EXPECT_EQ(Time::Now(), 1700000000);
    GetClock().Advance(0.125f);
    EXPECT_EQ(Time::Now(), 1700000000);
    GetClock().Advance(0.125f);
    EXPECT_EQ(Time::Now(), 1700000001);
    GetClock().scale = 0;
    GetClock().Advance(3600);
    // 3613 whole seconds plus the offset of 1699999988; a scale of 0 doesn't hold up the real
    // time.
    EXPECT_EQ(Time::Now(), 1700003601) << "also while the game's time stands still";
}

TEST_F(TimeTest, CountsSecondsToOneSideOnly) {
    Time::SetNow(1000);
    EXPECT_EQ(Time::Since(900.5), 100);
    EXPECT_EQ(Time::Since(1100), 0);
    EXPECT_EQ(Time::After(1100), 100);
    EXPECT_EQ(Time::After(900), 0);
    // The argument is clamped to -2147483648 first, and the difference from 1000 is then clamped
    // to the upper end.
    EXPECT_EQ(Time::Since(-1e300), INT32_MAX);
    // NaN counts as 0, so all 1000 seconds have passed since.
    EXPECT_EQ(Time::Since(std::nan("")), 1000);

    // The device's local time is 00:30:00 on 1 March, whatever SetNow was given.
    EXPECT_EQ(Time::Since(DateTime(2024, 3, 1, 0, 29, 15)), 45);
    EXPECT_EQ(Time::Since(DateTime(2024, 3, 1, 0, 31)), 0);
}

// An hour earlier it is 22:30 on the same universal day, but 23:30 of the day before in Berlin. An
// hour later it is 00:30 on the next universal day, but 01:30 of the same day in Berlin.
TEST_F(TimeTest, DaysEndAtMidnightOfTheirOwnZone) {
    EXPECT_TRUE(Time::IsToday(deviceTime - 3600));
    EXPECT_FALSE(Time::IsToday(deviceTime + 3600));
    EXPECT_FALSE(Time::IsLocalToday(deviceTime - 3600));
    EXPECT_TRUE(Time::IsLocalToday(deviceTime + 3600));
}

TEST_F(TimeTest, LocalCalendarFollowsTheServer) {
    // The server is one day behind the device, whose local date is already 1 March. So 29
    // February, a Thursday, can come only from the server's time.
    Time::SetNow(deviceTime - 86400);
    EXPECT_EQ(ToText(Time::LocalNow()), "2024-02-29 00:30:00");
    EXPECT_EQ(Time::LocalYear(), 2024);
    EXPECT_EQ(Time::LocalMonth(), 2);
    EXPECT_EQ(Time::LocalDay(), 29);
    EXPECT_EQ(Time::LocalWeek(), 4);
    EXPECT_EQ(Time::LocalDaysInMonth(), 29);
    EXPECT_EQ(ToText(Time::LocalTimeOfDay()), "00:30:00");

    const auto hours = TimeSpan::FromHours;
    EXPECT_TRUE(Time::LocalInRange(hours(0.5), hours(1)));
    EXPECT_TRUE(Time::LocalInRange(hours(0), hours(0.5)));
    EXPECT_FALSE(Time::LocalInRange(hours(22), hours(2))) << "over midnight";
}

TEST_F(TimeTest, CountsDaysFromTheYear2000) {
    // The 24 years up to 2023 have 24 * 365 + 6 = 8766 days; January and February 2024 add 60.
    EXPECT_EQ(Time::GetDaysFromY2K(), 8826);
    EXPECT_EQ(Time::GetDaysFromY2K(DateTime(2000, 1, 2)), 1);
    EXPECT_EQ(Time::GetDaysFromY2K(DateTime(1999, 12, 31, 12)), 0);
    EXPECT_EQ(Time::GetTimeByDY2K(8826), DateTime(2024, 3, 1));
}

TEST_F(TimeTest, DatesComeBackAsTheyWere) {
    // The largest value is the bound to which the conversion clamps, so it must pass unchanged.
    for (const int32_t seconds : {0, deviceTime, INT32_MAX}) {
        EXPECT_EQ(Time::ToPosixTime(Time::FromPosixTime(seconds)), seconds);
    }
}

}  // namespace
}  // namespace QZ
