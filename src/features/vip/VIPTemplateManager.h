#pragma once

#include "features/vip/VIPPrivilege.h"
#include "gamedata/templates/Templates.h"

namespace engine {
class TextWidget;
}

namespace VQ::DataCache {
struct ConditionVip;
}

namespace game {

/// The privileges of each VIP level. Calls without a level take the player's; an unknown level or key logs an error and
/// gives 0, false or null.
///
///     const int32_t fights = VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::ArenaTimes);
class VIPTemplateManager {
public:
    static VIPTemplateManager& Instance();
    void InitTemplateFromCache(const VQ::DataCache::ConditionVip& tables);

    std::shared_ptr<const VIPPrivilege> GetTemplate(int32_t vipLevel) const;
    int32_t GetVipLevelUpperLimit() const;
    /// The diamonds to top up in total for a level.
    int32_t GetNeedChargeNum(int32_t vipLevel) const;

    int32_t GetTotalNum(const std::string& key) const;
    int32_t GetTotalNum(int32_t vipLevel, const std::string& key) const;
    bool GetIsOpen(const std::string& key) const;
    bool GetIsOpen(int32_t vipLevel, const std::string& key) const;
    /// The lowest level that unlocks the key; the top level if none does.
    int32_t GetOpenLevel(const std::string& key) const;

    /// Today's uses; known for bounty tasks, free refining and buying gold.
    static int32_t GetUsedNum(const std::string& key);
    /// Today's remaining uses; known for buying gold.
    int32_t GetResidueNum(const std::string& key) const;
    /// Writes "remaining/total".
    void SetVipResidueNum(const std::string& key, int32_t usedNum, TextWidget& label) const;

    /// Whether the VIP screen lists the key as new at cur, compared with the level below.
    static bool GetIsNeedShow(const VIPPrivilege& front, const VIPPrivilege& cur, const std::string& key);

private:
    /// By level.
    Templates<VIPPrivilege> PrivilegeList;
};

}  // namespace game
