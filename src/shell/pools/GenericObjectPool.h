#pragma once

#include <concepts>
#include <deque>
#include <memory>
#include <utility>

namespace game {

/// A pool of plain objects for one owner. Objects aren't reset between uses. Nothing uses it yet.
template <std::default_initializable T>
class GenericObjectPool {
public:
    /// Creates this many objects in advance.
    void Register(int amount = 1) {
        for (int i = 0; i < amount; ++i) PutBack(std::make_unique<T>());
    }
    /// The object that has been free for longest, or a new one.
    std::unique_ptr<T> GetNext() {
        if (free.empty()) Register();
        auto next = std::move(free.front());
        free.pop_front();
        return next;
    }
    void PutBack(std::unique_ptr<T> object) { free.push_back(std::move(object)); }

private:
    std::deque<std::unique_ptr<T>> free;
};

}  // namespace game
