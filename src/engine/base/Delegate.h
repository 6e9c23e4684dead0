#pragma once

#include "engine/base/Tracked.h"

#include <atomic>
#include <concepts>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

class CopyMap;

/// One function that a delegate calls, and what it is bound to.
template <class R, class... A>
class DelegateTarget {
public:
    virtual ~DelegateTarget() = default;
    virtual R Call(A... arguments) const = 0;
    /// False once the object that the function belongs to is gone.
    virtual bool Lives() const { return true; }
    virtual bool Equals(const DelegateTarget& other) const { return this == &other; }
    /// What a clone of the delegate's owner gets: handlers bound by a template are bound anew, others stay behind.
    virtual std::shared_ptr<const DelegateTarget> ForCopy(const CopyMap&) const { return nullptr; }
};

template <class Signature>
class Delegate;

/// A callback value: any number of functions, called in the order in which they were added.
///
/// It is called over a snapshot, so functions may be added and removed meanwhile, from any thread. Two values are equal
/// when they hold the same methods of the same objects, so "remove, then add" leaves one. Functions whose object is
/// destroyed are skipped, so nobody has to unsubscribe.
template <class R, class... A>
class Delegate<R(A...)> {
public:
    using Target = DelegateTarget<R, A...>;
    using Targets = std::vector<std::shared_ptr<const Target>>;

    Delegate() = default;
    Delegate(std::nullptr_t) {}
    Delegate(const Delegate& other) : targets(other.Snapshot()) {}
    Delegate& operator=(const Delegate& other) {
        targets.store(other.Snapshot());
        return *this;
    }

    /// A function or lambda of its own; it equals only copies of this value.
    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Delegate> &&
                 std::is_invocable_r_v<R, const std::decay_t<F>&, A...>)
    Delegate(F&& function) : Delegate(std::make_shared<const Function<std::decay_t<F>>>(std::forward<F>(function))) {}

    /// A method of an object.
    template <class T, class C, class M>
        requires(std::derived_from<T, C> && std::is_member_function_pointer_v<M C::*>)
    Delegate(T* object, M C::* method) : Delegate(std::make_shared<const Method<T, M C::*>>(object, method)) {}

    /// A lambda that is skipped once its owner is gone.
    template <class F>
        requires std::is_invocable_r_v<R, const std::decay_t<F>&, A...>
    Delegate(const Tracked* owner, F&& function)
        : Delegate(std::make_shared<const OwnedFunction<std::decay_t<F>>>(owner, std::forward<F>(function))) {}

    explicit Delegate(std::shared_ptr<const Target> target)
        : targets(std::make_shared<const Targets>(Targets{std::move(target)})) {}

    /// Adds the other value's functions behind the present ones.
    void Add(const Delegate& other) {
        Change([&](Targets& list) {
            if (auto added = other.Snapshot()) list.insert(list.end(), added->begin(), added->end());
        });
    }
    template <class T, class F>
    void Add(T* object, F&& function) {
        Add(Delegate(object, std::forward<F>(function)));
    }

    /// Takes the last run of functions away that equals the other value; nothing happens when there is none.
    void Remove(const Delegate& other) {
        auto removed = other.Snapshot();
        if (!removed || removed->empty()) return;
        Change([&](Targets& list) {
            for (size_t at = list.size() + 1; at-- > removed->size();) {
                auto first = list.begin() + (at - removed->size());
                if (!SameTargets(first, removed->begin(), removed->size())) continue;
                list.erase(first, first + removed->size());
                return;
            }
        });
    }
    template <class T, class F>
    void Remove(T* object, F&& function) {
        Remove(Delegate(object, std::forward<F>(function)));
    }

    void Clear() { targets.store(nullptr); }

    /// True when the other value's functions stand here, one behind the other.
    bool Contains(const Delegate& other) const {
        Delegate without = *this;
        without.Remove(other);
        return without.Count() != Count();
    }

    Delegate& operator+=(const Delegate& other) { return Add(other), *this; }
    Delegate& operator-=(const Delegate& other) { return Remove(other), *this; }

    /// True when there is anything left to call.
    explicit operator bool() const {
        if (auto list = Snapshot()) {
            for (auto& target : *list) {
                if (target->Lives()) return true;
            }
        }
        return false;
    }

    /// Calls every function; gives the last one's result, or a default one when there was none.
    R operator()(A... arguments) const {
        auto list = Snapshot();
        if constexpr (std::is_void_v<R>) {
            if (!list) return;
            for (auto& target : *list) {
                if (target->Lives()) target->Call(arguments...);
            }
        } else {
            R result{};
            if (!list) return result;
            for (auto& target : *list) {
                if (target->Lives()) result = target->Call(arguments...);
            }
            return result;
        }
    }

    size_t Count() const {
        auto list = Snapshot();
        return list ? list->size() : 0;
    }

    friend bool operator==(const Delegate& a, const Delegate& b) {
        if (a.Count() != b.Count()) return false;
        return a.Count() == 0 || SameTargets(a.Snapshot()->begin(), b.Snapshot()->begin(), a.Count());
    }

    /// The value for a clone of its owner: see DelegateTarget::ForCopy.
    Delegate ForCopy(const CopyMap& copies) const {
        Delegate result;
        if (auto list = Snapshot()) {
            for (auto& target : *list) {
                if (auto copy = target->ForCopy(copies)) result.Add(Delegate(copy));
            }
        }
        return result;
    }

