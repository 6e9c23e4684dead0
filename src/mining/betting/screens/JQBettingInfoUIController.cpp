/*
 * Lets the player set a stake on one side of a match and sends the bet. SetMenuData fills in the
 * match and the side and starts at a stake of 0. Typing and the two step buttons then lead to
 * SetStake, which keeps curDorinCount within the balance and recomputes the estimated winnings.
 * OnSureBtnClick checks that stake once more before TradePassword takes over.
 */
#include "mining/betting/screens/JQBettingInfoUIController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/frame/Task.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/MineUtil.h"
#include "mining/account/TradePassword.h"
#include "ui/common/messages/Notices.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQBettingInfoUIController, match, BettingLabel, Input, ComputeLabel, OnInputChange, OnLeftBtnClick,
                 OnRightBtnClick, OnSureBtnClick)

constexpr int32_t kLowestStake = 6;

void JQBettingInfoUIController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    if (const auto* given = Dot::Find("matchData", param).As<QuizItemData>()) MatchData = *given;
    choose = Dot::Enum("choose", param, eResultState::None);
    match->Show(MatchData.teams);
    BettingLabel->SetText(DescribeSide(choose));
    WriteStake(0);
}

void JQBettingInfoUIController::OnInputChange() {
    // Text that isn't a number counts as 0, so an empty field brings the estimate down to 0.
    const int32_t typed = ParseInt32(Input->GetValue()).value_or(0);
    SetStake(typed);
    // Other texts stay: if "7." were replaced by "0", the digits behind the point would become the stake.
    if (typed > curDorinCount) WriteStake(typed);
}

void JQBettingInfoUIController::SetStake(int64_t wanted) {
    // A negative balance would put the upper bound of the clamp below its lower bound, which
    // std::clamp doesn't allow.
    const int32_t balance = std::max(0, BalanceResourceUtil::GetUserDorin());
    curDorinCount = static_cast<int32_t>(std::clamp<int64_t>(wanted, 0, balance));
    ComputeLabel->SetText(Localizer::Format("ID_System_ESBouns", MatchData.GetOdds(choose) * curDorinCount));
}

void JQBettingInfoUIController::WriteStake(int64_t wanted) {
    SetStake(wanted);
    Input->SetValue(ToText(curDorinCount), false);
}

void JQBettingInfoUIController::OnSureBtnClick() {
    if (MatchData.IsClosed()) {
        ShowTip("ID_System_TimeoutBet");
        return Close();
    }
    // Such text has already set the stake to 0, so without this check the player would be told
    // about the minimum bet instead.
    if (!ParseInt32(Input->GetValue())) return ShowTip("ID_INPUT_INVALID_NUMBER");
    // The stake was clamped when it was last edited, and the balance may have dropped since.
    if (MineUtil::Read<float>("res.diamond.v") < static_cast<float>(curDorinCount))
        return ShowTip("ID_System_LackUSDT");
    // A small balance also ends here: with 4 coins, a typed 10 is clamped to 4, which is below 6.
    if (curDorinCount < kLowestStake) return ShowTip("ID_System_MinBetCost");
    if (!TradePassword::CheckAccount({this, [this] { Close(); }})) return;
    TradePassword::AskToBet(MatchData.Mid, ToWireText(choose), curDorinCount);
}

}  // namespace game
