#pragma once

#include "core/runtime/Action.h"

#include <mutex>
#include <vector>

namespace QZ {

/// A queue of calls from other threads to the main thread. Its owner runs them with Dispatch in each frame.
class Deferred {
public:
    /// From any thread. A call that belongs to an object says so, and is skipped when the object is gone:
    /// Defer({this, [this, message] { Show(message); }}).
    void Defer(Action<> call);

    /// Runs the queued calls in order. Calls that they queue wait for the next Dispatch. If a call throws, that is
    /// logged, and the others still run.
    void Dispatch();

    /// Discards the queued calls.
    void Dispose();

private:
    std::vector<Action<>> Take();

    std::mutex lock;
    std::vector<Action<>> calls;
};

}  // namespace QZ
