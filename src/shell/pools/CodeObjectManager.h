#pragma once

#include "shell/pools/IPoolable.h"

#include <concepts>
#include <memory>
#include <typeinfo>

namespace game {

/// The pools of the running game state for plain objects, such as the effects of abilities: one for each class.
///
///     Pooled<Effect> effect = CodeObjectManager::GetNext<BurnEffect>();
class CodeObjectManager {
public:
    /// Returns an object to its class's pool.
    struct GiveBack {
        void operator()(IPoolable* object) const;
    };

    /// The object that has been free for longest, or a new one. It returns to the pool when its owner drops it.
    template <std::derived_from<IPoolable> T>
    static std::unique_ptr<T, GiveBack> GetNext() {
        std::unique_ptr<IPoolable> free = TakeFree(typeid(T));
        std::unique_ptr<T, GiveBack> next(free ? static_cast<T*>(free.release()) : new T());
        next->OnPoolActivate();
        return next;
    }

    /// How many objects of the class there are, in use or free.
    template <std::derived_from<IPoolable> T>
    static int TotalCount() {
        return TotalCount(typeid(T));
    }

    /// Destroys all free objects, when another game state begins.
    static void Clear();

private:
    static std::unique_ptr<IPoolable> TakeFree(const std::type_info& type);
    static int TotalCount(const std::type_info& type);
};

template <class T>
using Pooled = std::unique_ptr<T, CodeObjectManager::GiveBack>;

/// A class of pooled objects as a value, for callers that choose the class at run time:
///
///     const auto type = isBurning ? PooledType<Effect>::Of<BurnEffect>() : PooledType<Effect>::Of<SlowEffect>();
///     Pooled<Effect> effect = type.GetNext();
template <class Base>
class PooledType {
public:
    template <std::derived_from<Base> T>
    static constexpr PooledType Of() {
        return PooledType(typeid(T), [] { return Pooled<Base>(CodeObjectManager::GetNext<T>()); });
    }

    Pooled<Base> GetNext() const { return getNext(); }
    /// True if the object is of exactly this class.
    bool IsTypeOf(const Base& object) const { return typeid(object) == *type; }
    bool operator==(const PooledType& other) const { return *type == *other.type; }

private:
    constexpr PooledType(const std::type_info& type, Pooled<Base> (*getNext)()) : type(&type), getNext(getNext) {}

    const std::type_info* type;
    Pooled<Base> (*getNext)();
};

}  // namespace game
