/*
 * Lists the player's bets and lets the winnings be claimed. Opening the screen, and later each
 * ReSetMyQuizItems event, makes OnResetItems fetch the bets, sort them and hand them to
 * ScrollView, whose cells show them through Fill. A click in a cell goes up to the screen's Claim,
 * which asks the data manager for the reward, marks the bets as claimed and fetches the list
 * again.
 */
#include "mining/betting/screens/JQMyBettingUIController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Task.h"
#include "mining/betting/JQBallQuizDataManager.h"
#include "ui/common/messages/Notices.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MyBettingItem, match, TimeLabel, sideLabel, oddsLabel, stakeLabel, winningsLabel, stateLabel,
                 RewordBtn, BtnBG, GetBtnClick)
DESCRIBE_MEMBERS(MyBettingItemDynamicScroll)
DESCRIBE_MEMBERS(JQMyBettingUIController, ScrollView)

static bool CanClaim(const MyBettingItemData& bet) {
    // A win can't be claimed before CheakingTime. Until then DescribeState shows it as being
    // checked.
    return bet.QuizStatue == eQuizStatue::Open && bet.HasWon() && bet.CheakingTime <= Time::Now();
}

static std::string DescribeState(const MyBettingItemData& bet) {
    // This comes first because an undecided bet has no result yet, and would otherwise be shown as
    // lost if HasWon is false.
    if (bet.QuizStatue == eQuizStatue::Bet)
        return JQBallQuizConfig::Waitting + Localizer::GetString("ID_FootBall_Waitting");
    if (!bet.HasWon()) return JQBallQuizConfig::Fail + Localizer::GetString("ID_FootBall_Fail");
    // A claimed bet has the state Got instead of Open and so fails CanClaim, which is why hasGet
    // is asked too.
    if (bet.hasGet() || CanClaim(bet)) return JQBallQuizConfig::Success + Localizer::GetString("ID_Message_BetSc");
    return JQBallQuizConfig::Checking + Localizer::GetString("ID_FootBall_Checking");
}

void MyBettingItem::Fill(const MyBettingItemData& bet) {
    matchId = bet.Mid;
    GetSceneObject().SetActive(true);
    const DateTime end = Time::FromPosixTime(bet.EndTime).ToLocal();
    TimeLabel->SetText(Format("{0}-{1}-{2}", end.Year(), end.Month(), end.Day()));
    // While the bet is undecided no score is passed, so the match view shows its versus sprite
    // instead.
    match->Show(bet.teams, bet.QuizStatue == eQuizStatue::Bet ? std::nullopt : std::optional(bet.OriginResult));
    sideLabel->SetText(DescribeSide(bet.BetState));
    oddsLabel->SetText(ToText(bet.Odds));
    stakeLabel->SetText(bet.Amount);
    winningsLabel->SetText(ToText(bet.Odds * bet.Amount));
    stateLabel->SetText(DescribeState(bet));
    RewordBtn->SetActive(CanClaim(bet));
    BtnBG->SetActive(bet.hasGet() && bet.HasWon());
}

void MyBettingItem::GetBtnClick() {
    // The screen does the claiming, since it owns the list whose items have to change afterwards.
    GetSceneObject().GetInParents<JQMyBettingUIController>()->Claim(matchId);
}

Task JQMyBettingUIController::OnAddToStack() {
    JQQuizEvent::ReSetMyQuizItems().Add(this, &JQMyBettingUIController::OnResetItems);
    // The event only reports later changes, so the first list has to be requested here.
    OnResetItems();
    co_await Super::OnAddToStack();
}

void JQMyBettingUIController::OnResetItems() {
    const auto show = [this](bool isFetched) {
        // After a failed fetch the list on the screen stays as it was.
        if (!isFetched) return;
        // This is a reference, so the manager's own list gets sorted, not a copy.
        auto& bets = JQBallQuizDataManager::Instance().MyBettingItemList;
        SortBets(bets);
        ScrollView->SetDataItems(bets);
    };
    JQBallQuizDataManager::Instance().GetMyBettingList({this, show});
}

void JQMyBettingUIController::Claim(int32_t matchId) {
    // The reply may come after the screen has gone, so screen is tested before its use. The new
    // fetch and the tip don't depend on it.
    JQBallQuizDataManager::Instance().GetReword(matchId, [screen = Ref(this), matchId](bool isClaimed) {
        if (!isClaimed) return;
        if (screen) screen->MarkAsClaimed(matchId);
        JQBallQuizDataManager::Instance().GetMyBettingList();
        ShowTip("ID_System_ReceiveSc");
    });
}

/// Changes the list's items, since a change of the cell alone would be lost when the player scrolls.
void JQMyBettingUIController::MarkAsClaimed(int32_t matchId) {
    std::vector<MyBettingItemData> bets = ScrollView->GetDataItems();
    for (MyBettingItemData& bet : bets) {
        // The loop doesn't stop at the first hit: a claim names only the match, so each bet on
        // that match is marked.
        if (bet.Mid == matchId) bet.QuizStatue = eQuizStatue::Got;
    }
    ScrollView->SetDataItems(std::move(bets));
}

}  // namespace game
