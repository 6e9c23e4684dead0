/*
 * Applies the donation rules of one currency and keeps the local figures in step with accepted
 * donations. OfGold and OfDiamonds fill the same structure from the current configuration and
 * alliance level, and the member pointer tally then selects the matching field, so the rest needs
 * no branch on the currency. Donate sends the amount and calls Count only once the server has
 * agreed. Config must be loaded, and Detail too, before either factory is called.
 */
#include "features/alliance/AllianceDonation.h"

#include "engine/base/maths/Clamp.h"
#include "features/alliance/AllianceMembership.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "shell/refresh/AutoRefreshingManager.h"

namespace game {

using namespace QZ;

// The int64_t operand makes the sum 64 bits wide, so it can't overflow before it is clamped:
// 2,147,483,000 + 1,000 ends as 2,147,483,647 rather than a negative number.
static void AddClamped(int32_t& figure, int64_t amount) {
    figure = ClampToInt32(figure + amount);
}

AllianceDonation AllianceDonation::OfGold() {
    const AllianceMembership& alliance = AllianceMembership::Instance();
    const AllianceConfig& config = *alliance.Config;
    return {BalanceResourceUtil::GoldName,
            config.GoldDonateRate,
            config.GoldDonateDegreeRate,
            config.GoldBalanceRate,
            AllianceUtil::GetTodayDonateGoldLimit(alliance.Detail->Level),
            &AllianceDonate::Gold};
}

AllianceDonation AllianceDonation::OfDiamonds() {
    const AllianceMembership& alliance = AllianceMembership::Instance();
    const AllianceConfig& config = *alliance.Config;
    return {BalanceResourceUtil::HcName,
            config.HCDonateRate,
            config.HCDonateDegreeRate,
            config.HCBalanceRate,
            AllianceUtil::GetTodayDonateHCLimit(alliance.Detail->Level),
            &AllianceDonate::HC};
}

void AllianceDonation::ApplyDailyReset() {
    const auto player = AllianceUtil::GetLocalPlayer();
    // Without a local player the function returns before it asks GetRefreshed.
    if (!player || !AutoRefreshingManager::Instance().GetRefreshed("allianceDonate")) return;
    player->TodayDonated.Gold = 0;
    player->TodayDonated.HC = 0;
    player->Today = AllianceUtil::Now();
}

int32_t AllianceDonation::GetOwned() const {
    return BalanceResourceUtil::GetResValue(currency);
}

int32_t AllianceDonation::GetRemainingToday() const {
    const auto player = AllianceUtil::GetLocalPlayer();
    // INT32_MAX stands for "no limit known here", so callers can take the minimum with it without
    // a special case.
    if (!player || dailyLimit <= 0) return INT32_MAX;
    // The clamp keeps odd tallies in range: with a limit of 100, a tally of 130 leaves 0 and a
    // tally of -5 leaves 100.
    return dailyLimit - std::clamp(player->TodayDonated.*tally, 0, dailyLimit);
}

void AllianceDonation::Donate(int32_t amount, const Delegate<void(bool)>& done) const {
    AllianceDonate sent;
    sent.*tally = amount;
    // The rules are captured by value because the reply can arrive after this object is gone.
    // Count runs before the callback, so the callback already sees the new totals.
    const auto onReply = [donation = *this, amount, done](bool success) {
        if (success) donation.Count(amount);
        done(success);
    };
    AllianceMembership::Instance().AllianceDonate(sent.Gold, sent.HC, onReply);
}

void AllianceDonation::Count(int32_t amount) const {
    AllianceMembership& alliance = AllianceMembership::Instance();
    if (const auto player = AllianceUtil::GetLocalPlayer()) {
        AddClamped(player->TodayDonated.*tally, amount);
        AddClamped(player->Donated.*tally, amount);
    }
    AddClamped(alliance.Account->TotalDonated.*tally, amount);
    // Only whole units earn points: with a unit of 1,000 and 20 points per unit, 2,500 gives 2 *
    // 20 = 40.
    AddClamped(alliance.Account->DonateDegree, GetPoints(amount));
    AddClamped(alliance.Detail->Balance, GetFunds(amount));
    GameDataLumoxManager::Instance().SetDirty(AllianceMembership::accountDataId);
    GameDataLumoxManager::Instance().SetDirty(AllianceMembership::detailDataId);
}

}  // namespace game
