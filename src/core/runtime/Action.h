#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

namespace QZ {

/// Callbacks by what they take: Action<std::string, Table> gets an error first, which is empty on success, and then the
/// result. An operation that takes time gets its callback as the last argument and returns at once.
template <class... Arguments>
using Action = Delegate<void(Arguments...)>;

/// The same with a result, whose type comes first.
template <class Result, class... Arguments>
using Function = Delegate<Result(Arguments...)>;

/// Adapts a callback for callers that pass more general types: `CastAction<Object*>(onHero)` takes objects, each of
/// which must be a hero.
template <class... To, class... From>
Action<To...> CastAction(const Action<From...>& callback) {
    struct Target : DelegateTarget<void, To...> {
        explicit Target(const Action<From...>& callback) : callback(callback) {}
        void Call(To... arguments) const override { callback(static_cast<From>(arguments)...); }
        bool Lives() const override { return bool(callback); }
        Action<From...> callback;
    };
    return Action<To...>(std::make_shared<const Target>(callback));
}

namespace SafeAction {

/// A callback that is skipped once its owner is gone, or when there never was one.
template <class... Arguments>
Action<Arguments...> Wrap(const Tracked* owner, const Action<Arguments...>& callback) {
    return {owner, callback};
}

}  // namespace SafeAction
}  // namespace QZ
