#include "core/runtime/Deferred.h"

#include "engine/base/Log.h"

#include <utility>

namespace QZ {

void Deferred::Defer(Action<> call) {
    std::lock_guard guard(lock);
    calls.push_back(call);
}

void Deferred::Dispatch() {
    for (const Action<>& call : Take()) Guarded("a call from another thread", call);
}

void Deferred::Dispose() {
    // What the calls hold goes outside of the lock: its end may hand over further calls.
    Take();
}

std::vector<Action<>> Deferred::Take() {
    std::lock_guard guard(lock);
    return std::exchange(calls, {});
}

}  // namespace QZ
