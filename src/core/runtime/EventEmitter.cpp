#include "core/runtime/EventEmitter.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace QZ {

void EventEmitter::Handle::Clear() {
    if (!emitter) return;
    emitter->RemoveFirst(name, [this](const Subscription& other) { return other == subscription.lock(); });
    emitter = nullptr;
}

void EventEmitter::RemoveAll(const std::string& name) {
    std::lock_guard guard(lock);
    const auto event = events.find(name);
    if (event != events.end()) event->second.clear();
}

void EventEmitter::Clear() {
    std::lock_guard guard(lock);
    events.clear();
}

EventEmitter::Handle EventEmitter::Add(const std::string& name, Subscription subscription) {
    Handle handle;
    handle.emitter = this;
    handle.name = name;
    handle.subscription = subscription;
    std::lock_guard guard(lock);
    events[name].push_back(std::move(subscription));
    return handle;
}

std::vector<EventEmitter::Subscription> EventEmitter::SubscriptionsTo(const std::string& name) {
    std::lock_guard guard(lock);
    const auto event = events.find(name);
    if (event != events.end()) return event->second;
    LogInfo("EE: no handlers for " + name);
    return {};
}

void EventEmitter::RemoveFirst(const std::string& name, const std::function<bool(const Subscription&)>& isMeant) {
    std::lock_guard guard(lock);
    const auto event = events.find(name);
    if (event == events.end()) return;
    const auto found = std::ranges::find_if(event->second, isMeant);
    if (found != event->second.end()) event->second.erase(found);
    else LogError("Warning callback not found for name: " + name);
}

}  // namespace QZ
