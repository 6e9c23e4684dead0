/*
 * Shows the carts on offer for an escort, with the remaining escorts, the free refreshes and two
 * countdowns. OnFrame updates the countdowns and requests a new offer once the refresh time has
 * passed. The reply arrives through OnTransferInfoListener, which fills the carts and permits the
 * next automatic request. A refresh by hand uses a separate request and may cost diamonds.
 */
#include "features/alliance/screens/escort/TransferDartController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/vip/VIPTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TransferDartController, ResidueTimeLabel, ResidueNumLabel, ResidueFreeRefreshNumLabel,
                 ResidueFreeRefreshTimeLabel, LimitTimeFinishLabel, AdditionLabel, TransferDartTargetArr,
                 OnRefreshBtnClick)

namespace {

constexpr int32_t kConfirmPaidRefresh = 902020;
constexpr int32_t kRefreshPrice = 10;
constexpr double kRequestInterval = 5;

std::string FormatCountdown(int32_t until) {
    // Both parts have two digits: 125 seconds become "02:05".
    const TimeSpan span = TimeSpan::FromSeconds(Time::After(until));
    return Format("{0:00}:{1:00}", span.Minutes(), span.Seconds());
}

std::string FormatAllowance(int32_t remaining, const std::string& key) {
    return Format("{0}/{1}", remaining, VIPTemplateManager::Instance().GetTotalNum(key));
}

}  // namespace

Task TransferDartController::OnAddToStack() {
    Escort().GetTransferInfo();
    co_await Super::OnAddToStack();
}

void TransferDartController::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceEscort::dartDataId, this, &TransferDartController::OnInfoListener);
    whileFocused.Add(AllianceEscort::transferDartDataId, this, &TransferDartController::OnTransferInfoListener);
}

void TransferDartController::OnFrame() {
    const AllianceTransferDartInfo& offer = *Escort().TransferDartInfo;
    // Without a refresh time there is nothing to count down to, and a request would start at once.
    if (offer.NextRefreshTs < 1) return;
    ResidueTimeLabel->SetText(FormatCountdown(offer.TransferEndTs));
    ResidueFreeRefreshTimeLabel->SetText(FormatCountdown(offer.NextRefreshTs));
    // Waits until the refresh time is more than a second past. The flag blocks a second request
    // before new data arrives, and nextRequestTime blocks one that would follow too soon after it.
    if (IsHaveRefresh || Time::Since(offer.NextRefreshTs) <= 1 || GetClock().time < nextRequestTime) return;
    // The server may still answer with the old carts. Asking again at once would send requests without a pause.
    nextRequestTime = GetClock().time + kRequestInterval;
    // Stays set until OnTransferInfoListener runs.
    IsHaveRefresh = true;
    Escort().GetTransferInfo();
}

void TransferDartController::OnRefreshBtnClick() {
    // Free refreshes are used up first and need no confirmation.
    if (AllianceEscortUtil::GetResidueTransferRefreshNum() > 0) return Escort().RefreshTransferList();
    const std::string currency = BalanceResourceUtil::GetResName(BalanceResourceUtil::HcName);
    AskToConfirm(kConfirmPaidRefresh, {{"0", kRefreshPrice}, {"1", currency}}, [] {
        // The diamonds are checked after the confirmation, so the balance at that moment counts.
        if (CheckDiamonds(kRefreshPrice)) Escort().RefreshTransferList();
    });
}

void TransferDartController::OnInfoListener() {
    ResidueNumLabel->SetText(
        FormatAllowance(AllianceEscortUtil::GetResidueTransferDartNum(), VIPPrivilegeKey::EscortAndRobTimes));
}

void TransferDartController::OnTransferInfoListener() {
    // Must be reset here, or OnFrame would never request another offer.
    IsHaveRefresh = false;
    const AllianceTransferDartInfo& offer = *Escort().TransferDartInfo;
    const bool isEscorting = AllianceUtil::IsInTransferDart();
    // Dividing by 60 turns a limit of 1800 into 30 for the text.
    LimitTimeFinishLabel->SetText(
        Localizer::Format("ID_TRANSFER_TIME_LIMIT", Escort().DartConfig->TransferDartTimeLimit / 60));
    SetShown(AdditionLabel, !isEscorting && offer.AdditionRate > 0);
    // Switches the label's parent, so everything grouped with the countdown disappears too when no
    // escort is under way.
    ResidueTimeLabel->GetSceneObject().GetParent()->SetActive(isEscorting);
    ResidueFreeRefreshNumLabel->SetText(
        FormatAllowance(AllianceEscortUtil::GetResidueTransferRefreshNum(), VIPPrivilegeKey::EscortRefreshTimes));
    // Items without a cart receive null, and carts beyond the last item are not shown.
    for (size_t i = 0; i < TransferDartTargetArr.size(); ++i)
        TransferDartTargetArr[i]->Fill(i < offer.Members.size() ? offer.Members[i] : nullptr);
}

}  // namespace game
