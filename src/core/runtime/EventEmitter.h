#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Ref.h"

#include <any>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <vector>

namespace QZ {

/// Events by name: On("score", Action<int>(this, &View::Show)) hears Emit("score", 3). The types must be the same on
/// both sides. Any thread may subscribe and raise events; handlers run on the one that raises, one event at a time.
class EventEmitter : public Tracked {
    using Subscription = std::shared_ptr<const std::any>;

public:
    /// One subscription, to end it early.
    class Handle {
    public:
        void Clear();

    private:
        friend class EventEmitter;
        Ref<EventEmitter> emitter;
        std::string name;
        std::weak_ptr<const std::any> subscription;
    };

    template <class... Arguments>
    Handle On(const std::string& name, const Action<Arguments...>& callback) {
        return Add(name, std::make_shared<const std::any>(callback));
    }

    /// Calls back for the next event only.
    template <class... Arguments>
    Handle Once(const std::string& name, const Action<Arguments...>& callback) {
        auto handle = std::make_shared<Handle>();
        // No event may come before the handle is there for the callback to clear.
        std::lock_guard emitting(emitLock);
        *handle = On(name, Action<Arguments...>([handle, callback](Arguments... arguments) {
                         handle->Clear();
                         callback(arguments...);
                     }));
        return *handle;
    }

    /// Calls the current subscribers. Subscriptions that they change take effect with the next event. An error of a
    /// handler ends the event and reaches the caller.
    template <class... Arguments>
    void Emit(const std::string& name, Arguments... arguments) {
        std::lock_guard emitting(emitLock);
        for (const Subscription& subscription : SubscriptionsTo(name)) {
            auto* callback = std::any_cast<Action<Arguments...>>(subscription.get());
            if (!callback) throw std::invalid_argument("a handler of \"" + name + "\" takes other arguments");
            (*callback)(arguments...);
        }
    }

    template <class... Arguments>
    void Remove(const std::string& name, const Action<Arguments...>& callback) {
        RemoveFirst(name, [&](const Subscription& subscription) {
            auto* other = std::any_cast<Action<Arguments...>>(subscription.get());
            return other && *other == callback;
        });
    }
    void RemoveAll(const std::string& name);
    void Clear();

private:
    Handle Add(const std::string& name, Subscription subscription);
    std::vector<Subscription> SubscriptionsTo(const std::string& name);
    void RemoveFirst(const std::string& name, const std::function<bool(const Subscription&)>& isMeant);

    /// Held while handlers run, which may raise further events.
    std::recursive_mutex emitLock;
    std::mutex lock;
    std::map<std::string, std::vector<Subscription>> events;
};

}  // namespace QZ
