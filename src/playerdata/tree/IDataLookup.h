#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// Listens to changes in the player's data, see DataLookupsCache::AddLookup. Its destructor removes it from there.
class IDataLookup {
public:
    virtual ~IDataLookup();

    /// A path has changed. Of a table, the value only has the entries that have arrived; read the path for all of them.
    virtual void OnLookupUpdate(const std::string& dataID, const Value& value) = 0;
    /// While either of these is false, OnLookupUpdate isn't called.
    virtual bool AllowLookupUpdate() const { return true; }
    virtual bool ActiveInHierarchy() const { return true; }
};

}  // namespace game
