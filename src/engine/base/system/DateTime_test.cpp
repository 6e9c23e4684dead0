/*
 * Checks dates against known Unix times, time zone changes, texts and patterns. The fixture sets a
 * fixed zone before each test and resets the process-wide state afterwards, so neither the
 * machine's zone nor an earlier test affects the results. Date comparisons ignore the kind, which
 * is why parsed texts of unspecified kind can stand for local and universal times alike. Where the
 * kind matters, it is checked separately.
 */
#include "engine/base/system/DateTime.h"

#include "engine/base/Global.h"

#include <cmath>
#include <gtest/gtest.h>
#include <stdexcept>

namespace engine {
namespace {

class DateTimes : public testing::Test {
protected:
    // A rule instead of a name, so no time zone database is needed: one hour ahead of universal
    // time, two from the last Sunday of March to the last Sunday of October.
    void SetUp() override { SetLocalTimeZone("CET-1CEST,M3.5.0,M10.5.0/3"); }
    void TearDown() override { ResetGlobals(); }
};

TEST_F(DateTimes, KnowsTheCalendar) {
    // Includes the largest signed 32-bit second, one second before 1970, and the first and last
    // day of the calendar.
    const struct {
        DateTime date;
        int64_t unixSeconds;
        int dayOfWeek;
    } cases[] = {
        {{1970, 1, 1}, 0, 4},
        {{2000, 2, 29, 12, 30, 1}, 951827401, 2},
        {{2038, 1, 19, 3, 14, 7}, INT32_MAX, 2},
        {{1969, 12, 31, 23, 59, 59}, -1, 3},
        {{1, 1, 1}, -62135596800, 1},
        {{9999, 12, 31}, 253402214400, 5},
    };
    for (const auto& [date, unixSeconds, dayOfWeek] : cases) {
        EXPECT_EQ(date.ToUnixSeconds(), unixSeconds);
        EXPECT_EQ(ToText(DateTime::FromUnixSeconds(static_cast<double>(unixSeconds))), ToText(date));
        EXPECT_EQ(date.DayOfWeek(), dayOfWeek) << unixSeconds;
    }
    EXPECT_EQ(DateTime::DaysInMonth(2000, 2), 29);
    EXPECT_EQ(DateTime::DaysInMonth(2100, 2), 28);
}

TEST_F(DateTimes, RefusesWhatIsNoDate) {
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
    // 257 would pass for January if just its low eight bits were kept.
    EXPECT_THROW(DateTime(2023, 257, 1), std::out_of_range);
    EXPECT_THROW(DateTime(2023, 1, 1, 24), std::out_of_range);
    // One tick before the first moment there is.
    EXPECT_THROW(DateTime() - TimeSpan(1), std::out_of_range);
    EXPECT_THROW(DateTime::FromUnixSeconds(1.7e12), std::out_of_range) << "milliseconds instead of seconds";
    EXPECT_THROW(TimeSpan::FromSeconds(1e30), std::out_of_range);
    EXPECT_THROW(TimeSpan::FromSeconds(NAN), std::out_of_range);
}

TEST_F(DateTimes, ConvertsAcrossDaylightTime) {
    // The way back differs from the start in one row: 02:30 comes twice in the October night, and
    // ToUtc picks the later one.
    const struct {
        const char* utc;
        const char* local;
        const char* backToUtc;
    } cases[] = {
        {"2026-01-15 12:00", "2026-01-15 13:00", "2026-01-15 12:00"},
        {"2026-07-15 22:30", "2026-07-16 00:30", "2026-07-15 22:30"},
        {"2026-03-29 00:59", "2026-03-29 01:59", "2026-03-29 00:59"},
        {"2026-03-29 01:00", "2026-03-29 03:00", "2026-03-29 01:00"},
        {"2026-10-25 00:30", "2026-10-25 02:30", "2026-10-25 01:30"},  // the first of two 02:30
        {"2026-10-25 01:30", "2026-10-25 02:30", "2026-10-25 01:30"},
    };
    for (const auto& [utc, local, backToUtc] : cases) {
        const DateTime converted = DateTime::Parse(utc)->ToLocal();
        EXPECT_EQ(converted, DateTime::Parse(local)) << utc;
        // A date that is already Local must not be shifted a second time.
        EXPECT_EQ(converted.ToLocal(), converted);
        EXPECT_EQ(converted.ToUtc(), DateTime::Parse(backToUtc)) << utc;
    }
    // 02:30 doesn't exist that night.
    EXPECT_EQ(DateTime(2026, 3, 29, 2, 30).ToUtc(), DateTime(2026, 3, 29, 1, 30));
}

TEST_F(DateTimes, ClockAndZoneAreSetUntilTheNextReset) {
    SetDeviceClock([] { return DateTime(2026, 7, 1, 23, 0, 0, DateTime::Kind::Utc); });
    // 23:00 in universal time is 01:00 of the next day in summer time.
    EXPECT_EQ(ToText(DateTime::Now()), "2026-07-02 01:00:00");

    ResetGlobals();

    EXPECT_NE(DateTime::UtcNow(), DateTime(2026, 7, 1, 23));
    // Leaves two seconds for the time between the two clock readings.
    EXPECT_NEAR(DateTime::UtcNow().ToUnixSeconds(), time(nullptr), 2);
}

TEST_F(DateTimes, FollowsTheSystemToAnotherZone) {
    const DateTime date = DateTime::FromUnixSeconds(0);
    EXPECT_EQ(date.ToLocal().Hour(), 1);
    // Changes the variable directly, as the system would, without SetLocalTimeZone. The sign in
    // such rules is reversed: JST-9 is nine hours ahead of universal time.
    setenv("TZ", "JST-9", 1);
    EXPECT_EQ(date.ToLocal().Hour(), 9);
}

TEST_F(DateTimes, ReadsDateTexts) {
    // The rows with an offset expect universal time, which falls on the day before or after the
    // written one.
    const std::pair<const char*, DateTime> cases[] = {
        {"2026-12-18", {2026, 12, 18}},
        {" 2026/1/8 9:05 ", {2026, 1, 8, 9, 5}},
        {"2026-12-18T09:05:01.25Z", DateTime(2026, 12, 18, 9, 5, 1) + TimeSpan::FromSeconds(0.25)},
        {"2026-12-18 00:30:00 +01:00", {2026, 12, 17, 23, 30}},
        {"2026-12-18T22:30:00-0230", {2026, 12, 19, 1, 0}},
    };
    for (const auto& [text, date] : cases) EXPECT_EQ(DateTime::Parse(text), date) << text;
    EXPECT_EQ(DateTime::Parse("2026-12-18T09:05:01Z")->GetKind(), DateTime::Kind::Utc);
    EXPECT_EQ(DateTime::Parse("2026-12-18")->GetKind(), DateTime::Kind::Unspecified);

    // "+1" lacks its minutes. The last two are valid until their offset moves them out of the
    // calendar.
    for (const char* text : {"", "2026", "2026-02-30", "2026-12-18 25:00", "2026-12-18x", "2026-12-18 09:05 +1", "now",
                             "0001-01-01 00:00 +01:00", "9999-12-31 23:30 -01:00"}) {
        EXPECT_EQ(DateTime::Parse(text), std::nullopt) << text;
    }
}

TEST_F(DateTimes, FillsPatterns) {
    // 0.0625 is exact in binary and makes 625,000 ticks, so the expected "062" shows that
    // fractions are cut.
    const DateTime date = DateTime(2026, 3, 8, 15, 4, 9) + TimeSpan::FromSeconds(0.0625);
    // In the row with 'day', the second quote is never closed and takes in the rest, so "ss" stays
    // text.
    const std::pair<const char*, const char*> cases[] = {
        {"yyyy-MM-dd HH:mm:ss", "2026-03-08 15:04:09"},
        {"yyyy年MM月dd日 HH:mm", "2026年03月08日 15:04"},
        {"yyyyMMdd", "20260308"},
        {"d/M/yy h:mm", "8/3/26 3:04"},
        {"ss.fff", "09.062"},
        {"'day' d 'ss", "day 8 ss"},
        {"''", ""},
    };
    for (const auto& [pattern, text] : cases) EXPECT_EQ(date.Format(pattern), text);
    EXPECT_EQ(DateTime(2026, 1, 1).Format("hh"), "12");
}

TEST(TimeSpans, HavePartsAndText) {
    // The last row crosses 29 February 2024: 366 days to 28 February 2025 and 366 more to 1 March
    // 2026.
    const std::pair<TimeSpan, const char*> cases[] = {
        {TimeSpan::FromSeconds(3725), "01:02:05"},
        {TimeSpan::FromSeconds(90000), "1.01:00:00"},
        {TimeSpan::FromSeconds(-0.5), "-00:00:00.5000000"},
        {TimeSpan::FromDays(-1.5), "-1.12:00:00"},
        {DateTime(2026, 3, 1) - DateTime(2024, 2, 28), "732.00:00:00"},
    };
    for (const auto& [span, text] : cases) EXPECT_EQ(ToText(span), text);
    // Above 2^53, where a double no longer holds every integer.
    EXPECT_EQ(TimeSpan::FromSeconds(1734512701).Ticks(), 17345127010000000);
    // -25 hours are -1 day and -1 hour: both parts carry the sign.
    EXPECT_EQ(TimeSpan::FromHours(-25).Hours(), -1);
    EXPECT_EQ(TimeSpan::FromMinutes(90).TotalHours(), 1.5);
}

}  // namespace
}  // namespace engine
