#pragma once

#include "engine/base/Tracked.h"

#include <atomic>
#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

class CopyMap;

/// One function that a delegate calls, and what it is bound to; DelegateTarget adds the signature.
class AnyTarget {
public:
    virtual ~AnyTarget() = default;
    /// False once the object that the function belongs to is gone.
    virtual bool Lives() const { return true; }
    virtual bool Equals(const AnyTarget& other) const { return this == &other; }
    /// What a clone of the delegate's owner gets: handlers bound by a template are bound anew, others stay behind.
    virtual std::shared_ptr<const AnyTarget> ForCopy(const CopyMap&) const { return nullptr; }
};

/// True for a Task, which would never start if a callback gave it to nobody.
template <class T>
concept NeedsStart = requires { typename T::promise_type; };

template <class R, class... A>
class DelegateTarget : public AnyTarget {
public:
    virtual R Call(A... arguments) const = 0;
};

/// The functions of a delegate, and all that doesn't depend on their signature.
class AnyDelegate {
public:
    AnyDelegate() = default;
    AnyDelegate(const AnyDelegate& other);
    AnyDelegate& operator=(const AnyDelegate& other);

    /// True when there is anything left to call.
    explicit operator bool() const { return Count() > 0; }
    /// How many functions there are to call.
    size_t Count() const;
    void Clear();

protected:
    using Targets = std::vector<std::shared_ptr<const AnyTarget>>;

    explicit AnyDelegate(std::shared_ptr<const AnyTarget> target);
    /// Takes ownership. A shared_ptr for each type of target would make lambdas dominate the compile time.
    explicit AnyDelegate(const AnyTarget* newTarget);

    std::shared_ptr<const Targets> Snapshot() const;
    void AddAll(const AnyDelegate& other);
    void RemoveLast(const AnyDelegate& other);
    bool HasAll(const AnyDelegate& other) const;
    void AddCopies(const AnyDelegate& other, const CopyMap& copies);
    bool Equals(const AnyDelegate& other) const;

private:
    class Lock;

    static Targets Living(const std::shared_ptr<const Targets>& list);
    template <class Edit>
    void Change(Edit edit);

    /// Only accessed under the lock. Some standard libraries have a std::atomic<std::shared_ptr> with too weak a memory
    /// order for ARM.
    std::shared_ptr<const Targets> targets;
    mutable std::atomic_flag isLocked;
};

template <class Signature>
class Delegate;

/// A callback value: any number of functions, called in the order in which they were added.
///
/// It is called over a snapshot, so functions may be added and removed meanwhile, from any thread. Two values are equal
/// when they hold the same methods of the same objects, so "remove, then add" leaves one. Functions whose object is
/// destroyed are skipped, so nobody has to unsubscribe.
template <class R, class... A>
class Delegate<R(A...)> : public AnyDelegate {
public:
    using Target = DelegateTarget<R, A...>;

    Delegate() = default;
    Delegate(std::nullptr_t) {}

