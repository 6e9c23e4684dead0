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

    /// Runs what was handed over so far, in that order; what these calls hand over waits for the next time. An error
    /// ends its own call alone and is logged.
    void Dispatch();

    /// Drops what was handed over so far.
    void Dispose();

private:
    std::vector<Action<>> Take();

    std::mutex lock;
    std::vector<Action<>> calls;
};

}  // namespace QZ
