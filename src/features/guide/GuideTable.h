#pragma once

#include "features/guide/GuideStepData.h"

#include <map>
#include <memory>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

using GuideRow = std::shared_ptr<const GuideStepData>;

/// The chain of rows that both step guides follow: the forced steps, then the open ones. Unlike the guides' progress,
/// it outlasts a change of account.
class GuideTable {
public:
    static GuideTable& Instance();

    void InitConfigData(const VQ::DataCache::ConditionGuide& tables);

    /// Null when there is none; with a warning unless the id is 0.
    GuideRow GetStep(int32_t id) const;
    GuideRow GetNextStep(int32_t id) const;
    int32_t GetRollBackId(int32_t id) const;
    /// The save point before the one of this step.
    int32_t GetLastRollBackId(int32_t id) const;

    int32_t StepStartId() const { return m_StepStartId; }
    /// The last forced step; 0 when the chain has no open step behind it.
    int32_t StepEndId() const { return m_StepEndId; }
    /// The highest level that a forced step asks for.
    int32_t EndLevel() const { return END_LEVEL; }

private:
    int32_t FindEndId() const;

    std::map<int32_t, GuideRow> m_GuideTable;
    int32_t m_StepStartId = 0;
    int32_t m_StepEndId = 0;
    int32_t END_LEVEL = 1;
};

}  // namespace game