    /// A function or lambda of its own; it equals only copies of this value.
    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Delegate> &&
                 std::is_invocable_r_v<R, const std::decay_t<F>&, A...>)
    Delegate(F&& function) : AnyDelegate(FunctionTarget(std::forward<F>(function))) {}

    /// A method of an object. One that isn't Tracked must outlive the delegate.
    template <class T, class C, class M>
        requires(std::derived_from<T, C> && std::is_member_function_pointer_v<M C::*>)
    Delegate(T* object, M C::* method)
        : AnyDelegate(new Method<std::conditional_t<std::is_const_v<T>, const C, C>, M C::*>(
              object, LifeOfObject(object), method)) {}

    /// A lambda that is skipped once its owner is gone.
    template <class F>
        requires std::is_invocable_r_v<R, const std::decay_t<F>&, A...>
    Delegate(const Tracked* owner, F&& function)
        : AnyDelegate(new OwnedFunction<std::decay_t<F>>(owner, std::forward<F>(function))) {}

    explicit Delegate(std::shared_ptr<const Target> target) : AnyDelegate(std::move(target)) {}

    /// Adds the other value's functions behind the present ones.
    void Add(const Delegate& other) { AddAll(other); }
    template <class T, class F>
    void Add(T* object, F&& function) {
        AddAll(Delegate(object, std::forward<F>(function)));
    }

    /// Takes the last run of functions away that equals the other value; nothing happens when there is none.
    void Remove(const Delegate& other) { RemoveLast(other); }
    template <class T, class F>
    void Remove(T* object, F&& function) {
        RemoveLast(Delegate(object, std::forward<F>(function)));
    }

    /// True when the other value's functions stand here, one behind the other.
    bool Contains(const Delegate& other) const { return HasAll(other); }

    Delegate& operator+=(const Delegate& other) {
        Add(other);
        return *this;
    }
    Delegate& operator-=(const Delegate& other) {
        Remove(other);
        return *this;
    }

    /// Calls every function; gives the last one's result, or a default one when there was none.
    R operator()(A... arguments) const {
        // The delegate itself may be gone before the last function returns.
        auto list = Snapshot();
        if constexpr (std::is_void_v<R>) {
            if (!list) return;
            for (auto& target : *list) {
                if (target->Lives()) static_cast<const Target&>(*target).Call(arguments...);
            }
        } else {
            R result{};
            if (!list) return result;
            for (auto& target : *list) {
                if (target->Lives()) result = static_cast<const Target&>(*target).Call(arguments...);
            }
            return result;
        }
    }

    friend bool operator==(const Delegate& a, const Delegate& b) { return a.Equals(b); }

    /// The value for a clone of its owner: see AnyTarget::ForCopy.
    Delegate ForCopy(const CopyMap& copies) const {
        Delegate result;
        result.AddCopies(*this, copies);
        return result;
    }

private:
    template <class F>
    struct Function : Target {
        template <class G>
        explicit Function(G&& function) : function(std::forward<G>(function)) {}
        R Call(A... arguments) const override {
            static_assert(!std::is_void_v<R> || !NeedsStart<std::invoke_result_t<const F&, A...>>,
                          "let the callback start its task");
            return static_cast<R>(function(std::forward<A>(arguments)...));
        }
        bool Equals(const AnyTarget& other) const override {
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

    template <class C, class M>
    struct Method : Target {
        Method(C* object, Life life, M method) : object(object), life(life), method(method) {}
        R Call(A... arguments) const override {
            static_assert(!std::is_void_v<R> || !NeedsStart<std::invoke_result_t<M, C*, A...>>,
                          "let the callback start its task");
            return static_cast<R>((object->*method)(std::forward<A>(arguments)...));
        }
        bool Lives() const override { return life.WasGiven() ? life.Lives() : object != nullptr; }
        bool Equals(const AnyTarget& other) const override {
            auto* same = dynamic_cast<const Method*>(&other);
            return same && same->object == object && same->life == life && same->method == method;
        }
        C* object;
        Life life;
        M method;
    };

    /// None for an empty callback of another kind, such as a null pointer or an empty std::function.
    template <class F>
    static const Target* FunctionTarget(F&& function) {
        if constexpr (!std::is_empty_v<std::decay_t<F>> && requires { function == nullptr; }) {
            if (function == nullptr) return nullptr;
        }
        return new Function<std::decay_t<F>>(std::forward<F>(function));
    }

    template <class T>
    static Life LifeOfObject(T* object) {
        if constexpr (std::is_polymorphic_v<T>) {
            return LifeOf(object);
        } else {
            return {};
        }
    }
};

/// The handlers of a control, bound by templates and by code. Each handler is called once, however often it was added.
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
    Handlers& operator+=(const Delegate& handler) {
        Add(handler);
        return *this;
    }
};

}  // namespace engine
