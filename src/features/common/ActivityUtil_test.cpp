/*
 * Tests opening hours, weekday texts and time-limited activities. Tables, clock, time zone and
 * player data are set within the tests that need them, and later checks build on earlier changes,
 * so the order of the statements matters.
 */
#include "features/common/ActivityUtil.h"

#include "core/runtime/Time.h"
#include "gamedata/PlayerData.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class ActivityUtilTest : public GameTest {};

TEST_F(ActivityUtilTest, WindowsIncludeBothEndsAndRunPastMidnight) {
    struct Case {
        // The clock times are hours times 100 plus minutes, so 130 is 01:30. The day is 0 for
        // Sunday, and week lists the days on which a window starts.
        int day, time, t, s, e;
        const char* week;
        bool isOpen;
    };
    // In the rows from 2200 to 200, the hours after midnight belong to the day before. Saturday
    // 01:30 is still in Friday's window, but Friday 01:30 would need one from Thursday. The last
    // row does the same from Saturday to Sunday, where the day goes from 6 to 0.
    for (const Case& c : {Case{1, 1200, 0, 1200, 1400, "1", true},
                          {1, 1400, 0, 1200, 1400, "1", true},
                          {1, 1401, 0, 1200, 1400, "1", false},
                          {2, 1300, 0, 1200, 1400, "1,3", false},
                          {5, 2330, 1, 2200, 200, "5", true},
                          {6, 130, 1, 2200, 200, "5", true},
                          {5, 130, 1, 2200, 200, "5", false},
                          {6, 2330, 1, 2200, 200, "5", false},
                          {0, 100, 1, 2200, 200, "6", true}}) {
        EXPECT_EQ(ActivityUtil::IsTimeOk(c.day, c.time, c.t, c.s, c.e, c.week), c.isOpen) << c.day << " " << c.time;
    }
}

TEST_F(ActivityUtilTest, WindowsGoByThePlayersZone) {
    // The first instance has times that can't be read, so the final check also shows that it
    // doesn't hide the second one.
    DeliverTables("Event", R"({"special_activity": [{"id": 7, "open_time": "0"}],
        "normal_activity_instance": [{"id": 1, "activity_id": 7, "s": "soon", "e": "later"},
                                      {"id": 2, "activity_id": 7, "s": "05:00", "e": "05:30"}]})");
    // Saturday 21:00 UTC is Sunday 05:00 in Shanghai.
    QZ::Time::SetNow(QZ::Time::ToPosixTime(DateTime(2026, 1, 3) + TimeSpan::FromHours(21)));
    EXPECT_FALSE(ActivityUtil::IsTimeOk(7));
    SetLocalTimeZone("Asia/Shanghai");
    EXPECT_TRUE(ActivityUtil::IsTimeOk(7));
}

TEST_F(ActivityUtilTest, WeekdaysReadAsRangesOrLists) {
    EXPECT_EQ(ActivityUtil::TransferTime("3"), "Every Wednesday");
    // The run continues over the end of the week, from 6 to 0.
    EXPECT_EQ(ActivityUtil::TransferTime("5,6,0"), "Friday to Sunday");
    EXPECT_EQ(ActivityUtil::TransferTime("1,3"), "Every Monday, Wednesday");
    EXPECT_EQ(ActivityUtil::TransferTime("0,1,2,3,4,5,6"), "Every day");
    // Sunday is only 0, so 7 gives an empty text and an error.
    EXPECT_EQ(ActivityUtil::IntToWeekDay("7"), "");
    EXPECT_THAT(TakeErrors(), ElementsAre("No weekday for 7"));
}

TEST_F(ActivityUtilTest, TimeLimitedOnesMultiplyAndReward) {
    // Removes existing activities, which could otherwise have a reward to claim and change the
    // last checks.
    GetPlayerData().Remove("tl_acs");
    DeliverTables("Event", R"({"time_limit_activity": [{"id": 1010, "parameter1": "150"}],
        "time_limit_activity_stage": [{"id": 31, "activity_id": 3001, "stage": 10, "num": 2}]})");
    auto& data = DataLookupsCache::Instance();
    const int now = QZ::Time::Now();
    // The first activity is open for 9 seconds. The second has no times, because claiming a reward
    // doesn't depend on being open.
    data.CacheData("tl_acs", Table{{"1010", Table{{"s", now}, {"e", now + 9}}}, {"3001", Table{{"current", 10}}}});
    EXPECT_EQ(ActivityUtil::GetTimeLimitActivityMul(1010), 1.5f);
    // The end itself is already outside the period.
    QZ::Time::SetNow(now + 9);
    EXPECT_EQ(ActivityUtil::GetTimeLimitActivityMul(1010), 1);

    // The id 1010 is in the range without rewards, so the result comes from 3001, whose stage is
    // reached at exactly 10 and has no claims yet.
    EXPECT_TRUE(ActivityUtil::HasActivityCanGetReward());
    // Two claims reach the stage's num, so nothing is left to claim.
    data.CacheData("tl_acs.3001.stages.31", 2);
    EXPECT_FALSE(ActivityUtil::HasActivityCanGetReward());
}

}  // namespace
}  // namespace game
