#pragma once

#include "core/Names.h"
#include "gamedata/templates/tables/OrderedMap.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// The names of the privileges. Their text ids are "ID_VIP_PRIVILEGE_" and the name in upper case.
namespace VIPPrivilegeKey {

// Numbers: uses per day, or the amount of a reward.
inline constexpr char BountyTaskTimes[] = "bounty_task_times";
inline constexpr char BuyVigorTimes[] = "buy_vigor_times";
inline constexpr char BuyGoldTimes[] = "buy_gold_times";
inline constexpr char ArenaTimes[] = "arena_times";
inline constexpr char FreeRefiningTimes[] = "free_refining_times";
inline constexpr char EscortAndRobTimes[] = "escort_and_rob_times";
inline constexpr char EscortRefreshTimes[] = "escort_refresh_times";
inline constexpr char EscortHelpTimes[] = "escort_help_times";
inline constexpr char EscortReinforceTimes[] = "escort_reinforce_times";
inline constexpr char RedNameAttackTimes[] = "red_name_attack_times";
inline constexpr char RedNameRemovalTimes[] = "red_name_removal_times";
inline constexpr char ResignInTimes[] = "resign_in_times";
inline constexpr char InfiniteChallengeResetTimes[] = "infinite_challenge_reset_times";
inline constexpr char VipReward[] = "daily_hc_reward";
// Unlocks.
inline constexpr char IsMysteryShopShow[] = "is_mystery_shop_show";
inline constexpr char CanBlitzTenTimes[] = "can_blitz_ten_times";
inline constexpr char IsCanQuickRefining[] = "is_can_quick_refining";
// An earning bonus.
inline constexpr char ExpeditionRating[] = "expedition_rating";
// The gift, which is stored in fields of its own.
inline constexpr char GiftItemId[] = "gift_item_id";
inline constexpr char GiftPrice[] = "gift_price";

}  // namespace VIPPrivilegeKey

/// The privileges of one VIP level. The entries are in the order of the VIP screen.
struct VIPPrivilege {
    using Entries = OrderedMap<std::string, int32_t>;
    // The possible values of an unlock.
    static constexpr int32_t kUnlocked = -1;
    static constexpr int32_t kLocked = -10;

    int32_t Level = 0;
    /// The total amount of diamonds that the player must have topped up for this level.
    int32_t TotalHc = 0;
    Entries NumAddTypeDic;
    Entries FuncUnlockTypeDic;
    Entries EarningAddTypeDic;
    std::string GiftItemId;
    int32_t GiftPrice = 0;

    int32_t PrivilegeCount() const;
    // For an unknown key, these log an error and return 0 or false.
    int32_t GetTotalNum(const std::string& key) const;
    bool GetIsOpen(const std::string& key) const;
    /// The entries that differ from the previous level; empty for level 0.
    std::vector<std::pair<std::string, int32_t>> GetChanges() const;
};

}  // namespace game
