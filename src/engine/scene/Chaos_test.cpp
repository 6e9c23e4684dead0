/*
 * Batters the scene with random changes and checks that components still get their hooks in order
 * and that no unexpected errors are logged. Vandal::Act changes something picked at random; the
 * hooks, event handlers and tasks that this sets off go through MaybeAct, which may call Act again
 * in their midst. The letters of a component's hooks collect in a shared string that outlives it.
 * The tests seed the global generator before they act.
 */
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

int Roll(int sides) {
    return GetRandom().Range(0, sides);
}

/// Does anything to the scene at any time: in its hooks, in its tasks and while those are freed.
class Vandal : public Component {
    DESCRIBE(Vandal, Component)
public:
    /// The hooks of each, a letter for each, see HooksKeepTheirOrder.
    static inline std::vector<std::shared_ptr<std::string>> lives;

    Delegate<void(int)> event;

    void OnCreated() override { Note('c'); }
    void OnEnabled() override { Note('e'); }
    void OnStarted() override { Note('s'); }
    void OnFixedStep() override { Note('t'); }
    void OnFrame() override { Note('f'); }
    void OnLateFrame() override { Note('l'); }
    void OnDisabled() override { Note('d'); }
    void OnDestroyed() override { Note('x'); }

    /// One change somewhere in the scene.
    static void Act();

private:
    static void MaybeAct();
    void Hear(int) { MaybeAct(); }
    Task Work();
    void Note(char hook) {
        if (!life) lives.push_back(life = std::make_shared<std::string>());
        *life += hook;
        // Comes after the letter is written, because the act may run further hooks of this
        // component or destroy it.
        MaybeAct();
    }

    std::shared_ptr<std::string> life;
    TaskHandle task;
};
DESCRIBE_MEMBERS(Vandal, event, Hear)

size_t CountObjects(std::span<SceneObject* const> objects) {
    size_t count = objects.size();
    for (const SceneObject* object : objects) count += CountObjects(object->GetChildren());
    return count;
}

// Starts at a random root and goes a level deeper with a chance of two in three, at the latest
// until it meets a leaf. Null only when the scene has no roots.
SceneObject* AnyObject() {
    SceneObject* object = nullptr;
    auto objects = World::Get().GetRoots();
    while (!objects.empty() && (!object || Roll(3) > 0)) {
        object = objects[Roll(static_cast<int>(objects.size()))];
        objects = object->GetChildren();
    }
    return object;
}

void Vandal::Act() {
    SceneObject* object = AnyObject();
    // Slows growth but is no strict cap: cloning a tree of 10 objects when there are 59 gives 69.
    const bool mayGrow = CountObjects(World::Get().GetRoots()) < 60;
    if (!object || (mayGrow && Roll(4) == 0)) {
        SceneObject::Create("vandal", Roll(2) ? object : nullptr).Add<Vandal>();
        return;
    }
    switch (Roll(7)) {
        case 0: return Roll(2) ? DestroyNow(object) : Destroy(object);
        case 1: return Destroy(object, 0.03f);
        case 2: return object->SetActive(!object->IsActive());
        case 3: return object->SetParent(Roll(3) ? AnyObject() : nullptr, Roll(2));
        case 4:
            if (mayGrow) Clone(*object, Roll(2) ? AnyObject() : nullptr);
            return;
        default: break;
    }
    auto* vandal = object->Get<Vandal>();
    if (!vandal) return;
    switch (Roll(8)) {
        case 0: return Roll(2) ? DestroyNow(vandal) : Destroy(vandal);
        case 1: return vandal->SetEnabled(!vandal->IsEnabled());
        case 2: return vandal->event.Add(vandal, &Vandal::Hear);
        case 3: return vandal->event(1);
        case 4: return vandal->StopTasks();
        case 5: return vandal->task.Stop();
        case 6:
            if (vandal->IsActiveAndEnabled()) vandal->task = vandal->StartTask(vandal->Work());
            return;
        case 7: vandal->task = engine::StartTask(vandal->Work()); return;
    }
}

// Acts one time in four and nests at most four deep, so that acts that set off more acts come to
// an end.
void Vandal::MaybeAct() {
    static int depth = 0;
    if (depth == 4 || Roll(4) > 0) return;
    ++depth;
    Guarded("vandal", Act);
    --depth;
}

Task Vandal::Work() {
    struct Last {
        Vandal& host;
        // Runs when the task is stopped or leaves by the exception below, so an act can fall into
        // the middle of its end.
        ~Last() {
            MaybeAct();
            host.task = {};
        }
    } last{*this};
    struct Question {
        std::string text = "a text that is too long to be kept in place";
        bool KeepWaiting() {
            MaybeAct();
            // The text of a live question isn't empty, so the roll decides. Reading it after the
            // act needs the question to have outlived that act.
            return text.empty() || Roll(3) > 0;
        }
    };
    for (;;) {
        MaybeAct();
        switch (Roll(8)) {
            case 0: co_await NextFrame(); break;
            case 1: co_await EndOfFrame(); break;
            case 2: co_await NextFixedStep(); break;
            case 3: co_await Seconds(0.05f); break;
            case 4: co_await Work(); break;
            case 5: co_await task; break;
            case 6: co_await Question(); break;
            case 7: throw std::runtime_error("enough");
        }
    }
}

class ChaosTest : public SceneTest {
protected:
    /// The acts of a Vandal may fail, but nothing else.
    void ExpectOnlyItsErrors() {
        for (const std::string& error : TakeErrors()) {
            EXPECT_THAT(error, testing::ContainsRegex("enough|waits for its own end|moved below itself"));
        }
    }
};

TEST_F(ChaosTest, HooksKeepTheirOrder) {
    for (int seed = 0; seed < 10; ++seed) {
        GetRandom() = Random(seed);
        for (int i = 0; i < 100; ++i) {
            for (int act = 0; act < 3; ++act) Vandal::Act();
            RunFrame(0.03f);
        }
        // Hooks and tasks that run during the clearing may create new objects, so one pass may not
        // be enough.
        while (!World::Get().GetRoots().empty()) {
            World::Get().Clear();
            RunFrame(0.03f);
        }
        for (auto& life : std::exchange(Vandal::lives, {})) {
            // "cesffdedx" passes: created, enabled, started, two frames, disabled, enabled and
            // disabled again, destroyed. "cesfx" fails, as the disabled hook is missing.
            EXPECT_THAT(*life, testing::MatchesRegex("c(es?[tfl]*d)*x")) << "seed " << seed;
        }
        ExpectOnlyItsErrors();
    }
}

// Whatever is going on, nothing is left behind, and nothing that goes uses what is gone.
TEST_F(ChaosTest, CanBeResetAtAnyTime) {
    for (int seed = 0; seed < 50; ++seed) {
        LogListeners().Add([](LogLevel, std::string_view) {});
        GetRandom() = Random(seed);
        for (int i = 0; i < 30; ++i) {
            Vandal::Act();
            // Frames run at steps 0, 4 and so on up to 28, so the reset comes after an act that no
            // frame has followed.
            if (i % 4 == 0) RunFrame(0.03f);
        }
        ResetGlobals();
        Vandal::lives.clear();
    }
    ExpectOnlyItsErrors();
}

}  // namespace
}  // namespace engine
