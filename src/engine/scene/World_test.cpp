/*
 * Checks the life of scene objects and components from creation to the last reference, mostly by
 * the order of their hooks. Recorder writes hooks into a common list under its object's name,
 * Meddler keeps one line per component and can change the scene from inside a hook, and Failing
 * throws in its step. Tests build a small scene, run frames of a fixed length and compare what was
 * written down. TakeCalls is read after each stage, so an expectation covers just what happened
 * since the last one.
 */
#include "engine/scene/World.h"

#include "engine/base/Describe.h"
#include "engine/testing/Calls.h"
#include "engine/testing/SceneTest.h"

#include <functional>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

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
    // The name is read at each hook, so a clone shows up as "row(Clone) created".
    void Note(std::string_view hook) { Calls().push_back(GetName() + " " + std::string(hook)); }
};
// Cloning copies the fields named here, and a handler can be bound to Count because it is
// described, too.
DESCRIBE_MEMBERS(Recorder, friendOfMine, others, onCount, count, Count)

/// Writes its hooks into a line of its own, a letter each: (c)reated, (e)nabled, (s)tarted, (f)rame, (l)ate,
/// (d)isabled, e(x)it. One of them may do something to the scene, once.
class Meddler : public Component {
    DESCRIBE(Meddler, Component)
public:
    // Shared with the components, so that the lines can still be checked when the components have
    // been freed.
    static inline std::vector<std::shared_ptr<std::string>> lives;
    char meddlesAt = 0;
    std::function<void(Meddler&)> deed;

    void OnCreated() override { Note('c'); }
    void OnEnabled() override { Note('e'); }
    void OnStarted() override { Note('s'); }
    void OnFrame() override { Note('f'); }
    void OnLateFrame() override { Note('l'); }
    void OnDisabled() override { Note('d'); }
    void OnDestroyed() override { Note('x'); }

private:
    void Note(char hook) {
        // Made at the first hook: a component that never gets one leaves no line, and so can't
        // fail the check for a leading c.
        if (!life) lives.push_back(life = std::make_shared<std::string>());
        *life += hook;
        // The deed is swapped for an empty one before it runs. So it happens once even for a hook
        // that comes back, like f in each frame, and it is held outside the component, which it
        // may destroy. The letter is already written, so hooks set off by the deed follow it.
        if (hook == meddlesAt) std::exchange(deed, [](Meddler&) {})(*this);
    }
    std::shared_ptr<std::string> life;
};
// Nothing is described, so a clone has no deed and a line of its own. Otherwise a deed that clones
// at c would set off the next clone without end.
DESCRIBE_MEMBERS(Meddler)

class Failing : public Component {
    DESCRIBE(Failing, Component)
public:
    void OnFrame() override { throw std::runtime_error("broken"); }
};
DESCRIBE_MEMBERS(Failing)

class WorldTest : public SceneTest {};

TEST_F(WorldTest, RunsTheHooksOfALifeInTheirOrder) {
    auto& object = SceneObject::Create("a");
    object.Add<Recorder>();
    // Both hooks run inside Add, as the object is already shown; OnStarted waits for the frame.
    EXPECT_THAT(TakeCalls(), ElementsAre("a created", "a enabled"));
    RunFrame(0.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("a started", "a frame", "a late"));
    object.SetActive(false);
    RunFrame(0.1f);
    object.SetActive(true);
    RunFrame(0.1f);
    // The frame while hidden adds nothing, and the second showing brings neither created nor
    // started again.
    EXPECT_THAT(TakeCalls(), ElementsAre("a disabled", "a enabled", "a frame", "a late"));
    Destroy(&object);
    EXPECT_THAT(TakeCalls(), IsEmpty());
    RunFrame(0.1f);
    // Destroy alone runs no hook. The component still gets the steps of this frame, and its last
    // hooks come at the frame's end.
    EXPECT_THAT(TakeCalls(), ElementsAre("a frame", "a late", "a disabled", "a destroyed"));
}

