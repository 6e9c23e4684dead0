#pragma once

#include "gamedata/templates/tables/Templates.h"
#include "playerdata/vip/VIPPrivilege.h"

namespace engine {
class TextWidget;
}

namespace VQ::DataCache {
struct ConditionVip;
}

namespace game {

/// The privileges of each VIP level. Methods without a level use the player's. For an unknown level or key, all log an
/// error and return 0, false or null.
///
///     const int32_t fights = VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::ArenaTimes);
class VIPTemplateManager {
public:
    static VIPTemplateManager& Instance();
    void InitTemplateFromCache(const VQ::DataCache::ConditionVip& tables);

    std::shared_ptr<const VIPPrivilege> GetTemplate(int32_t vipLevel) const;
    int32_t GetVipLevelUpperLimit() const;
    /// The total amount of diamonds to top up for this level.
    int32_t GetNeedChargeNum(int32_t vipLevel) const;

    int32_t GetTotalNum(const std::string& key) const;
    int32_t GetTotalNum(int32_t vipLevel, const std::string& key) const;
    bool GetIsOpen(const std::string& key) const;
    bool GetIsOpen(int32_t vipLevel, const std::string& key) const;
    /// The lowest level that unlocks the privilege, or the highest level if none does.
    int32_t GetOpenLevel(const std::string& key) const;

    /// The number of uses today. Only supports bounty tasks, free refining and buying gold.
    static int32_t GetUsedNum(const std::string& key);
    /// The number of remaining uses today. Only supports buying gold.
    int32_t GetResidueNum(const std::string& key) const;
    /// Writes "remaining/total".
    void SetVipResidueNum(const std::string& key, int32_t usedNum, TextWidget& label) const;

    /// True if the VIP screen lists the privilege as new at the level cur, compared with the previous level.
    static bool GetIsNeedShow(const VIPPrivilege& front, const VIPPrivilege& cur, const std::string& key);

private:
    /// Indexed by level.
    Templates<VIPPrivilege> PrivilegeList;
};

}  // namespace game
