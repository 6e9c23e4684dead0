#pragma once

#include "engine/base/Ref.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <tuple>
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
///
/// It goes on when the call that made it is long over, so it takes text and data by value, and objects as Ref. One that
/// is a method ends with its object, whoever has started it; who waits for it goes on.
class [[nodiscard]] Task {
public:
    struct promise_type;
    using Routine = std::coroutine_handle<promise_type>;

    /// A lambda, kept as long as its task runs: `StartTask([this]() -> Task { … })`. Don't call it there yourself, or
    /// all that it has captured is gone at the first wait.
    template <class F>
        requires std::same_as<std::invoke_result_t<F&>, Task>
    Task(F function) : Task(RunWhole(std::move(function))) {}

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
    struct Nested;

    explicit Task(Routine routine) : routine(routine) {}
    template <class F>
    static Task RunWhole(F function) {
        co_await function();
    }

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

/// Stops every task of a host; with null, every task without a host.
void StopTasksOf(const Tracked* host);

/// Stops the tasks whose host or object is destroyed. Call it before freeing the object's memory, which the task's
/// variables may still use.
void StopOrphanedTasks();

/// The results that a callback will receive, for a task to wait for:
///
///     Answer<std::string, Table> answer;
///     api.FetchProfile(answer.Callback());
///     auto& [error, profile] = co_await answer;
///
/// A single result is returned directly, without a tuple.
template <class... Results>
class Answer {
public:
    /// Takes the results; only the first call counts.
    auto Callback() const {
        return [state = state](Results... results) {
            if (!std::exchange(state->given, true)) state->results = {std::move(results)...};
        };
    }
    bool KeepWaiting() const { return !state->given; }
    decltype(auto) Result() const {
        if constexpr (sizeof...(Results) == 1) return std::get<0>(state->results);
        if constexpr (sizeof...(Results) > 1) return (state->results);
    }

private:
    struct State {
        bool given = false;
        std::tuple<Results...> results;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

/// One started task: its routines, the innermost of which is waiting, and what that waits for.
class TaskRun {
public:
    /// What the innermost routine waits for. Polled things live in the routine's own frame.
    struct Wait {
        enum class Kind { Frame, Time, EndOfFrame, FixedStep, Task, Polled };
        Kind kind = Kind::Frame;
        double time = 0;
        std::shared_ptr<TaskRun> task = nullptr;
        bool (*keepWaiting)(void*) = nullptr;
        void* polled = nullptr;
    };

    TaskRun(Task task, const Tracked* host);

    /// Runs up to the next wait.
    void Step();
    /// The same if the wait is over in this phase of the frame.
    void StepIfDue(bool endOfFrame, bool fixedStep);
    void Stop();
    /// Ends what belongs to objects that are gone.
    void StopOrphaned();
    void WaitFor(std::coroutine_handle<> routine, Wait next);

    bool HasEnded() const { return ended; }
    bool BelongsTo(const Life& other) const { return host == other; }

    /// The run to wait for from inside another one.
    std::shared_ptr<TaskRun> Other(const TaskHandle& handle) const;

private:
    bool IsDue(bool endOfFrame, bool fixedStep) const;
    void End();
    std::string ToText() const;

    Task task;
    Life host;
    std::coroutine_handle<> innermost;
    Wait wait;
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
    std::exception_ptr error = nullptr;

    auto& Target() {
        if constexpr (requires { thing->KeepWaiting(); }) {
            return *thing;
        } else {
            return thing;
        }
    }
    bool KeepWaiting() {
        if constexpr (requires { thing == nullptr; }) {
            if (thing == nullptr) return false;
        }
        return Target().KeepWaiting();
    }
    /// An error of the thing goes to the routine that waits for it.
    bool Poll() {
        try {
            return KeepWaiting();
        } catch (...) {
            error = std::current_exception();
            return false;
        }
    }
    bool await_ready() { return !KeepWaiting(); }
    void await_suspend(std::coroutine_handle<> routine) {
        auto poll = [](void* wait) { return static_cast<PolledWait*>(wait)->Poll(); };
        run->WaitFor(routine, {.kind = TaskRun::Wait::Kind::Polled, .keepWaiting = poll, .polled = this});
    }
    decltype(auto) await_resume() {
        if (error) std::rethrow_exception(error);
        if constexpr (requires { Target().Result(); }) {
            // A thing that only this wait holds goes with it, and must not leave a reference behind.
            constexpr bool isHeldHere = std::same_as<std::remove_reference_t<decltype(Target())>, T>;
            using Given = decltype(Target().Result());
            return static_cast<std::conditional_t<isHeldHere, std::remove_cvref_t<Given>, Given>>(Target().Result());
        }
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
    promise_type() = default;
    /// A routine is made with its parameters, of which a method's first one is its object.
    template <class First, class... Others>
    explicit promise_type(First& first, Others&...) {
        if constexpr (std::is_convertible_v<First*, const Tracked*>) object = Life(&first);
    }

    Life object;
    TaskRun* run = nullptr;
    std::coroutine_handle<> caller;
    /// The object in the caller's memory that waits for this routine.
    Nested* waiting = nullptr;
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
    FrameWait await_transform(const TaskHandle& task) { return {run, {.kind = Kind::Task, .task = run->Other(task)}}; }
    Nested await_transform(Task&& task) { return {std::move(task), run}; }
    /// Objects are held as Ref and pointers as copies, since what held them may be gone before the wait is over.
    template <Pollable T>
    auto await_transform(T&& thing) {
        using Plain = std::remove_cvref_t<T>;
        if constexpr (std::is_convertible_v<Plain*, const Tracked*>) {
            return PolledWait<Ref<Plain>>{&thing, run};
        } else if constexpr (std::is_convertible_v<Plain, const Tracked*>) {
            return PolledWait<Ref<std::remove_pointer_t<Plain>>>{thing, run};
        } else if constexpr (requires { thing->KeepWaiting(); } && std::is_copy_constructible_v<Plain>) {
            return PolledWait<Plain>{thing, run};
        } else {
            return PolledWait<T>{std::forward<T>(thing), run};
        }
    }
};

inline std::coroutine_handle<> Task::Nested::await_suspend(std::coroutine_handle<> caller) {
    task.routine.promise().run = run;
    task.routine.promise().caller = caller;
    task.routine.promise().waiting = this;
    return task.routine;
}

inline void Task::Nested::await_resume() const {
    if (task.routine && task.routine.promise().error) std::rethrow_exception(task.routine.promise().error);
}

/// False for parameters that would point at what the caller has thrown away before the task goes on.
template <class T>
concept KeptByTask =
    !std::is_rvalue_reference_v<T> && !std::same_as<std::remove_cv_t<T>, std::string_view> &&
    !std::is_const_v<std::remove_reference_t<T>> &&
    !std::is_convertible_v<std::remove_reference_t<T>*, const Tracked*> && !std::is_convertible_v<T, const Tracked*>;

}  // namespace engine

/// The first parameter may be the object whose method it is.
template <class First, class... Others>
struct std::coroutine_traits<engine::Task, First, Others...> {
    static_assert((engine::KeptByTask<Others> && ...),
                  "a task goes on after the call: let it take text and data by value, and objects as Ref");
    static_assert(
        engine::KeptByTask<First> || !requires(First first) { first.begin(); },
        "a task goes on after the call: let it take text and data by value");
    using promise_type = engine::Task::promise_type;
};
