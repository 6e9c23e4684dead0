#include "engine/base/Global.h"

#include <mutex>

namespace engine {

namespace {

// Making one state may use another, so the lock must be open to the thread that holds it.
std::recursive_mutex makingLock;
GlobalHolder* youngest = nullptr;

}  // namespace

void* GlobalHolder::Make() {
    std::lock_guard lock(makingLock);
    if (void* made = state.load(std::memory_order_acquire)) return made;
    void* made = make();
    older = youngest;
    youngest = this;
    state.store(made, std::memory_order_release);
    return made;
}

void GlobalHolder::Reset() {
    std::unique_lock lock(makingLock);
    void* old = state.exchange(nullptr);
    if (!old) return;
    GlobalHolder** link = &youngest;
    while (*link != this) link = &(*link)->older;
    *link = older;
    lock.unlock();
    destroy(old);
}

void GlobalHolder::ResetAll(bool (*chosen)(const GlobalHolder&)) {
    // A destructor may bring back state that is already gone, so look again from the youngest each time.
    for (;;) {
        GlobalHolder* next = nullptr;
        {
            std::lock_guard lock(makingLock);
            next = youngest;
            while (next && !chosen(*next)) next = next->older;
        }
        if (!next) return;
        next->Reset();
    }
}

void ResetGlobals() {
    GlobalHolder::ResetAll([](const GlobalHolder&) { return true; });
}

void ResetAccountGlobals() {
    GlobalHolder::ResetAll([](const GlobalHolder& global) { return global.lifetime == Lifetime::Account; });
}

}  // namespace engine
