#include "engine/scene/World.h"

#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> calls;

std::vector<std::string> TakeCalls() {
    return std::exchange(calls, {});
}

/// Writes down each of its hooks.
class Recorder : public Component {
    DESCRIBE(Recorder, Component)
public:
    Ref<Recorder> friendOfMine;
    std::vector<Ref<SceneObject>> others;
    Delegate<void(int)> onCount;
    int count = 0;

    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStarted() override { Note("started"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }
    void Count(int more) { count += more; }

private:
    void Note(std::string_view hook) { calls.push_back(GetName() + " " + std::string(hook)); }
};
DESCRIBE_MEMBERS(Recorder, friendOfMine, others, onCount, count, Count)

class Failing : public Component {
    DESCRIBE(Failing, Component)
public:
    void OnFrame() override { throw std::runtime_error("broken"); }
};
DESCRIBE_MEMBERS(Failing)

class WorldTest : public SceneTest {
protected:
    WorldTest() { calls.clear(); }
};

TEST_F(WorldTest, RunsTheHooksOfALifeInTheirOrder) {
    auto& object = SceneObject::Create("a");
    object.Add<Recorder>();
    EXPECT_THAT(TakeCalls(), ElementsAre("a created", "a enabled"));
    RunFrame(0.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("a started", "a frame", "a late"));
    object.SetActive(false);
    RunFrame(0.1f);
    object.SetActive(true);
    RunFrame(0.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("a disabled", "a enabled", "a frame", "a late"));
    Destroy(&object);
    EXPECT_THAT(TakeCalls(), IsEmpty());
    RunFrame(0.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("a frame", "a late", "a disabled", "a destroyed"));
}

TEST_F(WorldTest, CreatesComponentsOfInactiveObjectsWhenTheyAreFirstShown) {
    auto& parent = SceneObject::Create("parent");
    parent.SetActive(false);
    auto& child = SceneObject::Create("child", &parent);
    child.Add<Recorder>();
    EXPECT_THAT(TakeCalls(), IsEmpty());
    parent.SetActive(true);
    EXPECT_THAT(TakeCalls(), ElementsAre("child created", "child enabled"));

    auto& hidden = SceneObject::Create("hidden");
    hidden.SetActive(false);
    child.SetParent(&hidden);
    EXPECT_THAT(TakeCalls(), ElementsAre("child disabled"));
}

TEST_F(WorldTest, ReferencesReadAsNoneAfterTheFrameOfTheDestruction) {
    auto& parent = SceneObject::Create("parent");
    Ref<SceneObject> child = &SceneObject::Create("child", &parent);
    Ref<Recorder> component = &child->Add<Recorder>();
    Destroy(child.Get());
    EXPECT_THAT(parent.GetChildren(), IsEmpty());
    EXPECT_EQ(SceneObject::FindInScene("child"), nullptr);
    EXPECT_EQ(component->GetName(), "child");
    RunFrame(0.1f);
    EXPECT_FALSE(child);
    EXPECT_FALSE(component);
    EXPECT_THROW(component->Count(1), DeadReference);
}

TEST_F(WorldTest, CloningTurnsInnerReferencesAndBoundHandlersToTheCopy) {
    auto& outside = SceneObject::Create("outside");
    auto& original = SceneObject::CreateTemplate("row");
    auto& inner = SceneObject::Create("icon", &original);
    auto& recorder = original.Add<Recorder>();
    recorder.friendOfMine = &inner.Add<Recorder>();
    recorder.others = {&inner, &outside};
    const Field& handlers = *recorder.GetClass().FindField("onCount");
    handlers.type->bind(&recorder.onCount, recorder.friendOfMine.Get(), *recorder.GetClass().FindMethod("Count"), {});
    recorder.onCount.Add([](int) { ADD_FAILURE() << "a handler added by code was copied"; });
    EXPECT_THAT(TakeCalls(), IsEmpty());

    auto& copy = Clone(original);
    auto* copied = copy.Get<Recorder>();
    EXPECT_EQ(copy.GetName(), "row(Clone)");
    EXPECT_THAT(TakeCalls(), ElementsAre("row(Clone) created", "icon created", "row(Clone) enabled", "icon enabled"));
    SceneObject* copiedIcon = copy.FindPath("icon");
    EXPECT_EQ(&copied->friendOfMine->GetSceneObject(), copiedIcon);
    EXPECT_THAT(copied->others, ElementsAre(copiedIcon, &outside));
    copied->onCount(3);
    EXPECT_EQ(copied->friendOfMine->count, 3);
    EXPECT_EQ(recorder.friendOfMine->count, 0);
    delete &original;
}

TEST_F(WorldTest, AFailingStepIsLoggedAndTheFrameGoesOn) {
    SceneObject::Create("bad").Add<Failing>();
    SceneObject::Create("good").Add<Recorder>();
    RunFrame(0.1f);
    EXPECT_THAT(TakeErrors(), ElementsAre("bad (Failing): std::runtime_error: broken"));
    EXPECT_THAT(TakeCalls(), testing::Contains("good frame"));
}

TEST_F(WorldTest, ReparentingKeepsThePlaceInTheWorldOrBelowTheParent) {
    auto& parent = SceneObject::Create("parent");
    parent.SetLocalPosition({10, 0, 0});
    parent.SetLocalAngles({0, 90, 0});
    auto& child = SceneObject::Create("child");
    child.SetLocalPosition({1, 2, 3});
    child.SetParent(&parent);
    EXPECT_TRUE(Approximately(child.GetPosition(), {1, 2, 3}));
    child.SetParent(nullptr, false);
    child.SetLocalPosition({0, 0, 1});
    child.SetParent(&parent, false);
    EXPECT_TRUE(Approximately(child.GetPosition(), {11, 0, 0}));
    parent.SetParent(&child);
    EXPECT_EQ(parent.GetParent(), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre("parent (SceneObject) can't be moved below itself"));
}

}  // namespace
}  // namespace engine
