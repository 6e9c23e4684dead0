#pragma once

#include "features/common/rewards/WelfareData.h"
#include "features/welfare/WelfareAPI.h"
#include "service/Manager.h"

#include <memory>

namespace game {

/// The sign-in and the daily gifts. Their state is stored by the server. Screens set flags in these nodes before the
/// reply, so that buttons change at once.
class WelfareManager : public QZ::Lumox::Manager {
    MANAGER(WelfareManager, QZ::Lumox::Manager)
public:
    /// Called with true if the claim succeeded.
    using Done = QZ::Action<bool>;

    static constexpr const char* SignInDataId = "user_prize_data.sign_in";
    static constexpr const char* UserPrizeDataId = "user_prize_data";

    std::shared_ptr<game::SignInData> SignInData;
    std::shared_ptr<EverydayAwardInfo> EverydayAwardData;

    // These call back before the reply is merged into the player's data.

    void Signin(const Done& done) { ClaimThenMerge("signin", {}, done); }
    void AdditionalSignin(const Done& done) { ClaimThenMerge("additionalSignIn", {}, done); }
    void ReceiveFirstChargeGift(const Done& done) { ClaimThenMerge("drawFirstCharge", {}, done); }
    void ReceiveSevendayAward(int32_t id, const Done& done) { ClaimStage("drawSevenDayReward", id, done); }
    void ReceiveWeekendAward(int32_t id, const Done& done) { ClaimStage("drawWeekendReward", id, done); }
    void ReceiveGrowPlanAward(int32_t id, const Done& done) { ClaimStage("drawGrowPlanReward", id, done); }

    // These call back after the reply is merged, so that the daily list is sorted by the new flags.

    void ReceiveMonthCard(const Done& done) { ClaimDaily("drawMonthCardReward", done); }
    void ReceiveAllianceMonthCard(const Done& done) { ClaimDaily("drawAllianceMonthCardReward", done); }
    void ReceiveShareGift(const Done& done) { ClaimDaily("receiveShareGift", done); }
    void ReceiveEverydayGift(const Done& done) { ClaimDaily("drawDailyLoginReward", done); }
    void ReceiveVigorGift(const Done& done) { ClaimDaily("drawDailyVigor", done); }
    void ReceiveVipGift(const Done& done) { ClaimDaily("drawVipDailyReward", done); }

    /// The number of make-up sign-ins that the VIP level still permits this month.
    int32_t ResidueResigninTimes() const;
    /// The number of days this month without a sign-in.
    int32_t ResidueCanResigninDays() const;
    int32_t ResidueRealResigninDays() const;
    bool IsCanResignin() const { return ResidueRealResigninDays() >= 1; }

    // The conditions for the red points.
    bool GetIsHaveSigninAward() const { return !SignInData->IsSigned || IsCanResignin(); }
    bool GetIsHaveEverydayAward() const;

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;

private:
    void ClaimThenMerge(const std::string& name, const Table& fields, const Done& done);
    void ClaimStage(const std::string& name, int32_t id, const Done& done) {
        ClaimThenMerge(name, {{"achievementId", id}}, done);
    }
    void ClaimDaily(const std::string& name, const Done& done);
    static void FetchDataHandler(const Value& result);

    WelfareAPI API;
};

}  // namespace game
