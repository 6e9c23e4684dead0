#include "mining/betting/screens/JQBallQuizUIController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Task.h"
#include "mining/betting/JQBallQuizDataManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(QuizItem, TitleLabel, m_Bg, match, BtnLabel_1, BtnLabel_2, BtnLabel_3, OnBettingBtnClick)
DESCRIBE_MEMBERS(QuizItemDynamicScroll)
DESCRIBE_MEMBERS(JQBallQuizUIController, m_ItemScroll, TopLabel, RuleObj, OnRuleOpenBtnClick, OnRuleCloseBtnClick,
                 OnMyBettingBtnClick)

static std::string DescribeBettingTime(const QuizItemData& match) {
    if (Time::Now() < match.StartTime) return Localizer::GetString("ID_Message_NotOpenBet");
    if (Time::Now() >= match.EndTime) return Localizer::GetString("ID_Message_BetEnd");
    const DateTime end = Time::FromPosixTime(match.EndTime).ToLocal();
    return Localizer::Format("ID_Message_BetEndline", end.Month(), end.Day(), end.Hour(),
                             Format("{0:D2}", end.Minute()));
}

void QuizItem::Fill(const QuizItemData& item) {
    data = item;
    GetSceneObject().SetActive(true);
    TitleLabel->SetText(DescribeBettingTime(item));
    m_Bg->SetActive(item.IsClosed());
    match->Show(item.teams);

    const auto caption = [&](eResultState side) {
        return Format("{0}【{1}】", DescribeSide(side), FormatFixed(item.GetOdds(side), 2));
    };
    BtnLabel_1->SetText(caption(eResultState::Win));
    BtnLabel_2->SetText(caption(eResultState::Draw));
    BtnLabel_3->SetText(caption(eResultState::Fail));
    BtnLabel_2->GetSceneObject().GetParent()->SetActive(item.isOpenDraw);
}

void QuizItem::OnBettingBtnClick(eResultState side) {
    if (data.IsClosed()) return ShowTip("ID_System_TimeoutBet");
    if (side == eResultState::Draw && !data.isOpenDraw) return ShowTip("ID_System_FBDrawBet");
    const Table param{{"matchData", Value::Of(data)}, {"choose", static_cast<int32_t>(side)}};
    GlobalMenuManager::Instance()->Open("JQBettingInfoUI", param);
}

void JQBallQuizUIController::OnFocus() {
    Super::OnFocus();
    TopLabel->SetText(Localizer::Format("ID_Quiz_List", Time::LocalYear(), Time::LocalMonth(), Time::LocalDay()));
    const auto show = [this](bool isFetched) {
        if (isFetched) m_ItemScroll->SetDataItems(JQBallQuizDataManager::Instance().QuizItemList);
    };
    JQBallQuizDataManager::Instance().GetBallQuizList({this, show});
}

void JQBallQuizUIController::OnMyBettingBtnClick() {
    GlobalMenuManager::Instance()->Open("JQMyBettingUI");
}

}  // namespace game
