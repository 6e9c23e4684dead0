/*
 * Answers for one VIP level how many uses a privilege gives, whether it is unlocked, and what is
 * new since the level below. Numbers, unlocks and earning bonuses are kept in three dictionaries;
 * GetChanges walks them in that order and lets VIPTemplateManager compare each key with the
 * previous level.
 */
#include "playerdata/vip/VIPPrivilege.h"

#include "core/runtime/Debug.h"
#include "playerdata/vip/VIPTemplateManager.h"

namespace game {

using namespace QZ;

int32_t VIPPrivilege::PrivilegeCount() const {
    return int32_t(NumAddTypeDic.Size() + FuncUnlockTypeDic.Size() + EarningAddTypeDic.Size());
}

int32_t VIPPrivilege::GetTotalNum(const std::string& key) const {
    const int32_t* count = NumAddTypeDic.Find(key);
    if (!count) Debug::LogError("vip NumAddTypeDic not ContainsKey(key) key={0}", key);
    return count ? *count : 0;
}

bool VIPPrivilege::GetIsOpen(const std::string& key) const {
    const int32_t* unlock = FuncUnlockTypeDic.Find(key);
    if (!unlock) Debug::LogError("vip FuncUnlockTypeDic not ContainsKey(key) key={0}", key);
    if (unlock && *unlock >= 0) Debug::LogError("FuncUnlockTypeDic[key]  value>=0");
    // With -10 for locked and -1 for unlocked, a value above -10 counts as open, even one of 0 or
    // more, which is logged too.
    return unlock && *unlock > kLocked;
}

std::vector<std::pair<std::string, int32_t>> VIPPrivilege::GetChanges() const {
    if (Level <= 0) {
        Debug::LogError("GetIsNeedShow vipLevel<=0");
        return {};
    }
    const auto front = VIPTemplateManager::Instance().GetTemplate(Level - 1);
    if (!front) return {};
    std::vector<std::pair<std::string, int32_t>> changes;
    for (const Entries* entries : {&NumAddTypeDic, &FuncUnlockTypeDic, &EarningAddTypeDic}) {
        for (const auto& entry : *entries) {
            if (VIPTemplateManager::GetIsNeedShow(*front, *this, entry.first)) changes.push_back(entry);
        }
    }
    return changes;
}

}  // namespace game
