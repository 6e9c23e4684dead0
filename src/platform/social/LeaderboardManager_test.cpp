/*
 * Checks how scores and player ids travel between the managers, a practice server and the phone's
 * game service. The score tests read what the game service was told from the log, since
 * GameCenterManager only logs it. The other tests play the part of the phone and its plug-in by
 * calling their callbacks directly.
 */
#include "platform/social/LeaderboardManager.h"

#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "platform/social/GameCenterManager.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LeaderboardTest : public PlatformTest {
protected:
    LeaderboardTest() {
        Config config = hub.Config();
        // Without a prefix GameCenterManager logs no scores, and the listener below would hear
        // nothing.
        config.GameCenterConfig.LeaderboardPrefix = "practice.";
        GameCenterManager::Instance().Initialize(config);
        LogListeners().Add([this](LogLevel, std::string_view line) {
            // The text before the numbers has 14 characters, so "Report score: 7 90" is noted as
            // "7 90".
            if (line.starts_with("Report score: ")) reported.emplace_back(line.substr(14));
        });
    }

    /// What the game centre was told.
    std::vector<std::string> reported;
    LeaderboardManager& manager = LeaderboardManager::Instance();
};

TEST_F(LeaderboardTest, ReportsToTheServerAndTheResultToTheGameCentre) {
    game.Answer("/leaderboards/7", {{"global", Table{{"score", 90}}}});
    manager.ReportScore(7, "", LeaderboardUpdateType::Max, 50, {"a"});
    // No answer is prepared for leaderboard 8, so the score that was sent, 5, is expected in the
    // log.
    manager.ReportScore(8, "war", LeaderboardUpdateType::Inc, 5);
    RunFramesUntil([&] { return reported.size() == 2; });
    EXPECT_THAT(reported, ElementsAre("7 90", "8 5"));

    const auto requests = TakeRequests();
    EXPECT_FALSE(requests[0].data.Contains("context"));
    EXPECT_EQ(requests[0].data["update"], Value("max"));
    EXPECT_EQ(requests[0].data["info"], Value(List{"a"}));
    EXPECT_EQ(requests[1].data["context"], Value("war"));
}

TEST_F(LeaderboardTest, TellsOnlyTheGameCentreOutsideOfASession) {
    hub.Disconnect(false);
    // Throws away the earlier requests, so that the last check sees only what the reports cause.
    TakeRequests();
    manager.ReportScore(7, "", LeaderboardUpdateType::Inc, 5);
    // An increment of 5 says nothing about the total, so it isn't passed on, unlike the Set that
    // follows.
    EXPECT_THAT(reported, IsEmpty());
    manager.ReportScore(7, "", LeaderboardUpdateType::Set, 5);
    EXPECT_THAT(reported, ElementsAre("7 5"));
    EXPECT_THAT(TakeRequests(), IsEmpty());
}

class GameCenterTest : public PlatformTest {
protected:
    GameCentre& centre = GetPhone().gameCentre;
    GameCenterManager& manager = GameCenterManager::Instance();
};

TEST_F(GameCenterTest, TellsTheServerWhoThePlayerIsThere) {
    centre.user = {.id = "g1", .name = "Mira"};
    // The user isn't authenticated yet, so connecting leaves a callback with the phone, which the
    // test then calls itself.
    LogIn({});
    TakeRequests();
    ASSERT_TRUE(centre.onAuthenticated);
    // A failure sends nothing, but it ends the running authentication. Otherwise the second login
    // would return early.
    centre.onAuthenticated(false);
    EXPECT_FALSE(hub.ApiEndPoint().ServiceActive());

    game.Answer("/gamecenter/id", Table());
    // From now on Connect() skips the phone's authentication and sends the id at once.
    centre.user->isAuthenticated = true;
    LogIn({});
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(TakePaths(), testing::Contains("/gamecenter/id"));
    LoginManager::Instance().LocalUser()->GameCenterId = "g1";
    manager.Connect();
    EXPECT_FALSE(hub.ApiEndPoint().ServiceActive()) << "the server knows already";
}

TEST_F(GameCenterTest, HandsOnWhatThePlugInTells) {
    std::vector<std::string> heard;
    const Action<std::string, std::string> note = [&](const std::string& a, const std::string& b) {
        heard.push_back(a + "=" + b);
    };
    auto& plugIn = *SceneObject::FindInScene("gc_callbacks")->Get<LumoxGameCenterManager>();
    manager.GetLeaderboardTitle("", note);
    // Only the last text has exactly two parts that aren't empty.
    for (const std::string data : {"a", "a;b;c", "7;;Best diggers"}) plugIn.OnLeaderboardTitle(data);
    manager.GetScoreChallengeablePlayers(7, 0, note);
    plugIn.OnScoreChallengePlayerList("Tom");
    // The listener was used up by the first list, so this one isn't heard.
    plugIn.OnScoreChallengePlayerList("Eve");
    EXPECT_THAT(heard, ElementsAre("7=Best diggers", "7=Tom"));
}

}  // namespace
}  // namespace QZ::Lumox
