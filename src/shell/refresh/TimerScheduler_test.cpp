/*
 * Checks the schedule in three steps: how one field turns its text into values and errors, which
 * minute follows a given start, and how a range is cut off at its ends. The first two run through
 * tables of cases. The field cases also compare the logged errors, so a message that isn't
 * expected fails them.
 */
#include "shell/refresh/TimerScheduler.h"

#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

class TimerSchedulerTest : public SceneTest {};

TEST_F(TimerSchedulerTest, ReadsFields) {
    struct Case {
        std::string expression;
        std::vector<int32_t> values;
        std::string error;
    };
    // Values come out sorted and without duplicates, and a space before a number doesn't matter. A
    // step without an end runs to the maximum: 50/4 gives 50, 54 and 58. 70/5 begins past 59,
    // which leaves an empty but legal field, while "5," fails although its 5 has been stored.
    const Case cases[] = {
        {"21, 9,21", {9, 21}, ""},
        {"*/15", {0, 15, 30, 45}, ""},
        {"50/4", {50, 54, 58}, ""},
        {"10-20/5,59", {10, 15, 20, 59}, ""},
        {"70/5", {}, ""},
        {"", {}, "expression is illegal"},
        {"5,", {5}, "expression is illegal"},
        {"60", {}, "Value is greater than maximum expected."},
        {"five", {}, "Found unexpected character. entry=five"},
        {"**", {}, "Found unexpected character. entry=**"},
        {"-5", {}, "Found unexpected character. entry=-5"},
        {"5-", {}, "Found unexpected character. entry=5-"},
        {"5-1", {}, "Maximum value less than minimum value."},
        {"5-60", {}, "Maximum value greater than expected."},
        {"/5", {}, "Entry is empty."},
        {"*/x", {}, "Found unexpected character. entry=*/x"},
        {"*/0", {}, "Interval out of bounds. entry=*/0"},
    };
    for (const Case& c : cases) {
        CronEntryBase field;
        EXPECT_EQ(field.Initialize(c.expression, 0, 59), c.error.empty()) << c.expression;
        EXPECT_THAT(field.Values, ElementsAreArray(c.values)) << c.expression;
        // Without an expected error the log must be empty.
        const std::vector<std::string> errors = c.error.empty() ? std::vector<std::string>() : std::vector{c.error};
        EXPECT_EQ(TakeErrors(), errors) << c.expression;
    }
    // A minus sign isn't read as part of a number, so values that are too low need a field whose
    // minimum is above 0.
    CronEntryBase day;
    EXPECT_FALSE(day.Initialize("0", 1, 31));
    EXPECT_FALSE(day.Initialize("0-3", 1, 31));
    EXPECT_THAT(TakeErrors(), ElementsAre("Value is less than minimum expected.", "Minimum value less than expected."));
}

TEST_F(TimerSchedulerTest, FindsTheNextTime) {
    struct Case {
        std::string_view regular, start, next;
    };
    // An empty next means that nothing is found. 2088-02-29 is a Sunday, but 2100 is no leap year,
    // so the next such Sunday comes only in 2128. These 40 years test the limit of the search. A
    // word after the fifth field changes nothing.
    const Case cases[] = {
        {"0 5 * * *", "2026-03-28 04:59:30", "2026-03-28 05:00:00"},
        {"0 5 * * *", "2026-03-28 05:00:00", "2026-03-29 05:00:00"},
        {"0 0 * * *", "2026-12-31 23:59:59", "2027-01-01 00:00:00"},
        {"30 23 31 * *", "2026-04-01 00:00:00", "2026-05-31 23:30:00"},
        {"0 0 29 2 *", "2021-03-01 00:00:00", "2024-02-29 00:00:00"},
        {"0 0 29 2 0", "2080-01-01 00:00:00", "2088-02-29 00:00:00"},
        {"0 0 29 2 0", "2088-02-29 00:00:00", "2128-02-29 00:00:00"},
        {"0 12 * * 1", "2026-03-28 10:00:00", "2026-03-30 12:00:00"},
        {"0 21,9 * * * more", "2026-03-28 10:00:00", "2026-03-28 21:00:00"},
        {"0 21,9 * * *", "2026-03-28 22:00:00", "2026-03-29 09:00:00"},
        {"10,40 9 * * *", "2026-03-28 09:10:00", "2026-03-28 09:40:00"},
        {"10,40 9-10 * * *", "2026-03-28 09:40:00", "2026-03-28 10:10:00"},
        // No date has them.
        {"0 0 31 2 *", "2026-01-01 00:00:00", ""},
        {"70/5 0 * * *", "2026-01-01 00:00:00", ""},
        // These aren't schedules.
        {"0 5 * *", "2026-01-01 00:00:00", ""},
        {"", "2026-01-01 00:00:00", ""},
    };
    for (const Case& c : cases) {
        const auto next = TimerScheduler(c.regular).GetNext(*DateTime::Parse(c.start));
        EXPECT_EQ(next ? ToText(*next) : "", c.next) << c.regular << " after " << c.start;
    }

    // Two spaces in a row leave an empty second field, so the hours fail although there are five
    // fields.
    TimerScheduler withEmptyHours("0  * * *");
    EXPECT_FALSE(withEmptyHours.IsLegalTimer());
    EXPECT_THAT(TakeErrors(), ElementsAre("expression is illegal"));
}

TEST_F(TimerSchedulerTest, StopsBeforeTheEnd) {
    const TimerScheduler schedule("0 9,21 * * *");
    // Both ends match the schedule and neither is returned: the search begins a minute after the
    // start, and the end is exclusive.
    const DateTime start(2026, 3, 28, 9), end(2026, 3, 29, 21);
    EXPECT_THAT(schedule.GetAll(start, end), ElementsAre(DateTime(2026, 3, 28, 21), DateTime(2026, 3, 29, 9)));
    EXPECT_FALSE(schedule.GetNext(start, DateTime(2026, 3, 28, 21)));
}

}  // namespace
}  // namespace game
