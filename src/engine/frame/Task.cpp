#include "engine/frame/Task.h"

#include "engine/base/Global.h"
#include "engine/base/Object.h"
#include "engine/base/system/Log.h"
#include "engine/base/system/Thread.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace engine {

/// All tasks in the order of their start; those that end leave it after the step.
struct TaskList {
    std::vector<std::shared_ptr<TaskRun>> runs;

    ~TaskList() {
        // A routine may hold its own handle, and would keep itself alive for ever.
        for (auto& run : runs) run->Stop();
    }
};
static Global<TaskList> tasks;

TaskRun::TaskRun(Task started, const Tracked* host) : task(std::move(started)), host(host), innermost(task.routine) {
    task.routine.promise().run = this;
}

void TaskRun::Step() {
    const RunningCode running;
    stepping = true;
    innermost.resume();
    stepping = false;
    if (task.routine.done()) {
        if (auto error = std::exchange(task.routine.promise().error, nullptr)) {
            Guarded(ToText(), [&] { std::rethrow_exception(error); });
        }
        End();
    } else if (stopped) {
        End();
    }
}

void TaskRun::StepIfDue(bool endOfFrame, bool fixedStep) {
    if (ended) return;
    // What the task waits for lies in its own memory, and may stop it while it is asked.
    stepping = true;
    const bool isDue = IsDue(endOfFrame, fixedStep);
    stepping = false;
    if (stopped) End();
    else if (isDue) Step();
}

void TaskRun::Stop() {
    stopped = true;
    // A routine can't be freed while it runs: then Step() ends it at its next wait.
    if (!stepping && !ended) End();
}

static bool IsGone(const Life& life) {
    return life.WasGiven() && !life.Lives();
}

void TaskRun::StopOrphaned() {
    if (ended || stepping) return;
    if (IsGone(host)) return Stop();

    const auto promiseOf = [](std::coroutine_handle<> routine) -> Task::promise_type& {
        return Task::Routine::from_address(routine.address()).promise();
    };
    std::coroutine_handle<> orphan;
    for (auto routine = innermost; routine; routine = promiseOf(routine).caller) {
        if (IsGone(promiseOf(routine).object)) orphan = routine;
    }
    if (!orphan) return;
    const Task::promise_type& promise = promiseOf(orphan);
    if (!promise.caller) return Stop();
    // What it waits for lies in its memory.
    WaitFor(promise.caller, {});
    const Task old = std::move(promise.waiting->task);
}

void TaskRun::End() {
    ended = true;
    endedIn = GetClock().frame;
    // The last handles to this task may lie in its own variables, or in a task that it waits for in a circle.
    Task old = std::move(task);
    Wait oldWait = std::exchange(wait, {});
}

std::string TaskRun::ToText() const {
    for (Tracked* owner : {host.Get(), task.routine.promise().object.Get()}) {
        if (auto* object = dynamic_cast<Object*>(owner)) return "a task of " + object->GetLogName();
    }
    return "a task";
}

std::shared_ptr<TaskRun> TaskRun::Other(const TaskHandle& handle) const {
    if (handle.run.get() == this) throw std::logic_error("a task waits for its own end");
    return handle.run;
}

void TaskRun::WaitFor(std::coroutine_handle<> routine, Wait next) {
    innermost = routine;
    wait = std::move(next);
    waitingSince = GetClock().frame;
    if (wait.kind == Wait::Kind::Time) wait.time += GetClock().time;
}

bool TaskRun::IsDue(bool endOfFrame, bool fixedStep) const {
    const Clock& clock = GetClock();
    bool laterFrame = clock.frame > waitingSince;
    switch (wait.kind) {
        case Wait::Kind::EndOfFrame: return endOfFrame;
        case Wait::Kind::FixedStep: return fixedStep;
        default: break;
    }
    if (endOfFrame || fixedStep || !laterFrame) return false;
    switch (wait.kind) {
        case Wait::Kind::Time: return clock.time >= wait.time;
        // In the frame after the end, so that the order of the two in the list doesn't matter.
        case Wait::Kind::Task: return !wait.task || (wait.task->ended && clock.frame > wait.task->endedIn);
        case Wait::Kind::Polled: return !wait.keepWaiting(wait.polled);
        default: return true;
    }
}

bool TaskHandle::IsRunning() const {
    return run && !run->HasEnded();
}

void TaskHandle::Stop() const {
    if (run) run->Stop();
}

TaskHandle StartTask(Task task, const Tracked* host) {
    Thread::RequireMain();
    auto run = std::make_shared<TaskRun>(std::move(task), host);
    // A method may run on after its object's end; nothing would stop the task then.
    run->StopOrphaned();
    if (run->HasEnded()) return {};
    tasks->runs.push_back(run);
    run->Step();
    return TaskHandle(run);
}

// Stopping frees what a routine holds, which may start or stop others. So these two go over a copy.

void StopTasksOf(const Tracked* host) {
    const Life life(host);
    for (auto& run : std::vector(tasks->runs)) {
        if (run->BelongsTo(life)) run->Stop();
    }
}

void StopOrphanedTasks() {
    for (auto& run : std::vector(tasks->runs)) run->StopOrphaned();
}

static void StepTasks(bool endOfFrame, bool fixedStep) {
    // Tasks that start meanwhile have run their first step already and wait behind this count.
    for (size_t i = 0, count = tasks->runs.size(); i < count; ++i) {
        auto run = tasks->runs[i];
        run->StopOrphaned();
        run->StepIfDue(endOfFrame, fixedStep);
    }
    std::erase_if(tasks->runs, [](auto& run) { return run->HasEnded(); });
}

static const FramePart steps(Phase::Tasks, "tasks", [] { StepTasks(false, false); });
static const FramePart fixedSteps(Phase::FixedTasks, "tasks", [] { StepTasks(false, true); });
static const FramePart endOfFrameSteps(Phase::EndOfFrame, "tasks", [] { StepTasks(true, false); });

}  // namespace engine
