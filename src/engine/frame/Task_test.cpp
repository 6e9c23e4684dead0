/*
 * Checks in which frame a task takes its steps, what ends it, and what becomes of its variables,
 * its waiters and its errors. The tests start small routines, drive the frames by hand with
 * RunFrame or RunFrames, and compare what the routines noted and what was logged with what they
 * expect. Helpers whose destructors write a note show when a routine's variables are freed. Much
 * depends on the first step running inside StartTask: whatever a routine does before its first
 * wait has happened before any frame runs.
 */
#include "engine/frame/Task.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Thread.h"
#include "engine/testing/SceneTest.h"

#include <functional>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Host : public Component {
    DESCRIBE(Host, Component)
};
DESCRIBE_MEMBERS(Host)

class Door : public Component {
    DESCRIBE(Door, Component)
public:
    // Never returns by itself, so the note "closed" can only come from the routine being destroyed
    // while it waits.
    Task Open() {
        const Last last{*this};
        for (;;) co_await NextFrame();
    }
    Task Jam() {
        co_await NextFrame();
        throw std::runtime_error("jammed");
    }
    // Must be set before a routine of Open is freed, since ~Last writes through it.
    std::vector<std::string>* notes = nullptr;

private:
    struct Last {
        // Reaches the notes through the door, so the door's memory has to outlast the routine's
        // variables.
        Door& door;
        ~Last() { door.notes->push_back("closed"); }
    };
};
DESCRIBE_MEMBERS(Door)

class TaskTest : public SceneTest {
protected:
    /// Notes when the task that holds it ends.
    struct Probe {
        std::vector<std::string>& notes;
        ~Probe() { notes.push_back("freed"); }
    };

    // Hands over the notes and leaves none, so that a later check in the same test sees only what
    // came after.
    std::vector<std::string> TakeNotes() { return std::exchange(notes, {}); }

    std::vector<std::string> notes;
};

// The co_return is what makes this a coroutine; it ends in its first step.
Task Return() {
    co_return;
}
// With a count of 0 it doesn't wait at all, and its caller goes on in the same step.
Task WaitFrames(int count) {
    for (int i = 0; i < count; ++i) co_await NextFrame();
}
// With 0 frames it throws in its first step, which is still inside StartTask when it is started
// directly.
Task Fail(int frames) {
    co_await WaitFrames(frames);
    throw std::runtime_error("broken");
}

struct Countdown {
    int questions;
    // Each question counts down, also the one asked before the first wait. From 2 the answers are
    // true at the co_await, true in frame 1 and false in frame 2, so it costs two frames; from 0
    // the first answer is false and costs none.
    bool KeepWaiting() { return questions-- > 0; }
};

// Counts the frames until each task has ended. With frames of 0.1 seconds, a wait of 0.25 is over
// in the third, at 0.3. Waiting for a started task costs a frame even if that has ended, and a
// task of two frames costs three, as its waiter goes on in the frame after its end.
TEST_F(TaskTest, EachWaitCostsItsFrames) {
    const struct {
        std::string wait;
        int frames;
        // Called directly below instead of being handed to StartTask. That works because the
        // lambdas capture nothing, and the table that holds them outlives the tasks.
        std::function<Task()> run;
    } cases[] = {
        {"the next frame", 1, []() -> Task { co_await NextFrame(); }},
        {"no time", 1, []() -> Task { co_await Seconds(0); }},
        {"some time", 3, []() -> Task { co_await Seconds(0.25f); }},
        {"a thing that is done", 0, []() -> Task { co_await Countdown{0}; }},
        {"a thing that is done soon", 2, []() -> Task { co_await Countdown{2}; }},
        {"a part that doesn't wait", 0, []() -> Task { co_await Return(); }},
        {"a part that waits", 2, []() -> Task { co_await WaitFrames(2); }},
        {"no task", 1, []() -> Task { co_await TaskHandle(); }},
        {"a task that ended in its first step", 1, []() -> Task { co_await StartTask(Return()); }},
        {"a task that failed in its first step", 1, []() -> Task { co_await StartTask(Fail(0)); }},
        {"a task of two frames", 3, []() -> Task { co_await StartTask(WaitFrames(2)); }},
    };
    for (auto& [wait, frames, run] : cases) {
        const TaskHandle task = StartTask(run());
        int needed = 0;
        // The limit of 10 makes a task that never ends fail the check instead of hanging the test.
        for (; task.IsRunning() && needed < 10; ++needed) RunFrame(0.1f);
        EXPECT_EQ(needed, frames) << wait;
    }
    // Only the task that was started fails; its waiter ends normally, so there is one error and
    // not two.
    EXPECT_THAT(TakeErrors(), ElementsAre("a task: std::runtime_error: broken"));
}

