#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// Whoever wants to hear of changes in the player's data, see DataLookupsCache::AddLookup. It is unbound by itself when
/// it is destroyed.
class IDataLookup {
public:
    virtual ~IDataLookup();

    /// A path has changed. For a table the value holds only what has arrived; read the path for the whole.
    virtual void OnLookupUpdate(const std::string& dataID, const Value& value) = 0;
    /// While one of these is false, nothing is told.
    virtual bool AllowLookupUpdate() const { return true; }
    virtual bool ActiveInHierarchy() const { return true; }
};

}  // namespace game
