/*
 * Keeps the guide rows by id and follows their next_id, fore_id and rollback_id to answer where a
 * guide goes on or back to. The registered reader calls InitConfigData, which refills the map and
 * then looks for the last forced step. Rows are shared and const, so one that a caller holds
 * outlives a reload.
 */
#include "features/guide/GuideTable.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::GuideManager, &GuideTable::InitConfigData);

GuideTable& GuideTable::Instance() {
    static Global<GuideTable> table;
    return *table;
}

void GuideTable::InitConfigData(const VQ::DataCache::ConditionGuide& tables) {
    m_GuideTable.clear();
    m_StepEndId = 0;
    if (!tables.Guide()) return;
    for (const auto* info : *tables.Guide()) {
        const auto row = std::make_shared<const GuideStepData>(GuideStepData::From(*info));
        const bool isNew = m_GuideTable.insert_or_assign(row->guide_id, row).second;
        // The later row has already replaced the earlier one in the map.
        if (!isNew) Debug::LogError("Multi guide id for ==={0}", row->guide_id);
        if (row->fore_id == 0) m_StepStartId = row->guide_id;
        if (row->type == GuideStepData::kForced) END_LEVEL = std::max(END_LEVEL, row->level);
    }
    // This must follow the loop, since it walks the chain through the finished map.
    m_StepEndId = FindEndId();
}

// If 1 and 2 are forced and 3 is open, the result is 2. The limit ends the walk if next_id leads
// in a circle.
int32_t GuideTable::FindEndId() const {
    constexpr int kMostLinks = 200;
    GuideRow row = GetStep(m_StepStartId);
    for (int links = 0; row && links < kMostLinks; ++links) {
        const GuideRow next = GetStep(row->next_id);
        if (next && row->type == GuideStepData::kForced && next->type != GuideStepData::kForced) return row->guide_id;
        row = next;
    }
    return 0;
}

GuideRow GuideTable::GetStep(int32_t id) const {
    const auto found = m_GuideTable.find(id);
    if (found != m_GuideTable.end()) return found->second;
    if (id != 0) Debug::LogWarning("No step data for GuideID={0}", id);
    return nullptr;
}

GuideRow GuideTable::GetNextStep(int32_t id) const {
    const GuideRow row = GetStep(id);
    return row && row->next_id != 0 ? GetStep(row->next_id) : nullptr;
}

int32_t GuideTable::GetRollBackId(int32_t id) const {
    const GuideRow row = GetStep(id);
    return row ? row->rollback_id : 0;
}

// If rows 3, 4 and 5 follow each other with the rollback ids 1, 3 and 3, row 5 gives 1: row 4
// shares its save point, and row 3 is the first that differs.
int32_t GuideTable::GetLastRollBackId(int32_t id) const {
    constexpr int kMostRows = 20;
    const GuideRow row = GetStep(id);
    if (!row) return 0;
    GuideRow earlier = GetStep(row->fore_id);
    for (int rows = 0; earlier && rows < kMostRows; ++rows) {
        if (earlier->rollback_id != row->rollback_id) return earlier->rollback_id;
        earlier = GetStep(earlier->fore_id);
    }
    return row->rollback_id;
}

}  // namespace game
