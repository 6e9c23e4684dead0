/*
 * Tests the schedulers against a practice server and a clock that the tests set: requests at cron
 * times, daily resets, growing numbers, and actions at intervals. Times are set in UTC, while
 * rules and resets follow Berlin time, one hour ahead in winter and two in summer. A test sets the
 * clock, adds its rules, lets frames of a chosen length pass, and then looks at the requests sent,
 * the cached data or the list of runs. Replies set the clock as well, so the helpers either wait
 * for them or stop the requests.
 */
#include "shell/refresh/AutoRefreshingManager.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/testing/SceneTest.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/tree/ResourcesManager.h"
#include "practice/GameServer.h"
#include "service/Hub.h"
#include "shell/refresh/CountDownRefresher.h"
#include "shell/refresh/VigorDeltaTimeRefresher.h"

namespace game {
namespace {

using QZ::Lumox::Hub;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

/// What the timed actions of a test did, and when.
std::vector<std::string> runs;

// Notes its data and the last four digits of the time: "early" at 1'800'001'060 gives "early
// 1060". It notes a failing run before it throws, so that a second attempt would show in the list.
class NoteAction : public DeltaAction {
    DESCRIBE(NoteAction, DeltaAction)
public:
    void Excute(const Value& data) override {
        runs.push_back(Format("{0} {1}", data, QZ::Time::Now() % 10000));
        if (data == Value("failure")) throw std::runtime_error("no such tip");
    }
};
DESCRIBE_MEMBERS(NoteAction)

/// A player in Berlin, where the clocks are changed on 2026-03-29 and 2026-10-25.
class AutoRefreshingTest : public SceneTest {
protected:
    AutoRefreshingTest() {
        // In this POSIX notation the sign is reversed: CET-1 is one hour ahead of UTC. Summer time
        // lasts from the last Sunday in March at 02:00 to the last Sunday in October at 03:00.
        SetLocalTimeZone("CET-1CEST,M3.5.0,M10.5.0/3");
        // The list is shared by all tests of the program, so each has to start with an empty one.
        runs.clear();
    }

    static void SetTime(std::string_view universal) {
        QZ::Time::SetNow(static_cast<double>(DateTime::Parse(universal)->ToUnixSeconds()));
    }
    /// The paths of the requests that the rules send while time passes in steps of a minute.
    std::vector<std::string> RunMinutes(int minutes) {
        for (int i = 0; i < minutes; ++i) {
            RunFrames(1, 60);
            // A reply that came minutes late would set the clock back.
            RunFramesUntil(practice::GameServer::IsIdle);
        }
        std::vector<std::string> paths;
        for (const auto& request : game.TakeRequests()) {
            // The session sends requests of its own too; only those of the shop rules count here.
            if (request.path.starts_with("/shops/")) paths.push_back(request.path);
        }
        return paths;
    }
    void AddShop(const std::string& name, const std::string& regular) {
        // The reply returns the parameter as the page, so a test can see in the cache that the
        // parameter was sent and the reply stored.
        game.Answer("/shops/getShopInfo", {{"shop", Table{{"page", "${request.shopType}"}}}});
        manager.AddCronRefreshExcuter(
            name, {{"regular", regular}, {"url", "/shops/getShopInfo"}, {"parameters", Table{{"shopType", name}}}});
    }
    static void RunSeconds(int seconds) {
        // No requests, whose replies would set the clock.
        Hub::Instance().ApiEndPoint().StopKeepAlive();
        RunFrames(seconds, 1);
    }
    static void Merge(const Table& data) { DataLookupsCache::Instance().CacheData(data); }
    static int32_t ReadVigor() {
        int32_t vigor = -1;
        DataLookupsCache::Instance().SearchDataByID("res.vigor.v", vigor);
        return vigor;
    }

