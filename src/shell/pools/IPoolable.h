#pragma once

namespace game {

/// An object that a pool reuses instead of destroying it.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    /// The pool hands it out.
    virtual void OnPoolActivate() {}
    /// The pool has it back.
    virtual void OnPoolDeactivate() {}
};

}  // namespace game
