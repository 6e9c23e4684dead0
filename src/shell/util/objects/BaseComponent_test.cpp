/*
 * Tests the search for a replication view by the class it observes, and the repeated updates of
 * ComponentUpdateManager on a real component. Both use a hero object with a Walker.
 */
#include "shell/util/objects/BaseComponent.h"

#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"
#include "shell/util/objects/ComponentUpdate.h"

namespace game {
namespace {

class Walker : public BaseComponent {
    DESCRIBE(Walker, BaseComponent)
};
DESCRIBE_MEMBERS(Walker)

class Fighter : public BaseComponent {
    DESCRIBE(Fighter, BaseComponent)
};
DESCRIBE_MEMBERS(Fighter)

class View : public Component, public IReplicationView {
    DESCRIBE(View, Component)
public:
    Ref<Component> observed;
    Component* GetObserved() const override { return observed.Get(); }
};
DESCRIBE_MEMBERS(View, observed)

class BaseComponentTest : public engine::SceneTest {
protected:
    SceneObject& hero = SceneObject::Create("hero");
    Walker& walker = hero.Add<Walker>();
};

TEST_F(BaseComponentTest, FindsTheViewOfItsClass) {
    Fighter& fighter = hero.Add<Fighter>();
    // This view observes another class and the second one observes nothing yet, so neither may be
    // found.
    hero.Add<View>().observed = &walker;
    auto& second = hero.Add<View>();
    EXPECT_EQ(fighter.FindReplicationViewForComponent<Fighter>(), nullptr);
    second.observed = &fighter;
    EXPECT_EQ(fighter.FindReplicationViewForComponent<Fighter>(), &second);
}

TEST_F(BaseComponentTest, UpdatesRunInGameTimeWhileTheObjectIsActive) {
    int calls = 0;
    ComponentUpdateManager::StartUpdate(walker, [&] { ++calls; }, 4);

    // Eight frames make one second, which at a rate of 4 gives four calls.
    RunFrames(8, 0.125f);
    EXPECT_EQ(calls, 4);

    // Frames still run, but game time stands still.
    GetClock().scale = 0;
    RunFrames(8, 0.125f);
    EXPECT_EQ(calls, 4);

    // Time runs again, so only the inactive object can hold the calls back.
    GetClock().scale = 1;
    hero.SetActive(false);
    RunFrames(8, 0.125f);
    EXPECT_EQ(calls, 4);
}

}  // namespace
}  // namespace game
