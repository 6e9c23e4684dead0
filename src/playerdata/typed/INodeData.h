#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

namespace game {

/// A feature's own data, kept up to date by GameDataLumoxManager.
class INodeData {
public:
    virtual ~INodeData() = default;

    /// Replaces all data by the value at its path.
    virtual void OnUpdate(const Value& obj) = 0;
    /// Updates the fields that the value has, and keeps the others.
    virtual void OnMerge(const Value& obj) = 0;
    /// The server has removed the data, or the session has ended.
    virtual void CleanUp() = 0;
};

}  // namespace game
