#pragma once

#include "combat/fighter/CombatantIndex.h"

#include <algorithm>
#include <vector>

namespace game {

/// A skill button of the event-tree protocol.
struct SkillData {
    int32_t SkillId = 0;
    /// The fighter that owns the skill.
    std::optional<CombatantIndex> Index;
    int32_t Level = 0;
    /// Turns until the skill can be chosen.
    int32_t CoolDown = 0;
    /// The skill can't be chosen: its owner is dead, or an effect forbids it.
    bool DeathStatus = false;
    bool EffectStatus = false;
    /// The slots of the target team that the targeting requires.
    std::vector<int32_t> Required;

    friend bool operator==(const SkillData&, const SkillData&) = default;
};

/// The skill buttons in their order. Lookups give null when there is no match, and pointers last until the list
/// changes.
class SkillDataContainer {
public:
    void Clear() { m_dataList.clear(); }
    void AddSkillData(SkillData skill_data) { m_dataList.push_back(std::move(skill_data)); }
    void RemoveSkillData(const SkillData& skill_data) {
        const auto found = std::ranges::find(m_dataList, skill_data);
        if (found != m_dataList.end()) m_dataList.erase(found);
    }

    SkillData* FindSkillData(int32_t skill_id) {
        return OrNull(std::ranges::find(m_dataList, skill_id, &SkillData::SkillId));
    }
    SkillData* FindSkillData(const CombatantIndex& idx) {
        return OrNull(std::ranges::find(m_dataList, std::optional(idx), &SkillData::Index));
    }
    int GetSkillDataCount() const { return int(m_dataList.size()); }
    SkillData* GetSkillData(int idx) { return idx >= 0 && idx < GetSkillDataCount() ? &m_dataList[idx] : nullptr; }

private:
    SkillData* OrNull(std::vector<SkillData>::iterator found) { return found == m_dataList.end() ? nullptr : &*found; }

    std::vector<SkillData> m_dataList;
};

}  // namespace game