    practice::GameServer game{{"DataLookupLumoxManager", "ResourcesManager", "AutoRefreshingManager"}};
    AutoRefreshingManager& manager = AutoRefreshingManager::Instance();
};

TEST_F(AutoRefreshingTest, SendsOneRequestForEachTimeThatPassed) {
    const auto request = ElementsAre("/shops/getShopInfo");
    // This is 04:50 in Berlin. Nine steps lead to 04:59 and five more to 05:04, so the rule falls
    // due in the second run.
    SetTime("2026-03-28 03:50:00");
    AddShop("arena", "0 5 * * *");

    EXPECT_THAT(RunMinutes(9), IsEmpty()) << "04:59 in winter";
    EXPECT_THAT(RunMinutes(5), request);
    std::string page;
    EXPECT_TRUE(DataLookupsCache::Instance().SearchDataByID("shop.page", page));
    EXPECT_EQ(page, "arena");

    // The clocks went forward at 01:00 UTC, so this is again 04:50, and 05:00 comes only 23 hours
    // after the last one.
    SetTime("2026-03-29 02:50:00");
    EXPECT_THAT(RunMinutes(9), IsEmpty()) << "04:59 in summer";
    EXPECT_THAT(RunMinutes(5), request);
    // The 05:00 of March 30 and 31 and of April 1 and 2 have been missed; together they bring a
    // single request.
    SetTime("2026-04-02 12:00:00");
    EXPECT_THAT(RunMinutes(10), request) << "for four days without a look at the clock";
    manager.RemoveCronRefreshExcuter("arena");
    // Two more mornings have passed, but the rule is gone.
    SetTime("2026-04-04 12:00:00");
    EXPECT_THAT(RunMinutes(5), IsEmpty());
}

TEST_F(AutoRefreshingTest, SendsOneRequestForATimeThatTheClocksSkipOrRepeat) {
    const auto request = ElementsAre("/shops/getShopInfo");
    // This is 01:50. Ten minutes later the clocks jump from 02:00 to 03:00, so there is no 02:30
    // in this night.
    SetTime("2026-03-29 00:50:00");
    AddShop("night", "30 2 * * *");
    // This is 03:20 in summer time, and the skipped 02:30 must have had its request by 03:35.
    SetTime("2026-03-29 01:20:00");
    EXPECT_THAT(RunMinutes(15), request);
    // This is 02:20, before the clocks go back. One request stands for all the nights since March
    // and for the first of the two 02:30 of this night.
    SetTime("2026-10-25 00:20:00");
    EXPECT_THAT(RunMinutes(15), request) << "for the summer";
    // An hour later it is 02:20 once more, now in winter time, and the second 02:30 gets its own
    // request.
    SetTime("2026-10-25 01:20:00");
    EXPECT_THAT(RunMinutes(15), request);
}

TEST_F(AutoRefreshingTest, KeepsRulesApartByTheirNames) {
    SetTime("2026-03-28 03:58:00");
    manager.AddCronRefreshExcuter("shop", {{"regular", "0 5 * * *"}, {"url", "/shops/first"}});
    // The name is taken, so this rule is refused and the first one stays, as the requests below
    // show.
    manager.AddCronRefreshExcuter("shop", {{"regular", "0 5 * * *"}, {"url", "/shops/second"}});
    EXPECT_THAT(TakeErrors(), ElementsAre("CronReFreshExcuter Multiple for Name = shop"));
    // One of the five fields is missing, so the rule is refused.
    manager.AddCronRefreshExcuter("closed", {{"regular", "0  * * *"}, {"url", "/shops/closed"}});
    EXPECT_THAT(TakeErrors(), ElementsAre("expression is illegal"));
    // An ordinary error in the reply leaves the session connected. A fatal one, further down, ends
    // it.
    game.Fail("/shops/first", "ID_SHOP_CLOSED");
    EXPECT_THAT(RunMinutes(6), ElementsAre("/shops/first"));
    EXPECT_EQ(Hub::Instance().State(), QZ::Lumox::HubState::Connected);

    // Today's 05:00 has passed, so a single step is enough to send the request.
    SetTime("2026-03-29 12:00:00");
    game.Fail("/shops/first", "ID_SHOP_CLOSED", {{"fatal", true}});
    EXPECT_THAT(RunMinutes(1), ElementsAre("/shops/first"));
    RunFrames(2);
    EXPECT_THAT(TakeErrors(), testing::Contains(StartsWith("Lumox Fatal Error")));
    EXPECT_EQ(Hub::Instance().State(), QZ::Lumox::HubState::Idle);
}

TEST_F(AutoRefreshingTest, TellsOnceThatADayHasBegunAnew) {
    const auto getRefreshed = [&] {
        std::string names;
        // The names are asked for in this order, and each adds a space at its end, so the expected
        // texts must match both.
        for (const std::string name : {"changeUser", "allianceDonate", "signin"}) {
            if (manager.GetRefreshed(name)) names += name + " ";
        }
        return names;
    };
    // This is 23:30. Connecting again makes the resets count from here, so "signin" is the first
    // one due, in half an hour.
    SetTime("2026-03-28 22:30:00");
    manager.Connect();
    struct Case {
        std::string_view universal, refreshed;
    };
    // The cases build on each other, because asking uses up a reset. Midnight is at 23:00 UTC in
    // winter and 22:00 in summer, and 05:00 is at 04:00 or 03:00. After a gap of several days,
    // each reset is told once. On October 25, 02:30 comes at 00:30 and again at 01:30 UTC, without
    // telling anything twice.
    const Case cases[] = {
        {"2026-03-28 22:59:59", ""},
        {"2026-03-28 23:00:01", "signin "},
        {"2026-03-28 23:00:02", ""},
        {"2026-03-29 02:59:59", ""},
        {"2026-03-29 03:00:01", "changeUser allianceDonate "},
        {"2026-03-29 04:30:00", ""},
        {"2026-03-29 21:59:59", ""},
        {"2026-03-29 22:00:01", "signin "},
        {"2026-04-05 12:00:00", "changeUser allianceDonate signin "},
        {"2026-04-05 12:00:01", ""},
        // An hour comes twice.
        {"2026-10-25 00:30:00", "changeUser allianceDonate signin "},
        {"2026-10-25 01:30:00", ""},
        {"2026-10-25 03:59:59", ""},
        {"2026-10-25 04:00:01", "changeUser allianceDonate "},
    };
    for (const auto& [universal, refreshed] : cases) {
        SetTime(universal);
        EXPECT_EQ(getRefreshed(), refreshed) << universal;
    }
    // A name without a reset is simply never due.
    EXPECT_FALSE(manager.GetRefreshed("birthday"));
}

TEST_F(AutoRefreshingTest, LetsNumbersGrow) {
    SetTime("2026-01-05 00:00:00");
    const int32_t now = QZ::Time::Now();
    // The number grows by one every 360 seconds up to 12, starting from the time stored under
    // "next", which is still missing.
    manager.AddDeltaRefresher<DeltaTimeRefresher>(
        {{"data_path", "res.vigor.v"}, {"time_path", "next"}, {"max", 12}, {"delta", 360}, {"offset", 1}});
    Merge({{"res", Table{{"vigor", Table{{"v", 10}}}}}});
    RunSeconds(400);
    EXPECT_EQ(ReadVigor(), 10) << "nobody knows when it begins";

    // 400 of these 500 seconds have already passed, so 99 more aren't enough, but 101 are.
    Merge({{"next", now + 500}});
    RunSeconds(99);
    EXPECT_EQ(ReadVigor(), 10);
    RunSeconds(2);
    EXPECT_EQ(ReadVigor(), 11);
    RunSeconds(360);
    EXPECT_EQ(ReadVigor(), 12);
    // Two more intervals pass, but 12 is the maximum.
    RunSeconds(720);
    EXPECT_EQ(ReadVigor(), 12);

    // It makes up for a pause step by step, for the player to see.
    Merge({{"next", QZ::Time::Now()}, {"res", Table{{"vigor", Table{{"v", 0}}}}}});
    auto& timer = manager.AddDeltaRefresher<DeltaTimeRefresher>({{"max", 100}});
    EXPECT_EQ(manager.GetDeltaRefresher<DeltaTimeRefresher>(), &timer);
    // One step was due at once, and the 3600 seconds bring ten more of 360 each. These 11 steps
    // are made one per second.
    QZ::Time::SetNow(QZ::Time::Now() + 3600);
    for (int i = 1; i <= 11; ++i) {
        RunSeconds(1);
        EXPECT_EQ(ReadVigor(), i);
    }
    // The twelfth step is due only 3960 seconds after the start, so nothing grows in this time.
    RunSeconds(20);
    EXPECT_EQ(ReadVigor(), 11);

    // More than the maximum stays.
    Merge({{"res", Table{{"vigor", Table{{"v", 130}}}}}});
    // Above the maximum of 100 the number neither grows nor is cut down.
    RunSeconds(400);
    EXPECT_EQ(ReadVigor(), 130);
    manager.RemoveDeltaRefresher<DeltaTimeRefresher>();
    EXPECT_EQ(manager.GetDeltaRefresher<DeltaTimeRefresher>(), nullptr);
}

TEST_F(AutoRefreshingTest, CountsDownToFullVigor) {
    // The count-downs return localized texts such as "Fully recovered".
    QZ::Localizer::LoadAllFromResources(QZ::Language::English, true);
    SetTime("2026-01-05 00:00:00");
    const int32_t now = QZ::Time::Now();
    // One point is missing, and it comes in 200 seconds. No frames run in this test, so the clock
    // stands still until it is set.
    Merge({{"res", Table{{"vigor", Table{{"v", 11}, {"max", 12}, {"nextGrowthTime", now + 200}}}}}});
    EXPECT_EQ(VigorDeltaTimeRefresher::GetVigorFreshDeltaTime(), 360);
    auto& vigor = manager.AddDeltaRefresher<VigorDeltaTimeRefresher>({{"data_path", "res.vigor.v"},
                                                                      {"time_path", "res.vigor.nextGrowthTime"},
                                                                      {"max", 12},
                                                                      {"delta", 360},
                                                                      {"offset", 1}});
    EXPECT_EQ(vigor.GetVigorRecoverOneCountDown(), "00:03:20");
    EXPECT_EQ(vigor.GetVigorRecoverAllCountDown(), "00:03:20");
    // Now two points are missing: 200 seconds for the first and 360 for the second make 560, or
    // 00:09:20.
    Merge({{"res", Table{{"vigor", Table{{"max", 13}}}}}});
    EXPECT_EQ(vigor.GetVigorRecoverAllCountDown(), "00:09:20");
    EXPECT_EQ(vigor.GetVigorRecoverFullNeedTime(), 200) << "the level is still the old one";
    // The full need time is kept from before and worked out again only on a change of level.
    QZ::Lumox::LevelRewardsManager::Instance().OnLevelChange({});
    EXPECT_EQ(vigor.GetVigorRecoverFullNeedTime(), 560);

    const auto update = [](const Value& payload) { QZ::Lumox::ResourcesManager::Instance().Async("update", payload); };
    // This resource has an earlier growth time, which must not be taken for that of vigor.
    const Table gold{{"resource", "gold"}, {"balance", 5}, {"nextGrowthTime", now + 1}};
    // A list of resources is accepted, and so is a time given as text. 3700 seconds are 01:01:40.
    update(List{gold, Table{{"resource", "vigor"}, {"balance", 11}, {"nextGrowthTime", ToText(now + 3700)}}});
    EXPECT_EQ(vigor.GetVigorRecoverOneCountDown(), "01:01:40");
    // A growth time of zero, or an update without a balance, must leave the known time as it is.
    update(Table{{"resource", "vigor"}, {"balance", 11}, {"nextGrowthTime", 0}});
    update(Table{{"resource", "vigor"}, {"nextGrowthTime", now + 5}});
    EXPECT_EQ(vigor.GetVigorRecoverOneCountDown(), "01:01:40");

    // After the next data from the server, but before the next step.
    SetTime("2026-01-05 03:00:00");
    EXPECT_EQ(vigor.GetVigorRecoverOneCountDown(), "00:00:00");

    // The balance has reached the maximum of 13 that was merged above.
    update(Table{{"resource", "vigor"}, {"balance", 13}});
    EXPECT_EQ(vigor.GetVigorRecoverOneCountDown(), "Fully recovered");
    EXPECT_EQ(vigor.GetVigorRecoverAllCountDown(), "Fully recovered");
    // Without any data the calls still return a plain zero.
    Merge({{"res", nullptr}});
    EXPECT_EQ(vigor.GetVigorRecoverAllCountDown(), "00:00");
    EXPECT_EQ(vigor.GetVigorRecoverFullNeedTime(), 0);
}

TEST_F(AutoRefreshingTest, RunsActionsWithinTheirWindow) {
    QZ::Time::SetNow(1'800'001'000);
    // Times in this test are easiest to read as offsets from here: it is 1000 now, and the windows
    // end at 1200.
    const int32_t day = 1'800'000'000;
    DeltaActionExcuter("tip", 0, day + 1200, 60, "NoteAction", "early").Register();
    // Its window opens at 1100, so it runs then and at 1160; 1220 would be too late. The early one
    // starts from now and runs at 1060, 1120 and 1180.
    manager.AddDeltaActionExcute({"tip", day + 1100, day + 1200, 60, "NoteAction", "late"});
    manager.AddDeltaActionExcute({"tip", 0, day + 1200, 60, "NoteAction", "removed"});
    // Three actions share this id, but only the one added last is removed: the other two still run
    // below.
    manager.RemoveDeltaActionExcute("tip");
    manager.RemoveDeltaActionExcute("unknown");
    // The server may not name other classes, and what has failed isn't tried again.
    manager.AddDeltaActionExcute({"manager", 0, day + 1200, 60, "AutoRefreshingManager", {}});
    manager.AddDeltaActionExcute({"base", 0, day + 1200, 60, "DeltaAction", {}});
    // This fails at 1060 and is dropped, so it is missing at 1120 and 1180.
    manager.AddDeltaActionExcute({"bad", 0, day + 1200, 60, "NoteAction", "failure"});
    // Runs until 1300, well past the end of all windows.
    RunSeconds(300);
    EXPECT_THAT(runs, ElementsAre("early 1060", "failure 1060", "late 1100", "early 1120", "late 1160", "early 1180"));
}

TEST_F(AutoRefreshingTest, KeepsActionsUntilSomebodyElsePlays) {
    const auto runSecond = [&] {
        runs.clear();
        RunFrames(1, 1);
        // Drives the manager directly, whether or not the frame has done so. No time passes in
        // between, so a second update doesn't run the action twice.
        manager.Update();
        return runs.size();
    };
    manager.AddDeltaActionExcute({"tip", 0, INT32_MAX, 1, "NoteAction", "tip"});
    manager.AddDeltaRefresher<DeltaTimeRefresher>({});
    // Not a logout: the growing numbers end with the connection, while the actions go on.
    Hub::Instance().Disconnect(false);
    EXPECT_EQ(manager.GetDeltaRefresher<DeltaTimeRefresher>(), nullptr);
    EXPECT_EQ(runSecond(), 1);
    // The same player returns and keeps his action.
    game.LogInAgain();
    EXPECT_EQ(runSecond(), 1);
    // The next login answers with another account, so the actions of the last player must end.
    game.Answer("/auth/login", {{"stoken", "${token}"}, {"account", Table{{"naid", 2}}}});
    game.LogInAgain();
    EXPECT_EQ(runSecond(), 0);

    manager.AddDeltaActionExcute({"tip", 0, INT32_MAX, 1, "NoteAction", "tip"});
    // A logout ends the actions at once, without waiting for another player.
    Hub::Instance().Disconnect(true);
    EXPECT_EQ(runSecond(), 0);
}

TEST_F(AutoRefreshingTest, MakesUpForALongFrame) {
    manager.AddDeltaActionExcute({"tip", 0, INT32_MAX, 0, "NoteAction", "tip"});
    // Five seconds pass in one frame, but each update makes only one step of a second. The four
    // short frames that follow make up for the rest, and then nothing is left to do.
    RunFrames(1, 5);
    EXPECT_EQ(runs.size(), 1);
    RunFrames(4, 0.001f);
    EXPECT_EQ(runs.size(), 5);
    RunFrames(4, 0.001f);
    EXPECT_EQ(runs.size(), 5);

    // After 0, 0.75 and 1.5 seconds the count-down of two seconds is still running; after 2.25 it
    // is over.
    CountDownRefresher countdown("start", 2);
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(countdown.TimeOver());
        RunFrames(1, 0.75f);
        countdown.Process();
    }
    EXPECT_TRUE(countdown.TimeOver());
}

}  // namespace
}  // namespace game
