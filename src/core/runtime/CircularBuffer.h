#pragma once

#include "core/Names.h"
#include "engine/base/system/Log.h"

#include <utility>
#include <vector>

namespace QZ {

/// A ring buffer of fixed size that refuses new items when it is full. Collections::CircularBuffer drops the oldest
/// item instead.
template <class T>
class CircularBuffer {
public:
    explicit CircularBuffer(int size) : slots(size) {}

    int BufferSize() const { return static_cast<int>(slots.size()); }
    int Count() const { return count; }

    /// False, with a warning, when the ring is full.
    bool Enqueue(T item) {
        if (count == BufferSize()) {
            LogWarning("Enqueue called on Full Buffer");
            return false;
        }
        slots[head] = std::move(item);
        head = (head + 1) % BufferSize();
        ++count;
        return true;
    }
    /// The oldest item; a default one, with a warning, when there is none.
    T Dequeue() {
        if (count == 0) {
            LogWarning("Dequeue called on Empty Buffer");
            return T();
        }
        --count;
        return std::exchange(slots[std::exchange(tail, (tail + 1) % BufferSize())], T());
    }
    T Peek() const {
        if (count > 0) return slots[tail];
        LogWarning("Peek on empty Buffer");
        return T();
    }

    /// 0 is the newest item, Count() - 1 the oldest.
    const T& operator[](int position) const {
        if (position >= 0 && position < count) return slots[(head - position - 1 + BufferSize()) % BufferSize()];
        LogError("Item out of range, returning head index.");
        return slots[head];
    }
    /// Writes a slot of the ring, wherever the oldest and the newest item are.
    void SetSlot(int slot, T item) { slots.at(slot) = std::move(item); }

    /// The oldest item comes first.
    std::vector<T> ToArray() const {
        std::vector<T> items;
        for (int i = 0; i < count; ++i) items.push_back(slots[(tail + i) % BufferSize()]);
        return items;
    }
    bool Contains(const T& item) const {
        for (int i = 0; i < count; ++i) {
            if (slots[(tail + i) % BufferSize()] == item) return true;
        }
        return false;
    }
    void Reset() { head = tail = count = 0; }

private:
    std::vector<T> slots;
    int head = 0;  ///< where the next item goes
    int tail = 0;  ///< the oldest item
    int count = 0;
};

}  // namespace QZ
