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

/// Events by name: Emit("score", 3) calls the handler of On("score", Action<int>(this, &View::Show)). Both sides must
/// use the same argument types. Any thread may subscribe and emit; handlers run on the emitting thread, one event at a
/// time.
class EventEmitter : public Tracked {
    using Subscription = std::shared_ptr<const std::any>;

public:
    /// Ends one subscription.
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
        // Keeps events back until the handle is stored, since the callback clears it.
        std::lock_guard emitting(emitLock);
        *handle = On(name, Action<Arguments...>([handle, callback](Arguments... arguments) {
                         handle->Clear();
                         callback(arguments...);
                     }));
        return *handle;
    }

    /// Calls the current subscribers. Changes that they make to the subscriptions take effect with the next event. If a
    /// handler throws, the rest isn't called, and the caller gets the exception.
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

    /// Held while handlers run. Recursive, since a handler may emit further events.
    std::recursive_mutex emitLock;
    std::mutex lock;
    std::map<std::string, std::vector<Subscription>> events;
};

}  // namespace QZ
