#pragma once

#include <atomic>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

namespace engine {

class Tracked;

/// Tells all references to an object whether it still lives. Slots are reused but never freed; the generation tells the
/// objects that have used a slot apart.
struct LifeSlot {
    std::atomic<Tracked*> object{nullptr};
    std::atomic<uint32_t> generation{0};
};

/// Base of objects whose references (Ref) and callbacks (Delegate) notice that they are destroyed.
class Tracked {
public:
    Tracked();
    virtual ~Tracked();
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

    /// Makes every reference null before the memory is freed, also references that are made later.
    void EndLife();

private:
    friend class Life;
    LifeSlot* slot;
};

/// A weak reference to a Tracked object.
class Life {
public:
    Life() = default;
    explicit Life(const Tracked* object)
        : slot(object ? object->slot : nullptr),
          generation(slot ? slot->generation.load(std::memory_order_relaxed) : 0) {}

    /// The object, or null when it is gone or there never was one.
    Tracked* Get() const {
        return slot && slot->generation.load(std::memory_order_acquire) == generation
                   ? slot->object.load(std::memory_order_relaxed)
                   : nullptr;
    }
    bool Lives() const { return Get() != nullptr; }

    /// True when an object was given, whether or not it lives.
    bool WasGiven() const { return slot != nullptr; }

    /// Identity that outlasts the object, for keys and comparisons.
    auto operator<=>(const Life&) const = default;
    size_t Hash() const { return reinterpret_cast<size_t>(slot) * 31 + generation; }

private:
    const LifeSlot* slot = nullptr;
    uint32_t generation = 0;
};

/// The Life of an object that is Tracked, also when the pointer is to an interface. Empty if the object isn't Tracked.
template <class T>
Life LifeOf(T* object) {
    if constexpr (std::is_convertible_v<T*, const Tracked*>) {
        return Life(object);
    } else {
        return Life(dynamic_cast<const Tracked*>(object));
    }
}

/// Thrown when an object is used through a reference that reads as none.
class DeadReference : public std::logic_error {
public:
    using std::logic_error::logic_error;
};

[[noreturn]] void ThrowDeadReference(const std::type_info& type);

}  // namespace engine
