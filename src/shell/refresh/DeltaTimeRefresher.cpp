/*
 * Raises a number in the cached player data by one step whenever its time comes. Init reads the
 * rule and the time of the next step; Process looks that time up again as long as it is unknown.
 */
#include "shell/refresh/DeltaTimeRefresher.h"

#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <algorithm>

namespace game {

namespace Dot = QZ::Dot;

void DeltaTimeRefresher::Init(const Table& rule) {
    m_dataPath = Dot::String("data_path", rule, m_dataPath);
    m_timePath = Dot::String("time_path", rule, m_timePath);
    m_min = Dot::Integer("min", rule, m_min);
    m_max = Dot::Integer("max", rule, m_max);
    m_offset = Dot::Integer("offset", rule, m_offset);
    m_delta = Dot::Integer("delta", rule, m_delta);
    m_nextRequestTime = ReadNextRequestTime();
}

// Gives 0 if the path has no time, which makes Process retry. A stored time below 1 starts a full
// interval from now.
int64_t DeltaTimeRefresher::ReadNextRequestTime() const {
    int64_t time = 0;
    if (!DataLookupsCache::Instance().SearchDataByID(m_timePath, time)) return 0;
    return time < 1 ? int64_t{QZ::Time::Now()} + m_delta : time;
}

void DeltaTimeRefresher::Process() {
    if (m_offset == 0 || m_delta <= 0) return;
    if (m_nextRequestTime == 0) m_nextRequestTime = ReadNextRequestTime();
    if (m_nextRequestTime == 0 || QZ::Time::Now() < m_nextRequestTime) return;
    // Adding to the due time, not to now, lets later calls catch up.
    m_nextRequestTime += m_delta;

    auto& data = DataLookupsCache::Instance();
    int32_t value = 0;
    // Purchases may exceed the maximum; growth stops at it.
    if (!data.SearchDataByID(m_dataPath, value) || value >= m_max) return;
    // With value 95, offset 10 and maximum 100, the result is 100.
    const int64_t grown = std::min<int64_t>(int64_t{value} + m_offset, m_max);
    data.CacheData(m_dataPath, std::max<int64_t>(grown, m_min));
}

}  // namespace game
