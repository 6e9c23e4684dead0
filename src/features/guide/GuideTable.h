#pragma once

#include "features/guide/GuideStepData.h"

#include <map>
#include <memory>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

using GuideRow = std::shared_ptr<const GuideStepData>;

/// The rows of both step guides, as one chain: the forced steps, then the open ones. Unlike the guides' progress, the
/// table is kept when the account changes.
class GuideTable {
public:
    static GuideTable& Instance();

    void InitConfigData(const VQ::DataCache::ConditionGuide& tables);

    /// Returns null for an unknown id, and logs a warning unless the id is 0.
    GuideRow GetStep(int32_t id) const;
    GuideRow GetNextStep(int32_t id) const;
    int32_t GetRollBackId(int32_t id) const;
    /// The save point before this step's own.
    int32_t GetLastRollBackId(int32_t id) const;

    int32_t StepStartId() const { return m_StepStartId; }
    /// The last forced step; 0 if no open step follows it.
    int32_t StepEndId() const { return m_StepEndId; }
    /// The highest level that a forced step requires.
    int32_t EndLevel() const { return END_LEVEL; }

private:
    int32_t FindEndId() const;

    std::map<int32_t, GuideRow> m_GuideTable;
    int32_t m_StepStartId = 0;
    int32_t m_StepEndId = 0;
    int32_t END_LEVEL = 1;
};

}  // namespace game
