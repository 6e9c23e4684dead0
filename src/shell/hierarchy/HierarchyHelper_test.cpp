/*
 * Tests the placing and removing of sets by Reload(), the loading conditions and the scene paths.
 * A minimal loader serves as the parent of all it places, so its children show what is in the
 * scene. The game's answers come from hooks that the tests set themselves, and a condition is also
 * checked while its hook is still unset.
 */
#include "shell/hierarchy/HierarchyHelper.h"

#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/graph/StateMachine.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/GameStateEvents.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

/// What the sets of this test place.
class Lamp : public Component {
    DESCRIBE(Lamp, Component)
};
DESCRIBE_MEMBERS(Lamp)

class Loader : public HierarchyHelper {
    DESCRIBE(Loader, HierarchyHelper)
public:
    std::vector<DynamicPrefabData> sets;

protected:
    std::vector<DynamicPrefabData*> GetAllPrefabData() override {
        std::vector<DynamicPrefabData*> all;
        // The pointers lead into the vector itself, so it must not grow or shrink during a reload.
        for (auto& set : sets) all.push_back(&set);
        return all;
    }
    SceneObject* ResolvePosition(const DynamicPrefabData&) override { return &GetSceneObject(); }
};
DESCRIBE_MEMBERS(Loader, sets)

class HierarchyHelperTest : public engine::SceneTest {
protected:
    static void Enter(eGameState state) {
        // The state is captured by value because the callback is used long after this call has
        // returned.
        GetGameStateHooks().getState = [=] { return std::optional(state); };
    }
    Loader& loader = SceneObject::Create("loader").Add<Loader>();
};

TEST_F(HierarchyHelperTest, KeepsASetWhileOneOfItsConditionListsHolds) {
    // Either state is enough, since each condition has a list of its own. The second path has no
    // template and must leave a null slot without disturbing the first.
    loader.sets = {{.prefabs = {"Lamp", "NoSuchTemplate"},
                    .conditionSets = {{{.sceneType = {eSceneType::Login}}}, {{.sceneType = {eSceneType::LoadGame}}}}}};
    auto& instances = loader.sets[0].instances;

    Enter(eGameState::Login);
    loader.Reload();
    ASSERT_THAT(instances, SizeIs(2));
    EXPECT_EQ(instances[1], nullptr);
    const Ref lamp = instances[0];
    EXPECT_EQ(lamp->GetParent(), &loader.GetSceneObject());

    Enter(eGameState::LoadGame);
    // The Login list fails now but the LoadGame list holds, so the very same lamp has to stay.
    loader.Reload();
    EXPECT_THAT(instances, ElementsAre(lamp, nullptr));

    // With its only instance gone the set no longer counts as placed, although its list still has
    // two slots.
    DestroyNow(lamp.Get());
    loader.Reload();
    EXPECT_TRUE(instances[0]) << "it may have gone with the last player's screens";

    Enter(eGameState::Dungeon);
    loader.Reload();
    // Removal uses Destroy() and not DestroyNow(), so a frame passes before the children are
    // counted.
    RunFrames(1);
    EXPECT_THAT(instances, IsEmpty());
    EXPECT_THAT(loader.GetSceneObject().GetChildren(), IsEmpty());
}

TEST_F(HierarchyHelperTest, ConditionsAskWhoKnows) {
    const LoadingCondition wide{.conditionType = eLoadingCondition::ScreenRatio,
                                .screenRatioComparison = {1.5f, eComparisonType::HigherThan}};
    // 1920 / 1080 is about 1.78 and above 1.5, while 1024 / 768 is about 1.33 and below it.
    GetScreenSize() = {.width = 1920, .height = 1080};
    EXPECT_TRUE(wide.Holds());
    GetScreenSize() = {.width = 1024, .height = 768};
    EXPECT_FALSE(wide.Holds());

    const LoadingCondition city{.conditionType = eLoadingCondition::GameFlow, .fsmStateName = "City"};
    EXPECT_FALSE(city.Holds());
    auto& graph = engine::NewAsset<engine::Graph>("flow");
    graph.states = {{.name = "City"}};
    auto& flow = SceneObject::Create("flow").Add<StateMachine>();
    flow.graph = &graph;
    // The frame gives the state machine an active state before the condition compares its name.
    RunFrames(1);
    GetGameStateHooks().getFlow = [&] { return &flow; };
    EXPECT_TRUE(city.Holds());

    // The objective is left at -1, and the callback checks that it arrives as such.
    const LoadingCondition quest{.conditionType = eLoadingCondition::QuestCurrent, .questGUID = "q1"};
    EXPECT_FALSE(quest.Holds());
    GetLoadingHooks().isQuestCurrent = [](auto& id, int objective) { return id == "q1" && objective == -1; };
    EXPECT_TRUE(quest.Holds());
}

TEST_F(HierarchyHelperTest, PathsNameAllObjectsAbove) {
    auto& child = SceneObject::Create("Child", &SceneObject::Create("Root"));
    EXPECT_EQ(GetTransformPath(SceneObject::Create("Leaf", &child), '_'), "Root_Child_Leaf");
}

}  // namespace
}  // namespace game