TEST_F(TaskTest, GoesOnAtMostOnceAFrameAndOnlyInLaterOnes) {
    StartTask([this]() -> Task {
        // The note is in the loop's last part, so it is written after the wait and the nested
        // start, still in the same frame. A task resumed twice in a frame would note a number
        // twice.
        for (;; notes.push_back(std::to_string(GetClock().frame))) {
            co_await NextFrame();
            // Started while the tasks of this frame run.
            StartTask(WaitFrames(1));
        }
    });
    EXPECT_THAT(notes, IsEmpty());
    RunFrames(3);
    EXPECT_THAT(notes, ElementsAre("1", "2", "3"));
}

TEST_F(TaskTest, GivesTheResultsOfACallback) {
    Answer<> done;
    Answer<std::string> name;
    Answer<std::string, int> errorAndCount;
    Answer<std::string> lastOne;
    lastOne.Callback()("a text that is too long to be kept in place");
    // The captured answers are copies that share their state with those outside, so callbacks made
    // later still reach the task. It must be mutable because the last answer is moved out of its
    // capture.
    StartTask([=, this]() mutable -> Task {
        co_await done;
        notes.push_back(co_await name);
        // The reference leads into the shared state, which the captured answer keeps alive. For an
        // answer that only the wait holds, the result is returned by value instead.
        auto& [error, count] = co_await errorAndCount;
        notes.push_back(error + std::to_string(count));
        // The waiting task is the last who holds this one.
        const auto& passing = co_await std::exchange(lastOne, {});
        notes.push_back(passing);
    });
    done.Callback()();
    name.Callback()("first");
    name.Callback()("second");
    errorAndCount.Callback()("none", 5);
    // One frame is enough for all four: the first wait ends in it, and the others find their
    // results given and cost nothing.
    RunFrame(0.1f);
    EXPECT_THAT(notes, ElementsAre("first", "none5", "a text that is too long to be kept in place"));
}

TEST_F(TaskTest, AStoppedOneEndsAtOnceAndItsWaiterGoesOn) {
    const TaskHandle inner = StartTask([this]() -> Task {
        Probe probe{notes};
        co_await WaitFrames(100);
    });
    const TaskHandle stoppedWaiter = StartTask([=]() -> Task { co_await inner; });
    StartTask([=, this]() -> Task {
        co_await inner;
        notes.push_back("waiter");
    });
    // Stopping a waiter must leave alone what it waits for.
    stoppedWaiter.Stop();
    RunFrames(2);
    EXPECT_TRUE(inner.IsRunning());

    // The second call finds the task ended, and the empty handle has none; neither may add a note
    // or fail.
    inner.Stop();
    inner.Stop();
    TaskHandle().Stop();
    EXPECT_FALSE(inner.IsRunning());
    EXPECT_THAT(TakeNotes(), ElementsAre("freed"));
    RunFrame(0.1f);
    EXPECT_THAT(TakeNotes(), ElementsAre("waiter"));
}

// However a task loses the ground under itself, it runs on to its next wait and ends there.
TEST_F(TaskTest, MayEndItselfInAnyStep) {
    const struct {
        std::string way;
        void (*end)(Host& host, const TaskHandle& self);
        int firstStep = 0;
    } cases[] = {
        {"its handle", [](Host&, const TaskHandle& self) { self.Stop(); }, 1},  // in the first step nobody has it yet
        {"all of its host", [](Host& host, const TaskHandle&) { host.StopTasks(); }},
        {"deactivating its object", [](Host& host, const TaskHandle&) { host.GetSceneObject().SetActive(false); }},
        {"destroying its object", [](Host& host, const TaskHandle&) { DestroyNow(&host.GetSceneObject()); }},
        {"destroying its host", [](Host& host, const TaskHandle&) { DestroyNow(&host); }},
    };
    for (auto& [way, end, firstStep] : cases) {
        for (int step = firstStep; step < 2; ++step) {
            // Step 0 ends the task while StartTask is still running, step 1 inside a frame. Either
            // way the name is read after the end, so the host's memory must last until the next
            // wait.
            Host& host = SceneObject::Create("host").Add<Host>();
            auto self = std::make_shared<TaskHandle>();
            *self = host.StartTask([&host, step, self, end, this]() -> Task {
                Probe probe{notes};
                co_await WaitFrames(step);
                end(host, *self);
                notes.push_back(host.GetName());
                co_await NextFrame();
                notes.push_back("went on");
            });
            RunFrames(2);
            EXPECT_THAT(TakeNotes(), ElementsAre("host", "freed")) << way << " in step " << step;
            EXPECT_FALSE(self->IsRunning()) << way;
        }
    }
}

