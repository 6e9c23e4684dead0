#include "features/alliance/AllianceDonation.h"

#include "engine/base/maths/Clamp.h"
#include "features/alliance/AllianceManager.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "shell/refresh/AutoRefreshingManager.h"

namespace game {

using namespace QZ;

static void AddClamped(int32_t& figure, int64_t amount) {
    figure = ClampToInt32(figure + amount);
}

AllianceDonation AllianceDonation::OfGold() {
    const AllianceManager& alliance = AllianceManager::Instance();
    const AllianceConfig& config = *alliance.Config;
    return {BalanceResourceUtil::GoldName,
            config.GoldDonateRate,
            config.GoldDonateDegreeRate,
            config.GoldBalanceRate,
            AllianceUtil::GetTodayDonateGoldLimit(alliance.Detail->Level),
            &AllianceDonate::Gold};
}

AllianceDonation AllianceDonation::OfDiamonds() {
    const AllianceManager& alliance = AllianceManager::Instance();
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
    if (!player || dailyLimit <= 0) return INT32_MAX;
    return dailyLimit - std::clamp(player->TodayDonated.*tally, 0, dailyLimit);
}

void AllianceDonation::Donate(int32_t amount, const Delegate<void(bool)>& done) const {
    AllianceManager& alliance = AllianceManager::Instance();
    AllianceDonate sent;
    sent.*tally = amount;
    // An equal donation that still waits for its reply is sent and counted only once.
    if (!alliance.AllianceDonate(sent.Gold, sent.HC, done)) return;

    if (const auto player = AllianceUtil::GetLocalPlayer()) {
        AddClamped(player->TodayDonated.*tally, amount);
        AddClamped(player->Donated.*tally, amount);
    }
    AddClamped(alliance.Account->TotalDonated.*tally, amount);
    AddClamped(alliance.Account->DonateDegree, GetPoints(amount));
    AddClamped(alliance.Detail->Balance, GetFunds(amount));
}

}  // namespace game
