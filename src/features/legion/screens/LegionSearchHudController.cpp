/*
 * Lists legions for a player to search, apply to or join, and leads to founding a new one.
 * Searches and applications go out as legion events; results come back through
 * NotifyUpdateSearchItemDatas to SetData, which rebuilds the list. Each row knows its legion's id
 * and sends its own application or cancellation. Once the account's state says that the player has
 * joined, the screen closes and the legion's own UI is shown instead.
 */
#include "features/legion/screens/LegionSearchHudController.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/alliance/legion/LegionModel.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LegionSearchItem, applyBtn, cancelApplyBtn, conditionLabel, conditionNoteLabel, peopleNumLabel,
                 legionLevelLabel, legionNameLabel, applyLabel, lgionIconSpt, OnClickApply, OnClickCancelApply)
DESCRIBE_MEMBERS(LegionSearchHudController, searchInput, scrollView, searchItemTemplate, searchItems, emptyHint,
                 legionCreateView, legionChangeIconView, OnClickSearchGroup, OnClickQuickJoin, OnClickCreateGroup)

static constexpr double kSearchGuardSeconds = 1;

void LegionSearchItem::SetData(const SearchItemData& data) {
    legionID = data.id;
    legionNameLabel->SetText(data.legionName);
    legionLevelLabel->SetText(data.legionLevel);
    peopleNumLabel->SetText(Format("{0}/{1}", data.currentPeopleNum, data.maxPeopleNum));
    if (!data.iconSpriteName.empty()) lgionIconSpt->SetSpriteName(data.iconSpriteName);
    // A level below 1 means no limit, so 0 gives the text for that and 20 gives the limit with its
    // number.
    conditionLabel->SetText(data.conditionLevel < 1 ? Localizer::GetString("ID_LEGION_NO_LIMIT")
                                                    : Localizer::Format("ID_LEGION_LEVEL_LIMIT", data.conditionLevel));
    conditionNoteLabel->SetText(
        Localizer::GetString(data.isNeedApprove ? "ID_LEGION_NEEDS_APPROVAL" : "ID_LEGION_FREE_TO_JOIN"));

    const char* caption = data.isHasApplyed ? "ID_LEGION_APPLIED" : "ID_LEGION_APPLY";
    // Being full outranks an application: at 50 of 50 members the caption says so even if the
    // player has applied, while the button for cancelling is still shown.
    if (data.currentPeopleNum >= data.maxPeopleNum) caption = "ID_LEGION_FULL";
    applyLabel->SetText(Localizer::GetString(caption));
    ZVUIUtil::SetGreyButtonEnable(*applyBtn, data.isReachCondition);
    SetShown(cancelApplyBtn, data.isHasApplyed);
}

void LegionSearchItem::OnClickApply() {
    GetLegionEvent().SendApplyJoinLegion(legionID);
}

void LegionSearchItem::OnClickCancelApply() {
    GetLegionEvent().SendCancelApplyJoinLegion(legionID);
}

void LegionSearchHudController::OnCreated() {
    Super::OnCreated();
    LegionEvent& events = GetLegionEvent();
    legionCreateView->onClickChangeLegionIcon = {this, [this] { SetShown(legionChangeIconView, true); }};
    legionCreateView->onClickSendCreateLegion = events.SendCreateLegionMsg;
    // The chosen icon goes straight back to the create view, without passing through this screen.
    legionChangeIconView->confirmIconAction = {legionCreateView.Get(), &LegionCreateView::SetLegionIcon};
    events.CloseLegionHudUI.Add(this, &Self::Close);
    events.NotifyLegionAccount.Add(this, &Self::OnLegionAccount);
    events.NotifyUpdateSearchItemDatas.Add(this, &Self::SetData);
}

Task LegionSearchHudController::OnAddToStack() {
    // Must come before the hint is hidden, because SetData shows the hint for an empty list.
    SetData(LegionModel::GetInstance().searchItemDatas);
    // Hidden until the server has answered: before that, the list is always empty.
    emptyHint->SetActive(false);
    co_await Super::OnAddToStack();
}

void LegionSearchHudController::SetData(const std::vector<SearchItemData>& searchItemDatas) {
    // Taken before SetNumTemplate changes the number of rows. Going from 10 rows to 8 counts as a
    // new list and scrolls back to the start, but 10 to 9 keeps the position. Adding 2 on the
    // right avoids an unsigned subtraction that would wrap around when the list grows.
    const bool hasShrunk = searchItems.size() >= searchItemDatas.size() + 2;
    ZVUIUtil::SetNumTemplate(*searchItemTemplate, searchItems, std::ssize(searchItemDatas), 0);
    for (size_t i = 0; i < searchItemDatas.size(); ++i) searchItems[i]->SetData(searchItemDatas[i]);
    emptyHint->SetActive(searchItemDatas.empty());
    if (hasShrunk) scrollView->ResetPosition();
    else scrollView->RestrictWithinBounds(true);
}

void LegionSearchHudController::OnClickSearchGroup() {
    const double now = Time::realtimeSinceStartup();
    // After a search at 100.0 seconds, a click at 100.6 is dropped and one at 101.0 goes through.
    // A dropped click doesn't prolong the wait, since the time is stored only below.
    if (now - _waitSearchTime < kSearchGuardSeconds) return;
    _waitSearchTime = now;
    GetLegionEvent().SearchLegion(searchInput->GetValue());
}

void LegionSearchHudController::OnClickQuickJoin() {
    GetLegionEvent().SearchQuickJoinLegion();
}

void LegionSearchHudController::OnLegionAccount(const AllianceAccount& account) {
    // The notification may also come while this screen isn't open, and must not bring up the
    // legion's UI then.
    if (account.State != eAllianceState::Joined || !IsOpen()) return;
    Close();
    GetLegionEvent().LegionShowUI();
}

}  // namespace game
