#pragma once

#include "shell/pools/CodeObjectManager.h"

#include <utility>

namespace game {

/// A pooled object with several owners. It goes back to its pool with the last reference, so no holder ever reaches an
/// object that the pool has handed out again.
class CountedPoolable : public IPoolable {
public:
    void RetainReference() { ++refCount; }
    void ReleaseReference() {
        if (--refCount == 0) CodeObjectManager::GiveBack()(this);
    }
    int RefCount() const { return refCount; }
    bool IsRefAlive() const { return refCount > 0; }

private:
    int refCount = 0;
};

/// One reference to a CountedPoolable, or none.
template <class T>
class Counted {
public:
    Counted(T* object = nullptr) : object(object) {
        if (object) object->RetainReference();
    }
    explicit Counted(Pooled<T> fresh) : Counted(fresh.release()) {}
    Counted(const Counted& other) : Counted(other.object) {}
    Counted(Counted&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    Counted& operator=(Counted other) noexcept {
        std::swap(object, other.object);
        return *this;
    }
    ~Counted() {
        if (object) object->ReleaseReference();
    }

    T* Get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    explicit operator bool() const { return object != nullptr; }
    bool operator==(const Counted&) const = default;

private:
    T* object;
};

}  // namespace game
