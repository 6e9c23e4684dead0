/*
 * Hands out sign-in rewards, daily gifts and the gifts for stages. The handlers at the end choose
 * the gift and where its claim is noted, and three shared functions do the work. Each of these
 * looks at the player's earlier claims, then collects the rewards and the new claim in one table
 * of changes. The rewards come from the Event table.
 */
#include "core/json/Dot.h"
#include "engine/base/system/DateTime.h"
#include "gamedata/schema/Event.h"
#include "practice/Handler.h"
#include "practice/Tables.h"
#include "practice/handlers/Rewards.h"

namespace practice {

using namespace QZ;
using namespace VQ::DataCache;
using namespace Rewards;

namespace {

const std::string kPrizes = "user_prize_data.";

Table SignIn(const Table& player, bool isMakeUp) {
    const std::string state = kPrizes + "sign_in.";
    // An ordinary sign-in needs is_signed to be false, and a make-up needs it to be true. So a
    // make-up is accepted only after the ordinary sign-in.
    if (Dot::Bool(state + "is_signed", player, false) != isMakeUp) return Handler::Refuse("This sign-in isn't due");
    // The count includes this sign-in: with 4 stored, the reward is the one in the row for 5. Both
    // kinds of sign-in advance the same count.
    const int count = Dot::Integer(state + "count", player, 0) + 1;
    const Table result;
    Put(result, state + "count", count);
    Put(result, state + "is_signed", true);
    Put(result, state + "additional_count", Dot::Integer(state + "additional_count", player, 0) + (isMakeUp ? 1 : 0));
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* row : *events->SignInReward()) {
        // Only the month is compared, not the year, so the same rows serve every year. If no row
        // fits, the count still rises but nothing is given.
        if (row->Month() == DateTime::Now().Month() && row->SignCount() == count)
            GiveReward(result, player, GetString(row->ItemType()), GetString(row->ItemId()), row->ItemNum());
    }
    return result;
}

// The type selects the rows of the gift, and the flag is the path below user_prize_data that notes
// the claim. The two are separate because their names differ, and because one type can have
// several flags.
Table ClaimDaily(const Table& player, const std::string& type, const std::string& flag) {
    if (Dot::Bool(kPrizes + flag, player, false)) return Handler::Refuse("This gift is claimed already");
    const Table result;
    Put(result, kPrizes + flag, true);
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* row : *events->DailyReward()) {
        // Every row of the type is given, not just the first.
        if (GetString(row->Type()) != type) continue;
        // The row for the VIP gift has the amount for one level.
        const int times = type == "daily_vip" ? Dot::Integer("vip", player, 0) : 1;
        // Only the first item grows with the VIP level: an amount of 10 becomes 30 at level 3. The
        // other three items keep the amounts of the row.
        GiveReward(result, player, GetString(row->ItemType()), GetString(row->ItemId()), row->ItemNum() * times);
        GiveReward(result, player, GetString(row->ItemType2()), GetString(row->ItemId2()), row->ItemNum2());
        GiveReward(result, player, GetString(row->ItemType3()), GetString(row->ItemId3()), row->ItemNum3());
        GiveReward(result, player, GetString(row->ItemType4()), GetString(row->ItemId4()), row->ItemNum4());
    }
    return result;
}

Table ClaimStage(const Table& request, const Table& player, const std::string& claims) {
    const int id = Dot::Integer("achievementId", request, 0);
    const std::string flag = kPrizes + claims + "." + ToText(id);
    if (Dot::Bool(flag, player, false)) return Handler::Refuse("This gift is claimed already");
    const Table result;
    // The reward comes before the flag, because its result shows whether the gift exists. On a
    // refusal the table is dropped, so no part of it reaches the player.
    if (!GiveStageReward(result, player, id)) return Handler::Refuse("There is no such gift");
    Put(result, flag, true);
    int reached = 0, next = 0;
    const EntityTables<VQ::DataCache::Event> events("Event");
    // The loop has no break, because it needs two rows that may come in either order: the claimed
    // stage and the one whose id is higher by one.
    for (const auto* stage : *events->TimeLimitActivityStage()) {
        if (stage->Id() - 1 == id) next = stage->Stage();
        if (stage->Id() != id) continue;
        reached = stage->Stage();
    }
    // The wait is the difference between the two stages: after a stage of 60, a next stage of 300
    // is due 240 seconds from now. After the last stage, next stays 0, so no further wait is
    // added.
    if (claims == "online_reward")
        Put(result, kPrizes + "daily_login.next_ts_online", DateTime::UtcNow().ToUnixSeconds() + next - reached);
    return result;
}

const Handler signIn("/sign_in/signin", [](const Table&, const Table& player) { return SignIn(player, false); });
const Handler makeUp("/sign_in/additionalSignIn",
                     [](const Table&, const Table& player) { return SignIn(player, true); });

const Handler monthCard("/sign_in/drawMonthCardReward", [](const Table&, const Table& player) {
    return ClaimDaily(player, "month_card", "monthly_vip.is_draw");
});
const Handler allianceCard("/sign_in/drawAllianceMonthCardReward", [](const Table&, const Table& player) {
    return ClaimDaily(player, "alliance_month_card", "alli_monthly_vip.is_draw");
});
const Handler share("/sign_in/receiveShareGift", [](const Table&, const Table& player) {
    return ClaimDaily(player, "share_reward", "daily_share.is_draw_share_reward");
});
// This gift and the VIP gift below have separate flags under daily_login, so claiming one doesn't
// block the other.
const Handler login("/sign_in/drawDailyLoginReward", [](const Table&, const Table& player) {
    return ClaimDaily(player, "daily_login", "daily_login.is_draw_daily_reward");
});
const Handler vip("/sign_in/drawVipDailyReward", [](const Table&, const Table& player) {
    return ClaimDaily(player, "daily_vip", "daily_login.is_draw_daily_vip");
});
// The same gift can be claimed once for each half of the day, as each has its own flag. At 15:59
// the first flag counts, and from 16:00 the second.
const Handler vigor("/sign_in/drawDailyVigor", [](const Table&, const Table& player) {
    const bool isNoon = DateTime::Now().Hour() < 16;
    return ClaimDaily(player, "daily_vigor",
                      isNoon ? "daily_login.is_draw_daily_vigor1" : "daily_login.is_draw_daily_vigor2");
});
const Handler firstCharge("/sign_in/drawFirstCharge", [](const Table&, const Table& player) {
    return ClaimDaily(player, "first_charge", "charge_reward.is_draw_first_charge");
});

const Handler sevenDays("/sign_in/drawSevenDayReward", [](const Table& request, const Table& player) {
    return ClaimStage(request, player, "sevenday_reward");
});
const Handler weekend("/sign_in/drawWeekendReward", [](const Table& request, const Table& player) {
    return ClaimStage(request, player, "weekend_reward");
});
// ClaimStage compares this name to decide whether to write the next waiting time, so the two must
// stay the same.
const Handler online("/sign_in/drawOnlineReward", [](const Table& request, const Table& player) {
    return ClaimStage(request, player, "online_reward");
});

}  // namespace

}  // namespace practice
