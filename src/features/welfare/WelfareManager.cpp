/*
 * Sends the welfare claims, merges their replies and works out whether sign-ins or daily gifts are
 * open. Initialize registers the two typed nodes, which must exist before the counting methods
 * run. A claim passes through WelfareAPI, and its reply goes to both the typed nodes and the
 * general cache. The two claim methods differ in whether the screen's callback runs before or
 * after that merge.
 */
#include "features/welfare/WelfareManager.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Clamp.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "playerdata/vip/VIPPrivilege.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "service/login/LoginManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WelfareManager)

void WelfareManager::Initialize(const Lumox::Config&) {
    SignInData = GameDataLumoxManager::Instance().Register<game::SignInData>(SignInDataId);
    EverydayAwardData = GameDataLumoxManager::Instance().Register<EverydayAwardInfo>(UserPrizeDataId);
}

void WelfareManager::OnLoggedIn() {
    Table& loginData = Lumox::LoginManager::Instance().LoginData();
    if (loginData.Contains(UserPrizeDataId)) loginData.Remove(UserPrizeDataId);
    else Debug::LogWarning("WelfareManager.OnLoggedIn: welfare not found in LoginData");
}

// The callback sees the player's data as it was before the reply. If Claim returns false,
// done(false) follows at once, so the screen can take back its early mark.
void WelfareManager::ClaimThenMerge(const std::string& name, const Table& fields, const Done& done) {
    const auto onReply = [done](const Value& result) {
        Guarded("The end of a welfare claim", [&] { done(bool(result)); });
        FetchDataHandler(result);
    };
    // The screens mark a gift as claimed in advance.
    if (!API.Claim(name, fields, onReply)) done(false);
}

void WelfareManager::ClaimDaily(const std::string& name, const Done& done) {
    API.Claim(name, {}, [done](const Value& result) {
        FetchDataHandler(result);
        done(bool(result));
    });
}

void WelfareManager::FetchDataHandler(const Value& result) {
    // A failed claim has no table, so nothing is merged.
    if (!result.As<Table>()) return;
    GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
    Table granted = *result.As<Table>();
    // The prize data goes through ProcessIncomingData only; the cache gets the rest, from a copy
    // since the result is const.
    granted.Remove(UserPrizeDataId);
    DataLookupsCache::Instance().CacheData(granted);
}

int32_t WelfareManager::ResidueResigninTimes() const {
    const int64_t allowed = VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::ResignInTimes);
    return ClampToInt32(allowed - SignInData->HaveResigninNum);
}

int32_t WelfareManager::ResidueCanResigninDays() const {
    // Today isn't a missed day while its normal sign-in is open. On day 20 with 3 sign-ins this
    // gives 20 - 3 - 1 = 16, and after signing in 20 - 4 - 0 = 16 again.
    return ClampToInt32(int64_t{Time::LocalDay()} - SignInData->Num - (SignInData->IsSigned ? 0 : 1));
}

int32_t WelfareManager::ResidueRealResigninDays() const {
    // With 3 make-ups permitted and 16 days missed, 3 remain; with 1 day missed, only 1.
    return std::min(ResidueResigninTimes(), ResidueCanResigninDays());
}

bool WelfareManager::GetIsHaveEverydayAward() const {
    EverydayAwardInfo& gifts = *EverydayAwardData;
    if (!gifts.IsHaveReceiveAllianceMonthCardGift && gifts.ResidueAllianceMonthCardDay >= 1) return true;
    if (!gifts.IsHaveReceiveMonthCardGift && gifts.ResidueMonthCardDay >= 1) return true;
    if (gifts.IsHaveShare && !gifts.IsHaveReceiveShareGift) return true;
    if (!gifts.IsHaveReceiveLoginGift) return true;
    if (BalanceResourceUtil::VipLevel() >= 1 && !gifts.IsHaveReceiveVIPGift) return true;
    const bool* isVigorClaimed = gifts.CurrentVigorFlag();
    // Outside of the vigor windows the pointer is null, which counts as no gift.
    return isVigorClaimed && !*isVigorClaimed;
}

}  // namespace game
