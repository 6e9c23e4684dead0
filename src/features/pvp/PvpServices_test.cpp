/*
 * Drives the two managers against a scripted server and checks what they send, store and report.
 * Tests with requests prepare answers or failures, call a manager and run frames until the server
 * is idle, so the checks come after the replies. Falls of the arena rank are counted by a listener
 * in the fixture. Two tests feed data objects of their own and need no reply, while the deployment
 * test waits on the timers themselves.
 */
#include "core/json/Dot.h"
#include "features/pvp/ArenaManager.h"
#include "features/pvp/LadderManager.h"
#include "gamedata/PlayerData.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "shell/events/EventManager.h"
#include "ui/testing/GameTest.h"

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;
using testing::Field;

class PvpServicesTest : public GameTest {
protected:
    PvpServicesTest() : GameTest({"ArenaManager", "LadderManager"}) {
        EventManager::AddListener<ArenaRankChangeEvent>([this](auto&) { ++falls; });
    }

    static void AwaitReplies() { RunFramesUntil(practice::GameServer::IsIdle); }

    void FetchRank(int rank) {
        // The answer has to be in place before the request; on return the reply has come in.
        game.Answer("/arena/getInfo", {{"arena", Table{{"info", Table{{"rank", rank}}}}}});
        ArenaManager::Instance().GetInfo();
        AwaitReplies();
    }

    int falls = 0;
};

TEST_F(PvpServicesTest, ArenaComparesTheFirstRankWithThatOfTheLastSession) {
    FetchRank(12);
    EXPECT_EQ(falls, 0);

    // The login data has a worse rank.
    game.LogInAgain();
    // Cleared here, so that the check after the push shows a new fall and not this one.
    EXPECT_TRUE(std::exchange(ArenaManager::Instance().IsRankChanged, false));
    // Neither fetch is a fall: 12 is better than the login's rank, and 5 is better than 12.
    FetchRank(12);
    FetchRank(5);
    EXPECT_EQ(falls, 1);

    // From 5 to 37 is the second fall after the one at login, and the old rank is kept in preRank.
    game.Push("ArenaManager", "rank_change", Table{{"arena", Table{{"info", Table{{"rank", 37}}}}}});
    RunFramesUntil([&] { return falls == 2; });
    EXPECT_TRUE(ArenaManager::Instance().IsRankChanged);
    EXPECT_EQ(ArenaManager::Instance().Info->preRank, 5);
}

TEST_F(PvpServicesTest, ArenaChallengeNamesTheOpponentAndFeedsBothTrees) {
    game.Answer("/arena/startChallenge", {{"arena", Table{{"info", Table{{"rank", 4}, {"reward", List{1, 2}}}}}}});
    ArenaManager::Instance().StartChallenge(77, 4);
    AwaitReplies();

    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_EQ(Dot::Integer("uid", sent, 0), 77);
    EXPECT_EQ(Dot::Integer("rank", sent, 0), 4);
    EXPECT_EQ(ArenaManager::Instance().Info->rank, 4);
    // The typed Info says nothing about the untyped player data, so the reward is looked up there
    // by its path.
    EXPECT_EQ(Dot::Array("arena.info.reward", GetPlayerData()).Size(), 2u);
}

TEST_F(PvpServicesTest, ArenaSendsWhatCostsSomethingOnceUntilTheReply) {
    game.Answer("/arena/startChallenge", {{"arena", Table{{"info", Table{{"rank", 4}}}}}});
    game.Answer("/arena/refreshCooldown", Table());
    auto& arena = ArenaManager::Instance();
    const auto pressTwice = [&] {
        // The six calls of a round may leave only three paths; the second round shows that a reply
        // lets the same request through again.
        for (int press = 0; press < 2; ++press) {
            arena.StartChallenge(77, 4);
            arena.BuyChallengeTimes({});
            arena.RefreshCooldown({});
        }
        AwaitReplies();
        return game.TakePaths();
    };
    const auto once =
        testing::UnorderedElementsAre("/arena/startChallenge", "/arena/buyChallengeTimes", "/arena/refreshCooldown");
    EXPECT_THAT(pressTwice(), once);
    EXPECT_THAT(pressTwice(), once);
}

TEST_F(PvpServicesTest, RefusedPurchasesAreReportedAsSuch) {
    game.Fail("/arena/buyChallengeTimes", "No diamonds");
    game.Fail("/ladder/receiveEveryAward", "Not yet");
    game.Answer("/arena/refreshCooldown", Table());
    std::vector<bool> results;
    const auto note = [&](bool accepted) { results.push_back(accepted); };
    ArenaManager::Instance().BuyChallengeTimes(note);
    ArenaManager::Instance().RefreshCooldown(note);
    LadderManager::Instance().ReceiveEveryAward(note);
    AwaitReplies();
    // The results are in the order of the calls. The empty table counts as accepted, since it is a
    // reply all the same.
    EXPECT_THAT(results, ElementsAre(false, true, false));
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("LumoxAPI")));
}

TEST_F(PvpServicesTest, BattleLogsAreMergedById) {
    ArenaBattleLogs battles;
    battles.OnUpdate(List{Table{{"id", "a"}}, Table{{"id", "b"}}});
    // The null value removes a, and the new id c is added after b; the number that follows is
    // neither a list nor a table and leaves the logs alone.
    battles.OnMerge(Table{{"a", Value()}, {"c", Table{{"id", "c"}, {"type", "challenge"}}}});
    battles.OnUpdate(5);
    ASSERT_THAT(battles.logs, ElementsAre(Field(&ArenaBattleLog::id, "b"), Field(&ArenaBattleLog::id, "c")));
    EXPECT_TRUE(battles.logs[1].isChallenge);
}

TEST_F(PvpServicesTest, LadderDeploymentEndsWhenBothAreReadyOrTheTimeIsUp) {
    auto& ladder = LadderManager::Instance();
    ladder.ResetBattleTimerData();
    ladder.StartBattleTimer();
    ladder.Async("prepare_suc", {});
    // With only the opponent ready the timer keeps falling. Once both flags are set, the next
    // check ends the loop before another decrement, so it stays at 18.
    user.WaitUntil([&] { return ladder.DeployTimer == 18; });
    ladder.IPrepareOK = true;
    user.WaitUntil([&] { return ladder.EnterBattleTimer == 0; });
    EXPECT_EQ(ladder.DeployTimer, 18);

    ladder.ResetBattleTimerData();
    ladder.StartBattleTimer();
    user.WaitUntil([&] { return ladder.IPrepareOK; }, 30);
    EXPECT_EQ(ladder.DeployTimer, 0);
    // The flags and the first decrement come in the same step of the countdown, so 2 is seen here
    // and not 3.
    EXPECT_EQ(ladder.EnterBattleTimer, 2);
}

TEST_F(PvpServicesTest, LadderKeepsOneScoreForEachKnownStage) {
    const auto stage = [](const char* name, int point) { return Table{{"name", name}, {"point", point}}; };
    LadderConfig config;
    // The unknown stage wood is logged and left out, and the second baiyin replaces the first.
    config.OnUpdate(Table{{"stages", List{stage("baiyin", 100), stage("wood", 5), stage("baiyin", 200)}}});
    EXPECT_THAT(config.StageScoreDic, ElementsAre(testing::Pair("baiyin", 200)));
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("ladder stage name error name=wood")));
}

}  // namespace

}  // namespace game
