#include "ui/common/labels/MiddleWareDataLookup.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(MiddleWareDataLookup, OnChangedEvent, OnUpdateEvent, IgnoreNull)

void MiddleWareDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (dataID.empty() || (!value && IgnoreNull)) return;
    // A copy, since the player's data changes its tables in place.
    const Value seen = DataLookupsCache::CloneData(value);
    const auto known = m_values.find(dataID);
    const bool hasChanged = known == m_values.end() || known->second != seen;
    m_values[dataID] = seen;
    if (hasChanged) OnChangedEvent(this, dataID);
    OnUpdateEvent(this, dataID);
}

}  // namespace game
