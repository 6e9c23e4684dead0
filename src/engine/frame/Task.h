#pragma once

#include "engine/base/Tracked.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

class TaskRun;

/// Waits of a task, as in `co_await Seconds(2)`.
struct NextFrame {};
/// Seconds of game time; even 0 costs a frame.
struct Seconds {
    explicit Seconds(float count) : count(count) {}
    float count;
};
/// After this frame is drawn, also when there is no window.
struct EndOfFrame {};
struct NextFixedStep {};

/// A routine that is spread over several frames: a function that returns Task and waits with co_await.
///
/// Called directly, it runs as a part of its caller: `co_await Super::OnAddToStack();` costs no frame of its own.
/// Started with StartTask it runs beside it; its first step, up to the first wait, runs inside that call, each later
/// one in a frame of its own. Besides the waits above, a task can wait for a started task, and for anything that has
/// KeepWaiting(). An error that leaves it ends it and is logged.
class [[nodiscard]] Task {
public:
    struct promise_type;
    using Routine = std::coroutine_handle<promise_type>;

    Task(Task&& other) noexcept : routine(std::exchange(other.routine, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(routine, other.routine);
        return *this;
    }
    ~Task() {
        if (routine) routine.destroy();
    }

private:
    friend class TaskRun;
    explicit Task(Routine routine) : routine(routine) {}
    struct Nested;

    Routine routine;
};

/// A task that was started. Copies mean the same task; an empty one counts as ended.
class TaskHandle {
public:
    TaskHandle() = default;
    explicit TaskHandle(std::shared_ptr<TaskRun> run) : run(std::move(run)) {}

    bool IsRunning() const;
    /// Ends it before its next step. Whoever waits for it goes on; what it waits for runs on. A task may stop itself:
    /// it runs up to its next wait.
    void Stop() const;
    bool operator==(const TaskHandle&) const = default;

private:
    friend class TaskRun;
    std::shared_ptr<TaskRun> run;
};

/// Starts a task that lives as long as its host. Without a host it outlives scenes and ends only by itself or by Stop.
TaskHandle StartTask(Task task, const Tracked* host = nullptr);

/// Stops every task of one host (of none: those without).
void StopTasksOf(const Tracked* host);

/// A result that arrives by callback, for a task to wait for:
///
///     Answer<std::string> answer;
///     api.FetchName(answer.Callback());
///     std::string name = co_await answer;
template <class T>
class Answer {
public:
    /// Takes the result; only the first call counts.
    auto Callback() const {
        return [state = state](T result) {
            if (!state->given) state->result = std::move(result);
            state->given = true;
        };
    }
    bool KeepWaiting() const { return !state->given; }
    T& Result() const { return state->result; }

private:
    struct State {
        bool given = false;
        T result{};
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

/// One started task: its routines, the innermost of which is waiting, and what that waits for.
class TaskRun {
public:
    /// What the innermost routine waits for. Polled things live in the routine's own frame.
    struct Wait {
        enum class Kind { Frame, Time, EndOfFrame, FixedStep, Task, Polled };
        Kind kind;
        double time = 0;
        std::shared_ptr<TaskRun> task = nullptr;
        bool (*keepWaiting)(void*) = nullptr;
        void* polled = nullptr;
    };

    TaskRun(Task task, const Tracked* host);

    /// Runs up to the next wait.
    void Step();
    void Stop();
    void WaitFor(std::coroutine_handle<> routine, Wait next);

    bool HasEnded() const { return ended; }
    bool BelongsTo(const Life& other) const { return host == other; }
    bool IsOrphaned() const { return host.WasGiven() && !host.Lives(); }
    /// True when the wait is over in this phase of the frame.
    bool IsDue(bool endOfFrame, bool fixedStep) const;

    static std::shared_ptr<TaskRun> Of(const TaskHandle& handle) { return handle.run; }

private:
    friend struct Task::promise_type;
    void End();

    Task task;
    Life host;
    std::coroutine_handle<> innermost;
    Wait wait{Wait::Kind::Frame};
    int waitingSince = 0;
    int endedIn = 0;
    bool stepping = false;
    bool stopped = false;
    bool ended = false;
};

template <class T>
concept Pollable = requires(T thing) { thing.KeepWaiting(); } || requires(T thing) { thing->KeepWaiting(); };

/// Waits until a thing says that it is done; a thing that is done already costs no frame, one that is gone counts as
/// done.
template <Pollable T>
struct PolledWait {
    T thing;
    TaskRun* run;

    auto& Target() {
        if constexpr (requires { thing->KeepWaiting(); }) {
            return *thing;
        } else {
            return thing;
        }
    }
    bool KeepWaiting() {
        if constexpr (requires { thing.GetLife(); }) {
            if (!thing) return false;
        }
        return Target().KeepWaiting();
    }
    bool await_ready() { return !KeepWaiting(); }
    void await_suspend(std::coroutine_handle<> routine) {
        auto keepWaiting = [](void* wait) { return static_cast<PolledWait*>(wait)->KeepWaiting(); };
        run->WaitFor(routine, {.kind = TaskRun::Wait::Kind::Polled, .keepWaiting = keepWaiting, .polled = this});
    }
    decltype(auto) await_resume() {
        if constexpr (requires { Target().Result(); }) return Target().Result();
    }
};

/// Gives up the frame until the wait is over.
struct FrameWait {
    TaskRun* run;
    TaskRun::Wait wait;
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> routine) { run->WaitFor(routine, std::move(wait)); }
    void await_resume() const {}
};

/// Runs a routine as a part of the one that waits for it.
struct Task::Nested {
    Task task;
    TaskRun* run;
    bool await_ready() const { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller);
    void await_resume() const;
};

struct Task::promise_type {
    TaskRun* run = nullptr;
    std::coroutine_handle<> caller;
    std::exception_ptr error;

    /// Goes back to the routine that waited for this one.
    struct Return {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Routine routine) const noexcept {
            auto caller = routine.promise().caller;
            return caller ? caller : std::noop_coroutine();
        }
        void await_resume() const noexcept {}
    };

    Task get_return_object() { return Task(Routine::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    Return final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { error = std::current_exception(); }

    using Kind = TaskRun::Wait::Kind;
    FrameWait await_transform(NextFrame) { return {run, {Kind::Frame}}; }
    FrameWait await_transform(Seconds seconds) { return {run, {Kind::Time, seconds.count}}; }
    FrameWait await_transform(EndOfFrame) { return {run, {Kind::EndOfFrame}}; }
    FrameWait await_transform(NextFixedStep) { return {run, {Kind::FixedStep}}; }
    FrameWait await_transform(const TaskHandle& task) { return {run, {.kind = Kind::Task, .task = TaskRun::Of(task)}}; }
    Nested await_transform(Task&& task) { return {std::move(task), run}; }
    template <Pollable T>
    PolledWait<T> await_transform(T&& thing) {
        return {std::forward<T>(thing), run};
    }
};

inline std::coroutine_handle<> Task::Nested::await_suspend(std::coroutine_handle<> caller) {
    task.routine.promise().run = run;
    task.routine.promise().caller = caller;
    return task.routine;
}

inline void Task::Nested::await_resume() const {
    if (task.routine.promise().error) std::rethrow_exception(task.routine.promise().error);
}

}  // namespace engine
