#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

/// Tasks and timers that belong to no scene object and go on when scenes change. For the main thread only; others hand
/// over their calls with Deferred. Times are in milliseconds.
namespace QZ::Coroutines {

/// Runs the task up to its first wait, and on from there in later frames. One that is an object's method ends with that
/// object: what must go on without it is a function of its own and takes a Ref. A lambda that has captured an object
/// doesn't end with it: start it with StartTask(…, object) instead.
TaskHandle Run(Task task);
void Stop(const TaskHandle& task);
/// Stops all tasks and timers that these functions have started.
void StopAll();

/// Calls back at once and then in every frame.
TaskHandle SetUpdate(Action<> callback);
/// Calls back in the first frame after each period of real time, which counts from the end of the last call: what was
/// missed is not made up for.
TaskHandle SetInterval(Action<> callback, int period);
/// Calls back once, after a delay of game time.
TaskHandle SetTimeout(Action<> callback, int delay);

void ClearUpdate(const TaskHandle& handle);
void ClearInterval(const TaskHandle& handle);
void ClearTimeout(const TaskHandle& handle);

TaskHandle NextFrame(Action<> callback);
/// Calls back in this frame, when it is drawn.
TaskHandle EndOfFrame(Action<> callback);

}  // namespace QZ::Coroutines
