/*
 * Checks streaming by its results: placed objects, callbacks, logged errors and sent requests.
 * Loads may need several frames, so a test starts one, lets the callbacks fill a variable and runs
 * frames until it is filled. Level descriptions are put into the pool beforehand or come from a
 * local HTTP server, while the tests of groups and HUDs name states of the flow.
 */
#include "content/LevelDescriptionPoolManager.h"
#include "engine/scene/Layers.h"
#include "engine/testing/HttpServer.h"
#include "platform/device/PerformanceManager.h"
#include "scenes/streaming/HudLoadManager.h"
#include "scenes/streaming/SceneLoadManager.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr;

class StreamingTest : public GameTest {
protected:
    StreamingTest() : GameTest({"AllianceManager"}) {}

    /// Loads a level with this description, which the pool gives in place of a download.
    bool Load(const std::string& name, const std::string& description) {
        auto& pool = LevelDescriptionPoolManager::Instance();
        // A second attempt with the same name finds its description registered already.
        if (!pool.IsLevelRegitered(name)) pool.RegisterLevelDescription(name, description);
        // Empty means that no callback has run yet, which differs from a load that failed.
        std::optional<bool> result;
        level.LoadOTALevelAsync(name, "", {}, [&] { result = false; }, {}, [&](SceneRootEntry&) { result = true; });
        RunFramesUntil([&] { return result.has_value(); });
        return result.value_or(false);
    }
    static bool LoadHuds(const std::string& state) {
        std::optional<bool> result;
        HudLoadManager::LoadHudAsync(state, [&](bool noError, const std::vector<std::string>&) { result = noError; });
        RunFramesUntil([&] { return result.has_value(); });
        // Must hold after a failure too, so that an unknown state doesn't leave the manager busy.
        EXPECT_TRUE(HudLoadManager::Completed());
        return result.value_or(false);
    }

    // One entry serves all loads of a test, so whatever a failed load leaves behind would show in
    // the next one.
    SceneRootEntry level{"Test.json"};
};

// Covers vectors with and without parentheses, and a missing scale, which must give 1.
TEST_F(StreamingTest, EachObjectOfALevelGetsItsOwnPose) {
    ASSERT_TRUE(Load("Two", R"json([{"name": "StandIns/Props/Tree", "localPosition": "(1, 0, 2)"},
                                    {"name": "StandIns/Props/Rock", "localPosition": "3,0,4", "localScale": "2,2,2"}])json"));
    ASSERT_EQ(level.GetRoot()->GetChildren().size(), 2u);
    for (const SceneObject* object : level.GetRoot()->GetChildren()) {
        // Objects are told apart by name, as the order of the children isn't part of the check.
        const bool isRock = object->GetName().find("Rock") != std::string::npos;
        EXPECT_EQ(object->GetPosition(), isRock ? Vec3(3, 0, 4) : Vec3(1, 0, 2));
        EXPECT_EQ(object->GetLocalScale(), Vec3(isRock ? 2 : 1));
    }
}

// The faults cover an empty list, a wrong JSON type, a short vector, a broken number, and a list
// whose second asset doesn't exist.
TEST_F(StreamingTest, AFailedLevelLeavesNothingThatWouldCountAsLoaded) {
    const struct {
        const char* name;
        const char* description;
        const char* error;
    } faults[] = {
        {"Empty", "[]", "has no data definition"},
        {"Table", "{}", "Json file is invalid"},
        {"BadPlace", R"([{"name": "StandIns/Props/Tree", "localPosition": "1"}])", "Json file is invalid"},
        {"BadNumber", R"([{"name": "StandIns/Props/Tree", "blocking": 1-2}])", "Json file is invalid"},
        {"Partly", R"([{"name": "StandIns/Props/Tree"}, {"name": "NoSuchThing"}])", "NoSuchThing failed"},
    };
    for (const auto& [name, description, error] : faults) {
        // The second attempt is the real check: a root left by the first would count as loaded,
        // and Load would return true.
        for (int attempt = 0; attempt < 2; ++attempt) EXPECT_FALSE(Load(name, description)) << name;
        // The root is named after the level, so a search by that name finds one that the entry has
        // lost track of.
        EXPECT_FALSE(SceneObject::FindInScene(name) || level.IsLoaded()) << name;
        EXPECT_THAT(TakeErrors(), Contains(HasSubstr(error)));
    }
}

