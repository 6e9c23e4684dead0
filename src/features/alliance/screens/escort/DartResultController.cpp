/*
 * Fills the result screen from the outcome of the last escort or robbery. The outcome selects a
 * title, the rewards and possibly a tip, which ShowOutcome puts on the widgets. Whether it was a
 * robbery then decides which remaining count appears and where the continue button leads. The
 * screen keeps no copy of the outcome but reads it from the shared state each time.
 */
#include "features/alliance/screens/escort/DartResultController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceEscortUtil.h"

namespace game {

using namespace QZ;

using namespace AllianceEscortUtil;
using enum eDartResultType;

DESCRIBE_MEMBERS(DartResultController, TitleLabel, ResiduePrefixLabel, ResidueNumLabel, RewardItem1, RewardItem2,
                 ContinueBtnLabel, RewardRoot, FailTipsLabel, OnSureBtnClick, OnContinueBtnClick)

namespace {

/// The part of the rewards that remains if the cart was robbed.
constexpr double kRobbedShare = 0.7;

bool WasRobbery() {
    return GetLastResult() == RobSuccess || GetLastResult() == RobFail;
}

std::vector<ShowItemData> GetCartRewards(double share) {
    const auto cart = Escort().TransferDartInfo->GetCurrentDart();
    if (!cart) {
        Debug::LogWarning("currentDart == null");
        return {};
    }
    std::vector<ShowItemData> rewards = cart->Award;
    // Works on a copy, so the cart keeps its full rewards. Fractions are cut off: 15 pieces at a
    // share of 0.7 are 10.5, shown as 10.
    for (ShowItemData& reward : rewards) reward.count = std::trunc(reward.count * share);
    return rewards;
}

std::vector<ShowItemData> TakeLoot() {
    // Takes the awards out of the shared data, so the same loot can't appear in a later result.
    // Without stored awards the list is empty.
    return std::exchange(Escort().RobDartInfo->RobAwards, std::nullopt).value_or(std::vector<ShowItemData>());
}

}  // namespace

Task DartResultController::OnAddToStack() {
    switch (GetLastResult()) {
        case TransferSuccess: ShowOutcome("ID_DART_TRANSFER_SUCCESS", GetCartRewards(1)); break;
        case TransferFail: ShowOutcome("ID_DART_TRANSFER_FAIL", GetCartRewards(kRobbedShare)); break;
        // Has the same title as a robbed cart, so the tip has to tell the player the difference.
        case TransferFailByTimeout: ShowOutcome("ID_DART_TRANSFER_FAIL", {}, "ID_DART_TIMEOUT_TIP"); break;
        case RobSuccess: ShowOutcome("ID_DART_ROB_SUCCESS", TakeLoot()); break;
        case RobFail: ShowOutcome("ID_DART_ROB_FAIL", {}, "ID_DART_NO_REWARD_TIP"); break;
    }
    ResiduePrefixLabel->SetText(Localizer::GetString(WasRobbery() ? "ID_DART_ROBBERIES_LEFT" : "ID_DART_ESCORTS_LEFT"));
    ContinueBtnLabel->SetText(Localizer::GetString(WasRobbery() ? "ID_DART_ROB_AGAIN" : "ID_DART_ESCORT_AGAIN"));
    if (WasRobbery()) FormatResidueRobDartNum(*ResidueNumLabel);
    else FormatResidueTransferDartNum(*ResidueNumLabel);
    co_await Super::OnAddToStack();
}

void DartResultController::ShowOutcome(const char* titleId, const std::vector<ShowItemData>& rewards,
                                       const char* failTipId) {
    TitleLabel->SetText(Localizer::GetString(titleId));
    RewardRoot->SetActive(!rewards.empty());
    UIShowItem::Fill({RewardItem1, RewardItem2}, rewards);
    SetShown(FailTipsLabel, failTipId != nullptr);
    if (failTipId) FailTipsLabel->SetText(Localizer::GetString(failTipId));
}

void DartResultController::OnContinueBtnClick() {
    if (WasRobbery()) {
        // Returning before Close keeps the result open when no try is left.
        if (!CheckRobberiesLeft()) return;
        GotoRobDart();
    } else {
        if (!CheckEscortsLeft()) return;
        GotoTranferDart();
    }
    Close();
}

}  // namespace game
