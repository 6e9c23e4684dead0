#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

namespace game {

/// A feature's own data, kept up to date by GameDataLumoxManager.
class INodeData {
public:
    virtual ~INodeData() = default;

    /// Takes the value at its path in place of all that it had.
    virtual void OnUpdate(const Value& obj) = 0;
    /// Takes over what the value holds, and keeps the rest.
    virtual void OnMerge(const Value& obj) = 0;
    /// The server has deleted it, or the player has left.
    virtual void CleanUp() = 0;
};

}  // namespace game
