/*
 * Copies the server's sign-in and daily gift tables into typed fields. The two structs treat gaps
 * differently: SignInData falls back to zeros, while EverydayAwardInfo offers each field's present
 * value as the default, so partial updates are enough.
 */
#include "features/common/rewards/WelfareData.h"

#include "core/json/Dot.h"
#include "core/runtime/Time.h"

#include <algorithm>

namespace game {

using namespace QZ;

void SignInData::OnUpdate(const Value& obj) {
    // Limits the server's counts to a month, since screens calculate with them.
    constexpr int32_t kMostDays = 31;
    Num = std::clamp(Dot::Integer("count", obj, 0), 0, kMostDays);
    HaveResigninNum = std::clamp(Dot::Integer("additional_count", obj, 0), 0, kMostDays);
    // IsClaiming isn't read from the table, so an update leaves a pending claim marked.
    IsSigned = Dot::Bool("is_signed", obj, false);
}

void EverydayAwardInfo::OnUpdate(const Value& obj) {
    const auto read = [&](const char* path, bool& flag) { flag = Dot::Bool(path, obj, flag); };
    const auto readDays = [&](const char* path, int32_t& days) {
        constexpr int32_t kSecondsPerDay = 24 * 60 * 60;
        const double expiry = Dot::Find(path, obj).ToNumber();
        // Counts whole days and drops the rest: 129600 seconds left give 1 day. An expiry below 1
        // keeps the previous count.
        if (expiry >= 1) days = Time::After(expiry) / kSecondsPerDay;
    };
    read("monthly_vip.is_monthly_vip", IsMonthlyVip);
    readDays("monthly_vip.expire_time", ResidueMonthCardDay);
    read("monthly_vip.is_draw", IsHaveReceiveMonthCardGift);
    read("alli_monthly_vip.is_monthly_vip", IsAllianceMonthlyVip);
    readDays("alli_monthly_vip.expire_time", ResidueAllianceMonthCardDay);
    read("alli_monthly_vip.is_draw", IsHaveReceiveAllianceMonthCardGift);
    read("daily_share.is_shared", IsHaveShare);
    read("daily_share.is_draw_share_reward", IsHaveReceiveShareGift);
    read("daily_login.is_draw_daily_reward", IsHaveReceiveLoginGift);
    read("daily_login.is_draw_daily_vip", IsHaveReceiveVIPGift);
    read("daily_login.is_draw_daily_vigor1", IsHaveReceiveVogirGift1);
    read("daily_login.is_draw_daily_vigor2", IsHaveReceiveVogirGift2);
    read("charge_reward.is_draw_first_charge", IsHaveReceiveFirstChargeGift);
}

// Returns a pointer into this object, so the caller can also set the flag. The windows run from
// 12:00 to 13:59 and from 18:00 to 19:59.
bool* EverydayAwardInfo::CurrentVigorFlag() {
    const int hour = Time::LocalNow().Hour();
    if (hour == 12 || hour == 13) return &IsHaveReceiveVogirGift1;
    if (hour == 18 || hour == 19) return &IsHaveReceiveVogirGift2;
    return nullptr;
}

}  // namespace game
