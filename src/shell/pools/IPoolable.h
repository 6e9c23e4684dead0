#pragma once

namespace game {

/// What a pool keeps for the next who needs it, instead of destroying it.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    /// The pool hands it out.
    virtual void OnPoolActivate() {}
    /// The pool has it back.
    virtual void OnPoolDeactivate() {}
};

}  // namespace game