TEST_F(WorldTest, CreatesComponentsOfInactiveObjectsWhenTheyAreFirstShown) {
    auto& parent = SceneObject::Create("parent");
    parent.SetActive(false);
    auto& child = SceneObject::Create("child", &parent);
    child.Add<Recorder>();
    // The child's own switch is on, but its parent's is off, so not even OnCreated has run.
    EXPECT_THAT(TakeCalls(), IsEmpty());
    parent.SetActive(true);
    EXPECT_THAT(TakeCalls(), ElementsAre("child created", "child enabled"));

    auto& hidden = SceneObject::Create("hidden");
    hidden.SetActive(false);
    child.SetParent(&hidden);
    // Moving below a hidden object counts like hiding: the hook runs during SetParent, without a
    // frame.
    EXPECT_THAT(TakeCalls(), ElementsAre("child disabled"));
}

TEST_F(WorldTest, ReferencesBecomeNullAfterTheFrameOfTheDestruction) {
    auto& parent = SceneObject::Create("parent");
    Ref<SceneObject> child = &SceneObject::Create("child", &parent);
    Ref<Recorder> component = &child->Add<Recorder>();
    Destroy(child.Get());
    // The object leaves its parent and the searches at once, yet the component can be used through
    // its reference until the frame ends.
    EXPECT_THAT(parent.GetChildren(), IsEmpty());
    EXPECT_EQ(SceneObject::FindInScene("child"), nullptr);
    EXPECT_EQ(component->GetName(), "child");
    RunFrame(0.1f);
    EXPECT_FALSE(child);
    EXPECT_FALSE(component);
    // Using a dead reference throws instead of touching freed memory.
    EXPECT_THROW(component->Count(1), DeadReference);
}

TEST_F(WorldTest, CloningTurnsInnerReferencesAndBoundHandlersToTheCopy) {
    auto& outside = SceneObject::Create("outside");
    auto& original = SceneObject::CreateTemplate("row");
    auto& inner = SceneObject::Create("icon", &original);
    auto& recorder = original.Add<Recorder>();
    recorder.friendOfMine = &inner.Add<Recorder>();
    // One reference points into the tree and must turn to the copy; the other points out of it and
    // must stay.
    recorder.others = {&inner, &outside};
    const Field& handlers = *recorder.GetClass().FindField("onCount");
    // Binds the handler through the field's description, as data would, so that it calls Count on
    // the icon's recorder. The one added below by code must not reach the copy.
    handlers.type->bind(&recorder.onCount, recorder.friendOfMine.Get(), *recorder.GetClass().FindMethod("Count"), {});
    recorder.onCount.Add([](int) { ADD_FAILURE() << "a handler added by code was copied"; });
    EXPECT_THAT(TakeCalls(), IsEmpty());

    auto& copy = Clone(original);
    auto* copied = copy.Get<Recorder>();
    EXPECT_EQ(copy.GetName(), "row(Clone)");
    // Created runs for the whole copy before the first enabled. The template itself has run no
    // hooks.
    EXPECT_THAT(TakeCalls(), ElementsAre("row(Clone) created", "icon created", "row(Clone) enabled", "icon enabled"));
    SceneObject* copiedIcon = copy.FindPath("icon");
    EXPECT_EQ(&copied->friendOfMine->GetSceneObject(), copiedIcon);
    EXPECT_THAT(copied->others, ElementsAre(copiedIcon, &outside));
    copied->onCount(3);
    // The copied handler reaches the copied icon, whose count goes from 0 to 3, while the
    // original's stays 0.
    EXPECT_EQ(copied->friendOfMine->count, 3);
    EXPECT_EQ(recorder.friendOfMine->count, 0);
    // A template is outside the scene, so the test has to free it itself.
    delete &original;
}

class Memory : public Component {
    DESCRIBE(Memory, Component)
public:
    Value tree;
    Table notes;
    Ref<Tracked> subject;
};
DESCRIBE_MEMBERS(Memory, tree, notes, subject)

