#pragma once

namespace game {

/// An object that a pool reuses instead of destroying it.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    /// Called when the pool hands the object out.
    virtual void OnPoolActivate() {}
    /// Called when the pool has the object back.
    virtual void OnPoolDeactivate() {}
};

}  // namespace game
