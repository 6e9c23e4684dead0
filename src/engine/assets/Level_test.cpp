/*
 * Loads levels from the test data and compares the names at the top of the scene afterwards. The
 * fixture's Load waits as game code would, with a task that awaits the LevelLoad, and checks
 * progress and success on the way.
 */
#include "engine/assets/Level.h"

#include "engine/assets/Resources.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

class LevelTest : public SceneTest {
protected:
    LevelTest() { AddAssetFolder(TESTDATA "packaged"); }

    /// The names at the top of the scene when a task has waited for the level.
    std::vector<std::string> Load(std::string level, LevelMode mode, bool succeeds = true) {
        const LevelLoad load = LoadLevel(std::move(level), mode);
        // The task waits for a frame before it does anything.
        EXPECT_FALSE(load.HasSucceeded());
        const TaskHandle waiting = StartTask([](LevelLoad load) -> Task { co_await load; }(load));
        // The limit of ten frames makes a load that never ends fail the test instead of hanging
        // it.
        for (int i = 0; i < 10 && waiting.IsRunning(); ++i) RunFrame(0.1f);
        EXPECT_FALSE(waiting.IsRunning());
        EXPECT_EQ(load.GetProgress(), 1);
        EXPECT_EQ(load.HasSucceeded(), succeeds);
        std::vector<std::string> names;
        for (const SceneObject* root : World::Get().GetRoots()) names.push_back(root->GetName());
        return names;
    }
};

TEST_F(LevelTest, ReplacesTheSceneOrAddsToIt) {
    SceneObject::Create("Player").KeepAcrossLevels();
    SceneObject::Create("Old");
    EXPECT_THAT(Load("Ground", LevelMode::Additive), ElementsAre("Player", "Old", "Ground"));
    // "Old" and the first "Ground" are destroyed; this "Ground" comes from the village, and the
    // player stays because it is kept across levels.
    EXPECT_THAT(Load("Village", LevelMode::Single), ElementsAre("Player", "Ground", "MillLook"));
    EXPECT_TRUE(Approximately(SceneObject::FindInScene("Ground/Tree")->GetPosition(), {3, 0, 1}));
}

TEST_F(LevelTest, EndsForAnUnknownLevelAndKeepsTheScene) {
    SceneObject::Create("Old");
    // Even in Single mode, a level that isn't found must leave "Old" in place.
    EXPECT_THAT(Load("Nowhere", LevelMode::Single, false), ElementsAre("Old"));
    EXPECT_THAT(TakeErrors(), ElementsAre("There is no level \"Nowhere\": the scene stays as it is"));
}

}  // namespace
}  // namespace engine
