#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <deque>
#include <iterator>
#include <list>
#include <stdexcept>
#include <utility>
#include <vector>

/// Standard containers with the game's names for their operations. None of them is thread-safe.
namespace QZ::Collections {

/// First in, first out. The front is at 0. Peek and Dequeue throw std::out_of_range when it is empty.
template <class T>
class Queue : public std::deque<T> {
public:
    void Enqueue(T item) { this->push_back(std::move(item)); }
    const T& Peek() const { return this->at(0); }
    T Dequeue() {
        T item = std::move(this->at(0));
        this->pop_front();
        return item;
    }
};

/// Last in, first out. The top is at the end. Peek and Pop throw std::out_of_range when it is empty.
template <class T>
class Stack : public std::vector<T> {
public:
    void Push(T item) { this->push_back(std::move(item)); }
    const T& Peek() const { return this->at(this->size() - 1); }
    T Pop() {
        T item = std::move(this->at(this->size() - 1));
        this->pop_back();
        return item;
    }
    /// The top comes first.
    std::vector<T> ToArray() const { return {this->rbegin(), this->rend()}; }
};

/// A queue that takes items anywhere. Peek and Dequeue throw std::out_of_range when it is empty.
template <class T>
class FastQueue : public std::list<T> {
public:
    void Enqueue(T item) { this->push_back(std::move(item)); }
    const T& Peek() const { return *At(0, this->size()); }
    T Dequeue() {
        T item = Peek();
        this->pop_front();
        return item;
    }
    /// Inserts before the item at the position; several items keep their order.
    void Insert(size_t position, T item) { this->insert(At(position, this->size() + 1), std::move(item)); }
    template <class Items>
    void InsertRange(size_t position, const Items& items) {
        this->insert(At(position, this->size() + 1), std::begin(items), std::end(items));
    }
    std::vector<T> ToArray() const { return {this->begin(), this->end()}; }

private:
    typename std::list<T>::const_iterator At(size_t position, size_t end) const {
        if (position >= end) throw std::out_of_range("invalid index");
        return std::next(this->begin(), position);
    }
};

template <class T1, class T2>
struct Tuple {
    T1 Item1;
    T2 Item2;
};

/// A ring buffer that drops the oldest entry when it is full. It holds one entry less than it has slots.
class CircularBuffer {
public:
    explicit CircularBuffer(size_t slots) : slots(slots) {}

    void Push(Value entry) {
        entries.push_back(std::move(entry));
        if (entries.size() == slots) entries.pop_front();
    }
    size_t Count() const { return entries.size(); }
    void Clear() { entries.clear(); }
    /// The oldest comes first.
    std::vector<Value> ToArray() const { return {entries.begin(), entries.end()}; }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    size_t slots;
    std::deque<Value> entries;
};

}  // namespace QZ::Collections