TEST_F(TaskTest, MayBeStoppedByWhatItWaitsFor) {
    struct Trap {
        Host& host;
        std::string answer = "a text that is too long to be kept in place";
        bool KeepWaiting() {
            // True for the question in the first step, so that the task really waits. In frame 1
            // the host is destroyed in the middle of the question, yet the trap, which lives in
            // the routine's frame, must still be there to read its own text. The answer is then
            // false, meaning done, but the task must not go on.
            if (GetClock().frame == 0) return true;
            DestroyNow(&host);
            return answer.empty();
        }
    };
    Host& host = SceneObject::Create("host").Add<Host>();
    host.StartTask([&host, this]() -> Task {
        const Probe probe{notes};
        co_await Trap{host};
        notes.push_back("went on");
    });
    RunFrame(0.1f);
    EXPECT_THAT(notes, ElementsAre("freed"));
}

TEST_F(TaskTest, MayUseItsHostToItsEnd) {
    struct Farewell {
        Host& host;
        std::vector<std::string>& notes;
        // Reads the host while the task's variables are freed, so the task has to end before the
        // host's memory does.
        ~Farewell() { notes.push_back("left " + host.GetName()); }
    };
    for (const bool withObject : {false, true}) {
        Host& host = SceneObject::Create("host").Add<Host>();
        // Started without the component's own StartTask, it doesn't end with the activity.
        StartTask(
            [&host, this]() -> Task {
                const Farewell farewell{host, notes};
                co_await Answer<>();
            },
            &host);
        // The cast gives both branches one type.
        Destroy(withObject ? static_cast<Object*>(&host.GetSceneObject()) : &host);
        RunFrame(0.1f);
        EXPECT_THAT(TakeNotes(), ElementsAre("left host"));
    }
}

TEST_F(TaskTest, BelongsToTheActivityOfItsObject) {
    Host& host = SceneObject::Create("host").Add<Host>();
    TaskHandle task = host.StartTask(WaitFrames(100));
    // Disabling the component doesn't end its tasks; deactivating its object does, and a start
    // while inactive gives a task that isn't running.
    host.SetEnabled(false);
    EXPECT_TRUE(task.IsRunning());
    host.GetSceneObject().SetActive(false);
    EXPECT_FALSE(task.IsRunning());
    EXPECT_FALSE(host.StartTask(WaitFrames(1)).IsRunning());

    host.GetSceneObject().SetActive(true);
    // The answer that it waits for never comes.
    task = host.StartTask([]() -> Task { co_await Answer<int>(); });
    const TaskHandle shared = StartTask(WaitFrames(100));
    Destroy(&host);
    RunFrame(0.1f);
    EXPECT_FALSE(task.IsRunning());
    EXPECT_TRUE(shared.IsRunning());

    // A method may still run after the end of its object: what it starts or stops must not count as nobody's.
    Host& ended = SceneObject::Create("ended").Add<Host>();
    DestroyNow(&ended);
    EXPECT_FALSE(StartTask(WaitFrames(1), &ended).IsRunning());
    // Must not be taken for StopTasksOf(nullptr), which would stop the shared task.
    StopTasksOf(&ended);
    EXPECT_TRUE(shared.IsRunning());
}

TEST_F(TaskTest, AMethodEndsWithItsObjectWhoeverHasStartedIt) {
    auto& door = SceneObject::Create("door").Add<Door>();
    door.notes = &notes;
    StartTask(door.Jam());
    const TaskHandle opening = StartTask(door.Open());
    // The lambda is called at once, so it captures nothing and gets the door as a Ref parameter,
    // which the routine keeps. This task isn't a method of the door and survives it.
    StartTask([](Ref<Door> door, std::vector<std::string>& notes) -> Task {
        co_await door->Open();
        notes.push_back("went on");
    }(&door, notes));
    RunFrames(2);
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::StartsWith("a task of " + door.GetLogName())));
    Destroy(&door.GetSceneObject());
    RunFrame(0.1f);
    EXPECT_FALSE(opening.IsRunning());
    // One note from each Open, the started one and the nested one; the waiter follows a frame
    // later.
    EXPECT_THAT(TakeNotes(), ElementsAre("closed", "closed"));
    RunFrame(0.1f);
    EXPECT_THAT(TakeNotes(), ElementsAre("went on"));
}

