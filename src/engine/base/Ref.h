#pragma once

#include "engine/base/Tracked.h"

#include <concepts>
#include <cstddef>
#include <string_view>

namespace engine {

/// The one way to keep a scene object, component or asset. It doesn't keep the object alive: once that is destroyed,
/// every reference to it is null. T may be an interface that the object implements.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object), life(LifeOf(object)) {}

    template <class Other>
        requires(!std::same_as<Other, T> && std::convertible_to<Other*, T*>)
    Ref(const Ref<Other>& other) : object(other.Get()), life(other.GetLife()) {}

    /// The object, or null when it is gone.
    T* Get() const { return life.Lives() ? object : nullptr; }
    explicit operator bool() const { return life.Lives(); }

    /// Using a dead reference throws; the frame loop catches it, logs it and goes on.
    T* operator->() const {
        if (!life.Lives()) ThrowDeadReference(typeid(T));
        return object;
    }
    T& operator*() const { return *operator->(); }

    const Life& GetLife() const { return life; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
    /// An order for keys: it stays when an object dies.
    friend bool operator<(const Ref& a, const Ref& b) { return a.life < b.life; }

private:
    T* object = nullptr;
    Life life;
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return ref.GetLife().Hash(); }
};
