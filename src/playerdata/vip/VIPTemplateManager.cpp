/*
 * Holds the VIP levels read from the game's tables and answers what a level offers, what it costs
 * and how much of a daily limit is left. InitTemplateFromCache fills the list. Queries for a given
 * level go through GetTemplate, which logs a level out of range, so they only have to handle null.
 * The methods without a level take the player's from BalanceResourceUtil, and the used counts come
 * from DataLookupsCache.
 */
#include "playerdata/vip/VIPTemplateManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/schema/Vip.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/tables/Rows.h"
#include "gamedata/templates/tables/TableReader.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <algorithm>

namespace game {

using namespace QZ;
using namespace VIPPrivilegeKey;

// Shared by GetUsedNumPath and GetResidueNum, so both read the same counter.
static constexpr char kBoughtGoldPath[] = "limit_state.buy_limit.gold.current";

static const TableReader reader(Reader::VIPTemplateManager, &VIPTemplateManager::InitTemplateFromCache);

VIPTemplateManager& VIPTemplateManager::Instance() {
    static Global<VIPTemplateManager> instance;
    return *instance;
}

static VIPPrivilege ParseTemplate(const VQ::DataCache::VipInfo& row) {
    // Turns the flags into numbers, so that unlocks fit the same Entries type as the counts and
    // GetChanges can walk the three dictionaries alike.
    const auto unlock = [](bool isOpen) { return isOpen ? VIPPrivilege::kUnlocked : VIPPrivilege::kLocked; };
    // Within a dictionary, the order of the entries here is the order in which GetChanges returns
    // them.
    return {.Level = row.Level(),
            .TotalHc = row.TotalHc(),
            .NumAddTypeDic = {{BountyTaskTimes, row.BountyTaskTimes()},
                              {BuyVigorTimes, row.BuyVigorTimes()},
                              {BuyGoldTimes, row.BuyGoldTimes()},
                              {ArenaTimes, row.ArenaTimes()},
                              {FreeRefiningTimes, row.FreeRefiningTimes()},
                              {EscortAndRobTimes, row.EscortAndRobTimes()},
                              {RedNameAttackTimes, row.RedNameAttackTimes()},
                              {RedNameRemovalTimes, row.RedNameRemovalTimes()},
                              {EscortRefreshTimes, row.EscortRefreshTimes()},
                              {EscortHelpTimes, row.EscortHelpTimes()},
                              {EscortReinforceTimes, row.EscortReinforceTimes()},
                              {ResignInTimes, row.ResignInTimes()},
                              {InfiniteChallengeResetTimes, row.InfiniteChallengeResetTimes()},
                              {VipReward, row.DailyHcReward()}},
            .FuncUnlockTypeDic = {{IsMysteryShopShow, unlock(row.IsMysteryShopShow())},
                                  {CanBlitzTenTimes, unlock(row.CanBlitzTenTimes())},
                                  {IsCanQuickRefining, unlock(row.IsCanQuickRefining())}},
            .EarningAddTypeDic = {{ExpeditionRating, row.ExpeditionRating()}},
            .GiftItemId = flatbuffers::GetString(row.GiftItemId()),
            .GiftPrice = row.GiftPrice()};
}

void VIPTemplateManager::InitTemplateFromCache(const VQ::DataCache::ConditionVip& tables) {
    // GetTemplate uses the level as an index, so the row of level n must end up at position n,
    // starting with level 0.
    PrivilegeList = ReadRows(tables.Vip(), ParseTemplate);
}

std::shared_ptr<const VIPPrivilege> VIPTemplateManager::GetTemplate(int32_t vipLevel) const {
    if (vipLevel >= 0 && vipLevel < std::ssize(PrivilegeList)) return PrivilegeList[vipLevel];
    Debug::LogError("vipLevel >= PrivilegeList.Count vipLevel={0}", vipLevel);
    return nullptr;
}

int32_t VIPTemplateManager::GetVipLevelUpperLimit() const {
    // With two rows the highest level is 1; an empty list gives 0 instead of -1.
    return std::max(int32_t(PrivilegeList.size()) - 1, 0);
}

int32_t VIPTemplateManager::GetNeedChargeNum(int32_t vipLevel) const {
    // Level 0 and below give 0 without a lookup or an error, whatever TotalHc the row of level 0
    // has.
    const auto privilege = vipLevel > 0 ? GetTemplate(vipLevel) : nullptr;
    return privilege ? privilege->TotalHc : 0;
}

int32_t VIPTemplateManager::GetTotalNum(const std::string& key) const {
    return GetTotalNum(BalanceResourceUtil::VipLevel(), key);
}

int32_t VIPTemplateManager::GetTotalNum(int32_t vipLevel, const std::string& key) const {
    const auto privilege = GetTemplate(vipLevel);
    return privilege ? privilege->GetTotalNum(key) : 0;
}

bool VIPTemplateManager::GetIsOpen(const std::string& key) const {
    return GetIsOpen(BalanceResourceUtil::VipLevel(), key);
}

bool VIPTemplateManager::GetIsOpen(int32_t vipLevel, const std::string& key) const {
    const auto privilege = GetTemplate(vipLevel);
    return privilege && privilege->GetIsOpen(key);
}

int32_t VIPTemplateManager::GetOpenLevel(const std::string& key) const {
    // Goes up from level 0 and stops at the first open one, whose index is its level. A key that
    // no level knows is logged once per level here, and once more at the end.
    const auto first = std::ranges::find_if(PrivilegeList, [&](const auto& level) { return level->GetIsOpen(key); });
    if (first != PrivilegeList.end()) return int32_t(first - PrivilegeList.begin());
    Debug::LogError("GetVipOpenLevel error key={0}", key);
    return GetVipLevelUpperLimit();
}

static std::string_view GetUsedNumPath(std::string_view key) {
    if (key == BountyTaskTimes) return "userTaskStatus.bounty_times";
    if (key == FreeRefiningTimes) return "limit_state.refining.current";
    if (key == BuyGoldTimes) return kBoughtGoldPath;
    return "";
}

int32_t VIPTemplateManager::GetUsedNum(const std::string& key) {
    const std::string_view path = GetUsedNumPath(key);
    double used = 0;
    if (path.empty()) {
        Debug::LogError("GetUsedNum key error key={0}", key);
    } else if (!DataLookupsCache::Instance().SearchDataByID(path, used)) {
        Debug::LogError("SearchUsedNumByID<double> fail id={0}", path);
    }
    // A count below 0 gives 0. Large ones are capped, since converting a double beyond the range
    // of int32_t is undefined.
    return used > 0 ? int32_t(std::min<double>(used, INT32_MAX)) : 0;
}

int32_t VIPTemplateManager::GetResidueNum(const std::string& key) const {
    if (key != BuyGoldTimes) {
        Debug::LogError("GetResidueNum key error key={0}", key);
        return 0;
    }
    int32_t used = 0;
    if (!DataLookupsCache::Instance().SearchDataByID(kBoughtGoldPath, used))
        Debug::LogError("searchdata buygold num fail");
    const int32_t total = GetTotalNum(key);
    if (used > total) Debug::LogError("goldBuy residueNum < 0");
    // With 3 in total and 1 used, 2 remain; with 4 used the answer is 0. A negative count is taken
    // as 0, so that no more than the total remains.
    return used > total ? 0 : total - std::max(used, 0);
}

void VIPTemplateManager::SetVipResidueNum(const std::string& key, int32_t usedNum, TextWidget& label) const {
    // In 64 bits the difference can't overflow, even for a very negative usedNum. With 5 in total
    // and 6 used the label shows "0/5".
    const int64_t total = GetTotalNum(key);
    if (usedNum > total) Debug::LogError("residueNum < 0 Vipkey={0}", key);
    label.SetText(Format("{0}/{1}", std::max<int64_t>(total - usedNum, 0), total));
}

bool VIPTemplateManager::GetIsNeedShow(const VIPPrivilege& front, const VIPPrivilege& cur, const std::string& key) {
    // An unlock counts as new only when it goes from locked to open. One that closes again is
    // logged and not shown.
    if (cur.FuncUnlockTypeDic.Find(key)) {
        const bool wasOpen = front.GetIsOpen(key);
        const bool isOpen = cur.GetIsOpen(key);
        if (wasOpen && !isOpen) Debug::LogError("vip isUnlock == false && frontIsUnlock==true");
        return isOpen && !wasOpen;
    }
    // Member pointers pick the same dictionary on both levels. A number is shown if it differs at
    // all: 1 to 3 is a change, and so is a drop from 3 to 1, which is logged too.
    for (const auto entries : {&VIPPrivilege::NumAddTypeDic, &VIPPrivilege::EarningAddTypeDic}) {
        const int32_t* before = (front.*entries).Find(key);
        const int32_t* now = (cur.*entries).Find(key);
        if (!before || !now) continue;
        if (*now < *before) Debug::LogError("frontLevelNum > currentLevelNum key={0}", key);
        return *now != *before;
    }
    Debug::LogError("vip Privilege Key error key={0}", key);
    return false;
}

}  // namespace game