private:
    template <class F>
    struct Function : Target {
        template <class G>
        explicit Function(G&& function) : function(std::forward<G>(function)) {}
        R Call(A... arguments) const override { return static_cast<R>(function(std::forward<A>(arguments)...)); }
        bool Equals(const Target& other) const override {
            if constexpr (std::is_pointer_v<F>) {
                auto* same = dynamic_cast<const Function*>(&other);
                return same && same->function == function;
            } else {
                return this == &other;
            }
        }
        F function;
    };

    template <class F>
    struct OwnedFunction : Function<F> {
        template <class G>
        OwnedFunction(const Tracked* owner, G&& function) : Function<F>(std::forward<G>(function)), owner(owner) {}
        bool Lives() const override { return owner.Lives(); }
        Life owner;
    };

    template <class T, class M>
    struct Method : Target {
        Method(T* object, M method) : object(object), method(method) {
            if constexpr (std::is_convertible_v<T*, const Tracked*>) owner = Life(object);
        }
        R Call(A... arguments) const override {
            return static_cast<R>((object->*method)(std::forward<A>(arguments)...));
        }
        bool Lives() const override { return !owner.WasGiven() || owner.Lives(); }
        bool Equals(const Target& other) const override {
            auto* same = dynamic_cast<const Method*>(&other);
            return same && same->object == object && same->owner == owner && same->method == method;
        }
        T* object;
        M method;
        Life owner;
    };

    template <class X, class Y>
    static bool SameTargets(X a, Y b, size_t count) {
        for (; count > 0; --count, ++a, ++b) {
            if (*a != *b && !(*a)->Equals(**b)) return false;
        }
        return true;
    }

    std::shared_ptr<const Targets> Snapshot() const { return targets.load(std::memory_order_acquire); }

    template <class Edit>
    void Change(Edit edit) {
        auto before = Snapshot();
        for (;;) {
            auto after = std::make_shared<Targets>(before ? *before : Targets());
            edit(*after);
            if (targets.compare_exchange_weak(before, after->empty() ? nullptr : std::shared_ptr<const Targets>(after)))
                return;
        }
    }

    std::atomic<std::shared_ptr<const Targets>> targets;
};

/// What a control calls, bound by templates and by code. It holds each handler once, however often that is added.
class Handlers : public Delegate<void()> {
public:
    using Delegate::Delegate;
    Handlers(const Delegate& handlers) : Delegate(handlers) {}

    void Add(const Delegate& handler) {
        if (!Contains(handler)) Delegate::Add(handler);
    }
    template <class T, class F>
    void Add(T* object, F&& function) {
        Add(Delegate(object, std::forward<F>(function)));
    }
    Handlers& operator+=(const Delegate& handler) { return Add(handler), *this; }
};

}  // namespace engine