TEST_F(WorldTest, ClonesHaveTreesOfTheirOwnInTheSameShape) {
    Tracked subject;
    auto& original = SceneObject::Create("original").Add<Memory>();
    Table row{{"owner", &original}};
    // The table now contains itself. A copy that forgot which tables it had already met would
    // never come to an end.
    row.Set("self", row);
    // The same table twice, not two equal ones; the copy has to keep this.
    original.tree = List{row, row};
    original.notes.Set("count", 1);
    original.subject = &subject;

    auto& copy = *Clone(original.GetSceneObject()).Get<Memory>();
    const List& rows = *copy.tree.As<List>();
    Table copiedRow = *rows[0].As<Table>();
    EXPECT_FALSE(copiedRow.IsSame(row));
    // Both rows and the inner "self" are one new table, so the copy has the shape of the original.
    EXPECT_TRUE(copiedRow.IsSame(*rows[1].As<Table>()) && copiedRow.IsSame(*copiedRow["self"].As<Table>()));
    EXPECT_EQ(copiedRow["owner"], &copy);
    copy.notes.Set("count", 2);
    EXPECT_EQ(original.notes["count"], 1);
    // The subject isn't part of the cloned tree, so both components refer to the same one.
    EXPECT_EQ(copy.subject, &subject);
    // Breaks the circles: each table holds itself through "self" and would otherwise stay alive.
    row.Clear();
    copiedRow.Clear();
}

// Tries each of 16 deeds at each of 7 hooks, which makes 112 small scenes. It doesn't expect an
// exact sequence for each, just that every component's line has a valid form.
TEST_F(WorldTest, HooksKeepTheirOrderWhateverTheyDoToTheScene) {
    const struct {
        std::string name;
        std::function<void(Meddler&)> deed;
    } deeds[] = {
        {"ends itself", [](Meddler& self) { DestroyNow(&self); }},
        {"ends its object", [](Meddler& self) { DestroyNow(&self.GetSceneObject()); }},
        {"ends its parent", [](Meddler& self) { DestroyNow(self.GetSceneObject().GetParent()); }},
        {"ends its child", [](Meddler& self) { DestroyNow(self.GetSceneObject().FindPath("child")); }},
        {"ends the next component", [](Meddler& self) { DestroyNow(self.GetSceneObject().GetAll<Meddler>().back()); }},
        {"ends its neighbour", [](Meddler&) { DestroyNow(SceneObject::FindInScene("neighbour")); }},
        {"ends everything", [](Meddler&) { World::Get().Clear(); }},
        {"destroys its parent", [](Meddler& self) { Destroy(self.GetSceneObject().GetParent()); }},
        {"disables itself", [](Meddler& self) { self.SetEnabled(false); }},
        {"hides its object", [](Meddler& self) { self.GetSceneObject().SetActive(false); }},
        {"hides and shows its parent",
         [](Meddler& self) {
             self.GetSceneObject().GetParent()->SetActive(false);
             self.GetSceneObject().GetParent()->SetActive(true);
         }},
        {"leaves its parent", [](Meddler& self) { self.GetSceneObject().SetParent(nullptr); }},
        {"takes its neighbour in",
         [](Meddler& self) {
             if (auto* neighbour = SceneObject::FindInScene("neighbour")) neighbour->SetParent(&self.GetSceneObject());
         }},
        {"adds a component", [](Meddler& self) { self.GetSceneObject().Add<Meddler>(); }},
        {"adds a child", [](Meddler& self) { SceneObject::Create("new", &self.GetSceneObject()).Add<Meddler>(); }},
        {"clones its parent", [](Meddler& self) { Clone(*self.GetSceneObject().GetParent()); }},
    };
    for (auto& [name, deed] : deeds) {
        for (const char hook : std::string_view("cesfldx")) {
            auto& parent = SceneObject::Create("parent");
            // Hidden while it is built, so that no hook runs before the whole scene stands.
            // Showing it then reaches all five components in one go.
            parent.SetActive(false);
            parent.Add<Meddler>();
            auto& object = SceneObject::Create("object", &parent);
            auto& meddler = object.Add<Meddler>();
            meddler.meddlesAt = hook;
            meddler.deed = deed;
            // With this one, the meddler has components both before and after it in the walk: the
            // parent's earlier, then its twin, the child's and the neighbour's.
            object.Add<Meddler>();
            SceneObject::Create("child", &object).Add<Meddler>();
            SceneObject::Create("neighbour", &parent).Add<Meddler>();

            parent.SetActive(true);
            // Covers s, f and l; the hooks d and x come with Clear at the latest.
            RunFrames(2);
            // Twice, since its last hooks may have left something new.
            for (int i = 0; i < 2; ++i) {
                World::Get().Clear();
                RunFrame(0.1f);
            }
            EXPECT_THAT(World::Get().GetRoots(), IsEmpty());
            // Empties the list as well, so the next scene starts without old lines.
            for (auto& life : std::exchange(Meddler::lives, {})) {
                // Created comes first and exit last, and each e has its d. An undisturbed life of
                // two frames reads "cesflfldx", one that ends itself in OnCreated "cx", and one
                // that hides its object in OnEnabled "cedx". The s may be missing, as after a
                // second showing.
                EXPECT_THAT(*life, testing::MatchesRegex("c(es?[fl]*d)*x")) << name << " at " << hook;
            }
        }
    }
}

