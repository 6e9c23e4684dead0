#include "engine/frame/Task.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"

#include <algorithm>
#include <vector>

namespace engine {

static Global<std::vector<std::shared_ptr<TaskRun>>> tasks;

TaskRun::TaskRun(Task started, const Tracked* host) : task(std::move(started)), host(host), innermost(task.routine) {
    task.routine.promise().run = this;
}

void TaskRun::Step() {
    stepping = true;
    innermost.resume();
    stepping = false;
    if (task.routine.done()) {
        if (auto error = std::exchange(task.routine.promise().error, nullptr)) {
            Guarded("task", [&] { std::rethrow_exception(error); });
        }
        End();
    } else if (stopped) {
        End();
    }
}

void TaskRun::Stop() {
    stopped = true;
    // A routine can't be freed while it runs: then Step() ends it at its next wait.
    if (!stepping && !ended) End();
}

void TaskRun::End() {
    ended = true;
    endedIn = GetClock().frame;
    // The routine's own variables may hold the last handle to this task.
    Task old = std::move(task);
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
    auto run = std::make_shared<TaskRun>(std::move(task), host);
    tasks->push_back(run);
    run->Step();
    return TaskHandle(run);
}

void StopTasksOf(const Tracked* host) {
    // Stopping frees what a routine holds, which may start or stop others.
    auto running = *tasks;
    for (auto& run : running) {
        if (run->BelongsTo(Life(host))) run->Stop();
    }
}

static void StepTasks(bool endOfFrame, bool fixedStep) {
    // Tasks that start meanwhile have run their first step already and wait behind this count.
    for (size_t i = 0, count = tasks->size(); i < count; ++i) {
        auto run = (*tasks)[i];
        if (run->IsOrphaned()) run->Stop();
        Guarded("task", [&] {
            if (!run->HasEnded() && run->IsDue(endOfFrame, fixedStep)) run->Step();
        });
    }
    std::erase_if(*tasks, [](auto& run) { return run->HasEnded(); });
}

static const FramePart steps(Phase::Tasks, "tasks", [] { StepTasks(false, false); });
static const FramePart fixedSteps(Phase::FixedTasks, "tasks", [] { StepTasks(false, true); });
static const FramePart endOfFrameSteps(Phase::EndOfFrame, "tasks", [] { StepTasks(true, false); });

}  // namespace engine
