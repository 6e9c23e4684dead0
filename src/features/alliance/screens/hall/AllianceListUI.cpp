/*
 * Lists alliances, lets the player search them, and sends or withdraws applications. Changes to
 * the list or to the player's own applications refill the rows, whose buttons depend on both. Once
 * the account reports that the player has joined an alliance, the screen closes and opens the hall
 * instead.
 */
#include "features/alliance/screens/hall/AllianceListUI.h"

#include "content/texts/Formats.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceUtil.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceItemDynamicCellController, nameLabel, ownerLabel, levelLabel, populationLabel, applyButton,
                 cancelButton, OnApplyButtonClick, OnCancelButtonClick)
DESCRIBE_MEMBERS(AllianceItemDynamicScroll)
DESCRIBE_MEMBERS(AllianceListUI, scroll, searchInput, emptyHint, OnCreateButtonClick, OnSearchButtonClick)

void AllianceItemDynamicCellController::Fill(const std::shared_ptr<AllianceItem>& item) {
    mItem = item;
    nameLabel->SetText(item->Name);
    ownerLabel->SetText(item->Owner);
    levelLabel->SetText(item->Level);
    populationLabel->SetText(Format("{0}/{1}", item->MemberCount, item->MaxMemberCount));
    FillApply();
}

void AllianceItemDynamicCellController::Clean() {
    mItem = nullptr;
    ClearTexts({nameLabel, ownerLabel, levelLabel, populationLabel});
    // With no item, this hides both buttons of the emptied cell.
    FillApply();
}

void AllianceItemDynamicCellController::FillApply() {
    // At most one of the two buttons is shown, depending on whether an application for this
    // alliance is pending.
    const bool hasApplied = mItem && Alliance().AccountApplies->Find(mItem->Id);
    SetShown(applyButton, mItem && !hasApplied);
    SetShown(cancelButton, hasApplied);
    // A full alliance keeps its apply button visible but disabled.
    applyButton->SetClickable(mItem && mItem->MemberCount < mItem->MaxMemberCount);
}

void AllianceItemDynamicCellController::OnApplyButtonClick() {
    if (!mItem) return;
    AllianceMembership& alliance = Alliance();
    const int32_t aid = mItem->Id;
    const auto pending = std::ssize(alliance.AccountApplies->AccountApplies);
    if (mItem->MemberCount >= mItem->MaxMemberCount) return MenuManager::Warning("ID_ALLIANCE_MEMBER_COUNT_LIMIT");
    // Tested against the shared applications, which may have changed since the row was filled.
    if (alliance.AccountApplies->Find(aid)) return MenuManager::Warning("ID_ALLIANCE_APPLY_APPLIED");
    // With a maximum of 5, the fifth application is still sent and the sixth is refused.
    if (pending >= alliance.Config->ApplyMaxCount)
        return MenuManager::Warning("ID_ALLIANCE_APPLY_TIMES_LIMITED", pending);

    // The rest of the waiting time after leaving an alliance: with an interval of 3600 and a
    // departure 600 seconds ago, 3000 remain. Zero or less means that the wait is over.
    const double wait = alliance.Config->ReapplyInterval - (AllianceUtil::Now() - alliance.Account->LeaveTime);
    if (wait > 0 && alliance.Account->State == eAllianceState::Leaved) {
        // Limited before the cast, because converting a double that doesn't fit into an int is
        // undefined behaviour.
        const auto seconds = static_cast<int>(std::min<double>(wait, INT32_MAX));
        return MenuManager::Warning("ID_ALLIANCE_APPLY_INTERVAL_LIMITED", Localizer::FormatDuration(seconds, true));
    }

    alliance.ApplyRequest(aid);
}

void AllianceItemDynamicCellController::OnCancelButtonClick() {
    if (!mItem) return;
    // The application may already be gone, for example after an answer, and then there is nothing
    // to withdraw.
    if (!Alliance().AccountApplies->Find(mItem->Id)) return MenuManager::Warning("ID_ALLIANCE_APPLY_CANCELED");
    Alliance().CancelRequest(mItem->Id);
}

void AllianceListUI::OnFocus() {
    Super::OnFocus();
    searchInput->SetValue("");
    whileFocused.Add(AllianceMembership::listDataId, this, &AllianceListUI::OnAllianceListListener);
    // A changed application alters no alliance, but the rows have to be refilled to swap their
    // buttons.
    whileFocused.Add(AllianceMembership::accountAppliesDataId, this, &AllianceListUI::OnAllianceListListener);
    whileFocused.Add(AllianceMembership::accountDataId, this, &AllianceListUI::OnAllianceAccountListener);
}

void AllianceListUI::OnSearchButtonClick() {
    // Searching for nothing goes back to the general list by having it fetched again.
    if (searchInput->GetValue().empty()) Alliance().MarkDirty(AllianceMembership::listDataId);
    else Alliance().SearchAllianceList(searchInput->GetValue());
}

void AllianceListUI::OnAllianceListListener() {
    scroll->SetDataItems(Alliance().Alliances->List);
    emptyHint->SetActive(scroll->GetItemCount() == 0);
}

void AllianceListUI::OnAllianceAccountListener() {
    // Other account changes arrive here too and must leave the screen open.
    if (Alliance().Account->State != eAllianceState::Joined) return;
    // The cached data may be that of the player's previous alliance.
    Alliance().MarkDirty(AllianceMembership::detailDataId);
    Alliance().MarkDirty(AllianceMembership::detailMembersDataId);
    Close();
    OpenView("AllianceHudUI");
}

}  // namespace game
