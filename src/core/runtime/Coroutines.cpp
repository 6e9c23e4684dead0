/*
 * Runs tasks and timers under one shared owner, so that they can be stopped as a group. The timer
 * functions wrap their callback in a small coroutine and hand it to Run. The first Run creates the
 * owner; until then Stop and StopAll only log an error. The Clear functions stop their handle
 * without that check.
 */
#include "core/runtime/Coroutines.h"

#include "core/runtime/Time.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"

namespace QZ::Coroutines {

/// The owner of all these tasks, so that they can be stopped together.
static Global<Tracked> host;

TaskHandle Run(Task task) {
    return StartTask(std::move(task), &*host);
}

static bool IsHostThere() {
    if (!host.Exists()) LogError("Coroutines.Stop: COROUTINES not created");
    return host.Exists();
}

void Stop(const TaskHandle& task) {
    if (IsHostThere()) task.Stop();
}

void StopAll() {
    if (IsHostThere()) StopTasksOf(&*host);
}

// Both parameters are taken by value and so live in the coroutine's frame, which outlasts the
// function that started it.
static Task CallAfter(auto wait, Action<> callback) {
    co_await wait;
    callback();
}

// These two loops end when the owner of the callback is destroyed.

static Task CallEveryFrame(Action<> callback) {
    while (callback) {
        callback();
        co_await engine::NextFrame();
    }
}

static Task CallEvery(double period, Action<> callback) {
    while (callback) {
        // Set anew after each call, so a frame of 10 s with a period of 1 s gives one call, not
        // ten.
        const double due = Time::realtimeSinceStartup() + period;
        do co_await engine::NextFrame();
        while (Time::realtimeSinceStartup() < due);
        callback();
    }
}

TaskHandle SetUpdate(Action<> callback) {
    return Run(CallEveryFrame(callback));
}

TaskHandle SetInterval(Action<> callback, int period) {
    // Dividing by 1000.0 keeps the fraction: in integers, 100 / 1000 would be 0 and call back in
    // every frame.
    return Run(CallEvery(period / 1000.0, callback));
}

TaskHandle SetTimeout(Action<> callback, int delay) {
    return Run(CallAfter(Seconds(static_cast<float>(delay) / 1000), callback));
}

void ClearUpdate(const TaskHandle& handle) {
    handle.Stop();
}

void ClearInterval(const TaskHandle& handle) {
    handle.Stop();
}

void ClearTimeout(const TaskHandle& handle) {
    handle.Stop();
}

TaskHandle NextFrame(Action<> callback) {
    return Run(CallAfter(engine::NextFrame(), callback));
}

TaskHandle EndOfFrame(Action<> callback) {
    return Run(CallAfter(engine::EndOfFrame(), callback));
}

}  // namespace QZ::Coroutines