TEST_F(StreamingTest, TheLoadConfigurationWaitsForTheDevicesProfile) {
    game.Answer("/performance/profile", Table{{"profile", Table{{"name", "without a processor's name"}}}});
    auto& profiles = QZ::Lumox::PerformanceManager::Instance();
    // The profile's fetch has to be running before the configuration is requested, or there would
    // be nothing to wait for. Its answer lacks the processor's name, and the configuration must
    // load all the same.
    profiles.Fetch();
    const TaskHandle loading = SceneLoadManager::LoadConfigAsync();
    EXPECT_TRUE(loading.IsRunning());
    RunFramesUntil([&] { return !loading.IsRunning(); });
    EXPECT_FALSE(profiles.IsFetching());
    EXPECT_TRUE(SceneLoadManager::IsReady());
}

// The server sends a page first and a valid description afterwards. Round one fails, round two
// downloads again and succeeds, and round three takes the text from the pool, which makes two
// requests for three rounds.
TEST_F(StreamingTest, AnErrorPageIsNotRememberedAsALevelsDescription) {
    HttpServer server([isFirst = true](const HttpServer::Request&) mutable {
        return HttpServer::Reply{.body =
                                     std::exchange(isFirst, false) ? "<html>" : R"([{"name": "StandIns/Props/Tree"}])"};
    });
    for (const bool isLoaded : {false, true, true}) {
        std::optional<bool> result;
        level.LoadOTALevelAsync(
            "Cave", server.GetAddress(), {}, [&] { result = false; }, {}, [&](SceneRootEntry&) { result = true; });
        RunFramesUntil([&] { return result.has_value(); });
        EXPECT_EQ(result, isLoaded);
        // Without this, the third round would be answered by the loaded root and would say nothing
        // about the pool.
        level.DestroyLevel();
    }
    EXPECT_EQ(server.TakeRequests().size(), 2u);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Json file is invalid")));
}

// Four requests must give four answers. Of the two overlapping ones for MainLandView one fails and
// the other finishes after some frames; Unknown fails at once.
TEST_F(StreamingTest, EveryRequestForAGroupIsAnswered) {
    std::vector<std::string> calls;
    const auto request = [&](const std::string& state) {
        SceneLoadManager::LoadOTALevelGroupAsync(
            state, {}, [&, state] { calls.push_back(state + " failed"); }, {},
            [&, state](SceneRootEntry&) { calls.push_back(state); });
    };
    request("MainLandView");
    request("MainLandView");
    request("Unknown");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("CAN NOT find scene load config file for Unknown")));
    RunFramesUntil([&] { return calls.size() == 3; });
    // The level is loaded by now, so the answer comes within the call; no frame runs before the
    // check.
    request("MainLandView");
    EXPECT_THAT(calls, ElementsAre("MainLandView failed", "Unknown failed", "MainLandView", "MainLandView"));
    request("CampaignView");
    // The entry outlives its level: it can still be found, but has no root.
    EXPECT_FALSE(SceneLoadManager::GetSceneRoot("MainLandView.json")->IsLoaded());
    SceneLoadManager::DestroyAllLevel();
}

TEST_F(StreamingTest, HudsThatTheNextStateListsAreKeptAndTheOthersDestroyed) {
    ASSERT_TRUE(LoadHuds("CampaignView"));
    // References are taken before the next state loads, since they become empty when their object
    // is destroyed.
    const Ref<SceneObject> shared = HudLoadManager::GetHudRoot("AutoPathHud")->GetRoot();
    const Ref<SceneObject> own = HudLoadManager::GetHudRoot("CampaignHud")->GetRoot();
    ASSERT_TRUE(LoadHuds("MainLandView"));
    // Gives a destruction that waits for the end of the frame time to happen.
    RunFrame(0.1f);
    EXPECT_TRUE(shared && !own);
    EXPECT_TRUE(LoadHuds("InventoryView")) << "an empty list";
    EXPECT_FALSE(LoadHuds("Unknown"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("There is no config for Unknown")));
}

TEST_F(StreamingTest, HiddenLayersLeaveTheMask) {
    const SceneLoadConfig config{.Load = {}, .HideLayers = {"Ground", "NoSuchLayer"}, .Show = ""};
    // The complement holds just the hidden bits: Ground's own, and bit 31 for the name that no
    // layer has.
    EXPECT_EQ(~config.GetHideLayerMask(), 1u << FindLayer("Ground") | 1u << 31);
}

}  // namespace
}  // namespace game
