#include "core/runtime/Deferred.h"

#include "engine/base/system/Log.h"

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
    // Destroyed outside the lock: the destructor of a captured object may queue another call.
    Take();
}

std::vector<Action<>> Deferred::Take() {
    std::lock_guard guard(lock);
    return std::exchange(calls, {});
}

}  // namespace QZ
