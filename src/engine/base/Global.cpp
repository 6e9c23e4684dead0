#include "engine/base/Global.h"

#include "engine/base/system/Thread.h"
#include "engine/base/text/Text.h"

#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

namespace {

// Making one state may use another, so the lock must be open to the thread that holds it.
std::recursive_mutex makingLock;
GlobalHolder* youngest = nullptr;

std::atomic<int> runningCode = 0;
// State that was reset while code was running; freed when that has returned.
std::vector<std::pair<void*, void (*)(void*)>> retired;

}  // namespace

RunningCode::RunningCode() {
    ++runningCode;
}

RunningCode::~RunningCode() {
    if (--runningCode > 0) return;
    std::unique_lock lock(makingLock);
    auto old = std::exchange(retired, {});
    lock.unlock();
    for (auto [state, destroy] : old) destroy(state);
}

bool RunningCode::IsAny() {
    return runningCode > 0;
}

void* GlobalHolder::Make() {
    std::lock_guard lock(makingLock);
    if (void* made = state.load(std::memory_order_acquire)) return made;
    // It would make itself without end.
    if (isBeingMade) throw std::logic_error(NameOfType(type.info) + " was used by its own constructor");
    struct Making {
        bool& isOn;
        ~Making() { isOn = false; }
    } making{isBeingMade = true};
    void* made = type.make();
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
    if (RunningCode::IsAny()) {
        type.endLife(old);
        retired.emplace_back(old, type.destroy);
        return;
    }
    lock.unlock();
    type.destroy(old);
}

void GlobalHolder::ResetAll(bool (*chosen)(const GlobalHolder&)) {
    // A destructor may bring back state that is already gone, so look again from the youngest each time.
    constexpr int kMost = 10'000;
    GlobalHolder* next = nullptr;
    for (int i = 0; i < kMost; ++i) {
        {
            std::lock_guard lock(makingLock);
            next = youngest;
            while (next && !chosen(*next)) next = next->older;
        }
        if (!next) return;
        next->Reset();
    }
    throw std::logic_error("the destructor of " + NameOfType(next->type.info) +
                           " brings back state that uses it again");
}

void ResetGlobals() {
    if (RunningCode::IsAny()) throw std::logic_error("ResetGlobals() was called inside a frame, a hook or a task");
    Thread::EndAll();
    GlobalHolder::ResetAll([](const GlobalHolder&) { return true; });
}

void ResetAccountGlobals() {
    GlobalHolder::ResetAll([](const GlobalHolder& global) { return global.lifetime == Lifetime::Account; });
}

}  // namespace engine
