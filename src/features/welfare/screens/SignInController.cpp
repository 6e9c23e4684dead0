/*
 * Shows the sign-in rewards of the month and claims them one after another. The number of sign-ins
 * in the shared SignInData is also the index of the next cell, and Show derives the marks of the
 * cells from it. A press raises the number at once and sends a normal or a make-up sign-in, and
 * the answer then confirms or undoes it. Show can be called repeatedly, since it creates cells
 * only if there are none.
 */
#include "features/welfare/screens/SignInController.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "features/welfare/WelfareManager.h"
#include "features/welfare/WelfareTemplateManager.h"
#include "features/welfare/screens/WelfareController.h"
#include "shell/refresh/AutoRefreshingManager.h"
#include "shell/util/objects/GameUtils.h"
#include "shell/util/values/Awards.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SignInCell, Item, Received, ReSignIn, LightFx)
DESCRIBE_MEMBERS(SignInController, m_HaveNumLabel, m_ResidueNumLabel, m_ItemTemplate, m_Grid, m_ScrollView)

/// After more sign-ins than this, the next cell is below the first three rows.
static constexpr int32_t kSigninsInView = 17;

void SignInCell::OnClick() {
    GetSceneObject().GetInParents<SignInController>()->OnBtnClick(*this);
}

void SignInController::Show() {
    WelfareManager& welfare = WelfareManager::Instance();
    // After a refresh, today's sign-in is open again. This has to happen before the labels and
    // marks are worked out.
    if (AutoRefreshingManager::Instance().GetRefreshed("signin")) welfare.SignInData->IsSigned = false;
    m_HaveNumLabel->SetText(welfare.SignInData->Num);
    m_ResidueNumLabel->SetText(welfare.ResidueResigninTimes());
    if (cells.empty()) CreateCells();
    ShowStamps();
    // With 17 sign-ins the next cell is the 18th and still in view. From 18 on, the list is
    // scrolled to its end.
    if (welfare.GetIsHaveSigninAward() && welfare.SignInData->Num > kSigninsInView) {
        m_ScrollView->ResetPosition();
        m_ScrollView->SetDragAmount(0, 1);
    }
}

void SignInController::CreateCells() {
    const std::vector<ShowItemData> rewards = WelfareTemplateManager::Instance().GetTemplate(Time::LocalMonth());
    // With 30 days and 31 rewards, 30 cells are created.
    const int count = std::min(Time::LocalDaysInMonth(), int(rewards.size()));
    for (int i = 0; i < count; ++i) {
        // The cells must stay in the order of the rewards, because OnBtnClick compares their
        // sibling index with the number of sign-ins.
        SignInCell& cell = GameUtils::InstantiateEx(*m_ItemTemplate, m_Grid.Get(), ToText(i));
        cell.Item->SetItemData(rewards[i]);
        cells.push_back(&cell);
    }
}

void SignInController::ShowStamps() {
    const WelfareManager& welfare = WelfareManager::Instance();
    const int next = welfare.SignInData->Num;
    // While today's sign-in is open, the next cell is reserved for it. With 5 sign-ins and 2
    // make-ups, cells 0 to 4 are received and cells 6 and 7 are marked for make-up.
    const int firstMakeUp = welfare.SignInData->IsSigned ? next : next + 1;
    const int makeUps = welfare.ResidueRealResigninDays();
    for (int i = 0; i < std::ssize(cells); ++i) {
        cells[i]->Received->SetActive(i < next);
        cells[i]->LightFx->SetActive(i == next && welfare.GetIsHaveSigninAward());
        cells[i]->ReSignIn->SetActive(i >= firstMakeUp && i < firstMakeUp + makeUps);
    }
}

/// Undoes a sign-in that the server has refused. `number` is the count that was set when the player pressed the cell.
static void TakeBackSignin(int32_t number, bool isMakeUp) {
    SignInData& data = *WelfareManager::Instance().SignInData;
    // The server may have sent newer data in the meantime.
    if (data.Num != number) return;
    // `isMakeUp` is the value that IsSigned had before the press, so it restores the flag.
    data.Num = number - 1;
    data.IsSigned = isMakeUp;
}

void SignInController::OnBtnClick(SignInCell& cell) {
    WelfareManager& welfare = WelfareManager::Instance();
    SignInData& data = *welfare.SignInData;
    if (cell.GetSceneObject().GetSiblingIndex() != data.Num || !welfare.GetIsHaveSigninAward())
        return cell.Item->PopToolTip();

    // The flag is in the shared data, so it also blocks a second claim if the page is opened anew
    // during the request.
    if (std::exchange(data.IsClaiming, true)) return;
    // If today's sign-in was already done, this one is a make-up.
    const bool isMakeUp = std::exchange(data.IsSigned, true);
    // The answer captures the raised number: going from 5 to 6, TakeBackSignin expects 6 and
    // restores 5.
    ++data.Num;
    const auto onAnswer = [page = Ref(this), reward = cell.Item->ItemData(), number = data.Num,
                           isMakeUp](bool success) {
        SignInData& data = *WelfareManager::Instance().SignInData;
        data.IsClaiming = false;
        if (!success) {
            TakeBackSignin(number, isMakeUp);
            // An update of the page may have shown the sign-in already.
            if (page) page->Show();
            return;
        }
        // Make-ups are counted only on success, so a refusal has nothing to undo here.
        if (isMakeUp) ++data.HaveResigninNum;
        data.IsSigned = true;
        if (page) page->Show();
        GameUtils::ShowAwardMsg(reward);
        WelfareController::RefreshRedPoints();
    };
    if (isMakeUp) welfare.AdditionalSignin(onAnswer);
    else welfare.Signin(onAnswer);
}

}  // namespace game
