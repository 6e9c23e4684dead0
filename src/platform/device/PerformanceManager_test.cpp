/*
 * Follows the profile from its two sources, the login data and the server, to the game's handler,
 * and then checks failed and dropped requests. The handler stores what it gets as text, so one
 * string shows the last delivery.
 */
#include "platform/device/PerformanceManager.h"

#include "engine/device/Machine.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::Contains;
using testing::Not;

TEST_F(PlatformTest, PerformanceProfileComesWithTheLoginOrIsAskedFor) {
    auto& manager = PerformanceManager::Instance();
    std::string profile;
    auto& config = hub.Config().GetConfig<PerformanceConfig>();
    config.DataLoadedHandler = [&](const Value& data) { profile = data.ToText(); };
    // The manager keeps its own copy of the config, so changes count only after another
    // Initialize.
    manager.Initialize(hub.Config());
    LogIn({{"performance", Table{{"shadows", true}}}});
    EXPECT_THAT(TakePaths(), Not(Contains("/performance/profile")));
    EXPECT_EQ(profile, Value(Table{{"shadows", true}}).ToText());

    GetMachine().model = "Brick 3";
    game.Answer("/performance/profile", [](const practice::ApiRequest& request) {
        return request.query["device"].ToText() + " " + request.query["platform"].ToText();
    });
    LogIn({});
    RunFramesUntil([&] { return !manager.IsFetching(); });
    // The answer repeats the query: the machine's model, and -1 since no platform handler is set
    // yet.
    EXPECT_EQ(profile, "Brick 3 -1");
    config.GetPlatformHandler = [] { return 1; };
    manager.Initialize(hub.Config());
    manager.Fetch({}, "Slab");
    RunFramesUntil([&] { return profile == "Slab 1"; });
    EXPECT_EQ(game.TakeRequests().back().query["gpu"].ToText(), "software");
    game.Fail("/performance/profile", "^no");
    bool isDone = false;
    manager.Fetch([&] { isDone = true; });
    RunFramesUntil([&] { return isDone && !manager.IsFetching(); });
    // The failed request has called its callback but left the last profile in place.
    EXPECT_EQ(profile, "Slab 1");

    manager.Fetch();
    EXPECT_TRUE(manager.IsFetching());
    // Disconnecting drops the request, which must also end IsFetching.
    hub.Disconnect(true);
    RunFramesUntil([&] { return !manager.IsFetching(); });
}

}  // namespace
}  // namespace QZ::Lumox
