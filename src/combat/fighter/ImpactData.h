#pragma once

#include "combat/fighter/CombatantIndex.h"

#include <algorithm>
#include <vector>

namespace game {

/// A buff or debuff that is active on a fighter.
struct ImpactData {
    /// The id of the buff template.
    int32_t ImpactId = 0;
    /// The server's number for this instance.
    int32_t ImpactIndex = 0;
    int32_t TurnLeft = 0;
    std::optional<CombatantIndex> Sender;
    int32_t SkillId = 0;
    bool Fadeout = false;
    int32_t CurStack = 0;

    friend bool operator==(const ImpactData&, const ImpactData&) = default;
};

/// Impacts in the order of their arrival. Several may share an id.
class ImpactDataContainer {
public:
    void Clear() { m_dataList.clear(); }
    void AddImpactData(const ImpactData& impact_data) { m_dataList.push_back(impact_data); }
    // These remove the first match, if there is one.
    void RemoveImpactData(const ImpactData& impact_data) { Remove(std::ranges::find(m_dataList, impact_data)); }
    void RemoveImpactData(int32_t impact_id) {
        Remove(std::ranges::find(m_dataList, impact_id, &ImpactData::ImpactId));
    }

    /// Null if there is none.
    const ImpactData* FindImpactData(int32_t impact_id) const {
        const auto found = std::ranges::find(m_dataList, impact_id, &ImpactData::ImpactId);
        return found == m_dataList.end() ? nullptr : &*found;
    }
    std::vector<ImpactData> FindAllImpactData(int32_t impact_id) const {
        std::vector<ImpactData> found = m_dataList;
        std::erase_if(found, [&](const ImpactData& impact) { return impact.ImpactId != impact_id; });
        return found;
    }
    bool HasImpactData(int32_t impact_id) const { return FindImpactData(impact_id) != nullptr; }
    int GetImpactCount() const { return int(m_dataList.size()); }
    int GetImpactCount(int32_t impact_id) const {
        return int(std::ranges::count(m_dataList, impact_id, &ImpactData::ImpactId));
    }
    const ImpactData& GetImpactData(int index) const { return m_dataList.at(index); }
    const std::vector<ImpactData>& GetDataList() const { return m_dataList; }

private:
    void Remove(std::vector<ImpactData>::iterator found) {
        if (found != m_dataList.end()) m_dataList.erase(found);
    }

    std::vector<ImpactData> m_dataList;
};

}  // namespace game