TEST_F(TaskTest, AnErrorEndsThatTaskAloneUnlessACallerCatchesIt) {
    struct Broken {
        // The first question, at the co_await, gives true; the second, in the next frame, throws
        // into the waiting routine.
        bool KeepWaiting() { return questions++ == 0 ? true : throw std::runtime_error("no answer"); }
        int questions = 0;
    };
    Host& host = SceneObject::Create("host").Add<Host>();
    host.StartTask(Fail(1));
    host.StartTask([this]() -> Task {
        try {
            co_await Fail(1);
        } catch (const std::runtime_error& error) {
            notes.push_back(error.what());
        }
        co_await Broken();
        notes.push_back("went on");
    });
    RunFrames(3);
    EXPECT_THAT(notes, ElementsAre("broken"));
    EXPECT_THAT(TakeErrors(), ElementsAre("a task of host (Host): std::runtime_error: broken",
                                          "a task of host (Host): std::runtime_error: no answer"));
}

TEST_F(TaskTest, WaitsForObjectsUntilTheyAreDestroyed) {
    class Download : public Tracked {
    public:
        bool KeepWaiting() const { return true; }
    };
    auto download = std::make_unique<Download>();
    const TaskHandle byReference = StartTask([&]() -> Task { co_await *download; });
    const TaskHandle byPointer = StartTask([&]() -> Task { co_await download.get(); });
    RunFrame(0.1f);
    EXPECT_TRUE(byReference.IsRunning() && byPointer.IsRunning());
    // Both waits hold a Ref, which now counts as gone, although KeepWaiting() would give true
    // forever.
    download = nullptr;
    RunFrame(0.1f);
    EXPECT_FALSE(byReference.IsRunning() || byPointer.IsRunning());
}

TEST_F(TaskTest, CannotResetRunAFrameOrAwaitItself) {
    StartTask([]() -> Task {
        ResetGlobals();
        co_return;
    });
    StartTask([]() -> Task {
        RunFrame(0.1f);
        co_return;
    });
    auto self = std::make_shared<TaskHandle>();
    *self = StartTask([self]() -> Task {
        // Without this wait the handle would still be empty, as it is assigned only when StartTask
        // returns.
        co_await NextFrame();
        co_await *self;
    });
    RunFrame(0.1f);
    EXPECT_THAT(TakeErrors(),
                ElementsAre("a task: std::logic_error: ResetGlobals() was called inside a frame, a hook or a task",
                            "a task: std::logic_error: a frame can't run inside another one, a hook or a task",
                            "a task: std::logic_error: a task waits for its own end"));
}

TEST_F(TaskTest, BelongsToTheMainThread) {
    {
        const Thread tasks("tasks", [] { StartTask(WaitFrames(1)); });
        const Thread objects("objects", [] { SceneObject::Create("lost"); });
    }
    // The two threads may log in either order.
    EXPECT_THAT(TakeErrors(),
                testing::UnorderedElementsAre(testing::StartsWith("tasks: std::logic_error: another thread"),
                                              testing::StartsWith("objects: std::logic_error: another")));
}

// The first task holds the second through the shared handle, and the second holds the first by its
// capture, so counting references alone would never free them. Round 0 ends them with StopTasksOf,
// round 1 with ResetGlobals; only the first has a probe, which makes one note a round.
TEST_F(TaskTest, ResetFreesTasksThatHoldThemselvesOrEachOther) {
    for (int i = 0; i < 2; ++i) {
        auto other = std::make_shared<TaskHandle>();
        const TaskHandle first = StartTask([this, other]() -> Task {
            Probe probe{notes};
            co_await NextFrame();
            co_await *other;
        });
        *other = StartTask([first]() -> Task { co_await first; });
        RunFrame(0.1f);
        EXPECT_TRUE(first.IsRunning());
        if (i == 0) StopTasksOf(nullptr);
    }
    ResetGlobals();
    EXPECT_THAT(TakeNotes(), ElementsAre("freed", "freed"));
}

}  // namespace
}  // namespace engine
