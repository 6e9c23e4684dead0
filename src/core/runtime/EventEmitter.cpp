/*
 * Keeps a list of subscriptions for each event name in one map, which the mutex guards. Adding
 * appends to the list and returns a handle with a weak reference; removing takes entries out by
 * identity, by equality or by name. Emitting works on a copy of the list, so handlers run without
 * this mutex and may subscribe or unsubscribe themselves.
 */
#include "core/runtime/EventEmitter.h"

#include "engine/base/system/Log.h"

#include <algorithm>

namespace QZ {

void EventEmitter::Handle::Clear() {
    if (!emitter) return;
    emitter->RemoveFirst(name, [this](const Subscription& other) { return other == subscription.lock(); });
    // A further Clear of this handle now returns at once instead of logging that the callback
    // wasn't found.
    emitter = nullptr;
}

// Removed handlers are destroyed outside the lock: the destructor of a captured object may end further subscriptions.

void EventEmitter::RemoveAll(const std::string& name) {
    // Declared before the guard and therefore destroyed after it, when the mutex is free again.
    std::vector<Subscription> removed;
    std::lock_guard guard(lock);
    const auto event = events.find(name);
    // The name stays in the map with an empty list, so a later emit finds it and logs nothing.
    if (event != events.end()) removed.swap(event->second);
}

void EventEmitter::Clear() {
    decltype(events) removed;
    std::lock_guard guard(lock);
    removed.swap(events);
}

EventEmitter::Handle EventEmitter::Add(const std::string& name, Subscription subscription) {
    Handle handle;
    handle.emitter = this;
    handle.name = name;
    handle.subscription = subscription;
    std::lock_guard guard(lock);
    // Comes after the handle took its weak reference, since the move empties the argument.
    events[name].push_back(std::move(subscription));
    return handle;
}

std::vector<EventEmitter::Subscription> EventEmitter::SubscriptionsTo(const std::string& name) {
    std::lock_guard guard(lock);
    const auto event = events.find(name);
    // The copied pointers keep each handler alive until the emit ends, even if it is removed
    // meanwhile.
    if (event != events.end()) return event->second;
    LogInfo("EE: no handlers for " + name);
    return {};
}

void EventEmitter::RemoveFirst(const std::string& name, const std::function<bool(const Subscription&)>& isMeant) {
    Subscription removed;
    std::lock_guard guard(lock);
    const auto event = events.find(name);
    // An unknown name is passed over in silence; a known name without a match is logged as an
    // error.
    if (event == events.end()) return;
    const auto found = std::ranges::find_if(event->second, isMeant);
    if (found == event->second.end()) return LogError("Warning callback not found for name: " + name);
    removed = std::move(*found);
    event->second.erase(found);
}

}  // namespace QZ