TEST_F(WorldTest, DestroyedThingsStayUsableUntilTheirLastHooks) {
    auto& parent = SceneObject::Create("parent");
    auto& child = SceneObject::Create("child", &parent);
    Ref<Recorder> component = &child.Add<Recorder>();
    Destroy(&parent);
    // Out of the tree in time: it lives on.
    child.SetParent(nullptr);
    RunFrame(0.1f);
    // Just the parent was doomed, and the child no longer hung below it when the last hooks ran.
    EXPECT_TRUE(component);

    // Game time reaches 0.1 after the first frame, which is too early, and 0.2 after the second,
    // which is past 0.15.
    Destroy(&child, 0.15f);
    RunFrame(0.1f);
    EXPECT_TRUE(component);
    RunFrame(0.1f);
    EXPECT_FALSE(component);
}

TEST_F(WorldTest, ALoopOverChildrenMayChangeThem) {
    auto& parent = SceneObject::Create("parent");
    for (int i = 0; i < 5; ++i) SceneObject::Create("child", &parent);
    int count = 0;
    // The loop sees the children as they were at its start: it takes five turns although each adds
    // one child and removes another. Five old ones plus five new less five destroyed leaves five.
    for (SceneObject* child : parent.GetChildren()) {
        SceneObject::Create("new", &parent);
        Destroy(child);
        ++count;
    }
    EXPECT_EQ(count, 5);
    EXPECT_EQ(parent.GetChildren().size(), 5u);
    EXPECT_EQ(parent.FindPath("child"), nullptr);
    for (SceneObject* root : World::Get().GetRoots()) DestroyNow(root);
    EXPECT_THAT(World::Get().GetRoots(), IsEmpty());
}

TEST_F(WorldTest, AFailingStepIsLoggedAndTheFrameGoesOn) {
    // Created first, so its step comes before that of "good" and shows that the steps behind a
    // failing one still run.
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
    // By default the place in the world is kept, so the local position has changed to make up for
    // the parent's offset and turn.
    EXPECT_TRUE(Approximately(child.GetPosition(), {1, 2, 3}));
    child.SetParent(nullptr, false);
    child.SetLocalPosition({0, 0, 1});
    child.SetParent(&parent, false);
    // Now the local (0, 0, 1) is kept. The parent's 90 degrees about y turn it to (1, 0, 0), and
    // its offset of 10 makes that (11, 0, 0).
    EXPECT_TRUE(Approximately(child.GetPosition(), {11, 0, 0}));

    // Windows pop up from nothing; what enters them meanwhile must not get lost.
    auto& window = SceneObject::Create("window");
    window.SetLocalScale(Vec3(0));
    // A scale of 0 has no inverse, so the child's place can't be converted. It lands at the
    // window's origin with a usable scale, which shows once the window has grown to 1.
    child.SetParent(&window);
    window.SetLocalScale(Vec3(1));
    EXPECT_TRUE(Approximately(child.GetPosition(), {0, 0, 0}));
    EXPECT_TRUE(Approximately(child.GetScale(), {1, 1, 1}));
    child.SetParent(&parent);

    // The child is below the parent again, so this would close a circle. The move is refused with
    // an error, and the parent stays at the top.
    parent.SetParent(&child);
    EXPECT_EQ(parent.GetParent(), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre("parent (SceneObject) can't be moved below itself"));
}

}  // namespace
}  // namespace engine
