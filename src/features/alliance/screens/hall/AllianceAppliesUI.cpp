/*
 * Lists the pending applications and sends the answer for the row that was tapped. While the
 * screen has the focus, changed applications refill the rows, and a changed member list corrects
 * the member count that accepting is checked against. The rows don't remove themselves after an
 * answer; they follow the shared data.
 */
#include "features/alliance/screens/hall/AllianceAppliesUI.h"

#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ApplyDynamicCellController, nameLabel, levelLabel, donateDegreeLabel, raceSprite, OnAcceptButtonClick,
                 OnRejectButtonClick)
DESCRIBE_MEMBERS(ApplyDynamicScroll)
DESCRIBE_MEMBERS(AllianceAppliesUI, scroll, sumLabel)

/// The answered row has just gone, so a second tap would answer the next application.
static void KeepSecondTapOut(bool isAnswered) {
    // A failed request doesn't block the next tap, so the player can try again at once.
    if (isAnswered) IgnoreSecondTap();
}

void ApplyDynamicCellController::Fill(const std::shared_ptr<AllianceApply>& apply) {
    mApply = apply;
    nameLabel->SetText(apply->Name);
    raceSprite->SetSpriteName(AllianceUtil::GetRaceSpriteName(apply->Race));
    levelLabel->SetText(apply->Level);
    donateDegreeLabel->SetText(AllianceUtil::ToTFS(apply->DonateDegree));
}

void ApplyDynamicCellController::Clean() {
    // A recycled cell may stay without an application, and the null makes both of its buttons do
    // nothing.
    mApply = nullptr;
    ClearTexts({nameLabel, levelLabel, donateDegreeLabel});
    raceSprite->SetSpriteName("");
}

void ApplyDynamicCellController::OnAcceptButtonClick() {
    const AllianceDetail& detail = *Alliance().Detail;
    // Checked before anything is sent: with 50 of 50 members, the player gets the warning and the
    // application stays unanswered.
    if (detail.MemberCount >= detail.MaxMemberCount) return MenuManager::Warning("ID_ALLIANCE_MEMBER_COUNT_LIMIT");
    if (mApply) Alliance().AcceptAllianceApplyRequest(mApply->Uid, KeepSecondTapOut);
}

void ApplyDynamicCellController::OnRejectButtonClick() {
    if (mApply) Alliance().RejectAllianceApplyRequest(mApply->Uid, KeepSecondTapOut);
}

void AllianceAppliesUI::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceMembership::detailAppliesDataId, this, &AllianceAppliesUI::ShowApplications);
    whileFocused.Add(AllianceMembership::detailMembersDataId, this, &AllianceAppliesUI::CountMembers);
}

void AllianceAppliesUI::ShowApplications() {
    scroll->SetDataItems(Alliance().DetailApplies->DetailApplies);
    // The total is read back from the list, so the items must be set first.
    sumLabel->SetText(Localizer::Format("ID_NUMBER_OF_BRANCHES", AllianceUtil::ToTFS(scroll->GetItemCount())));
}

void AllianceAppliesUI::CountMembers() {
    // OnAcceptButtonClick reads the count from Detail, so it is replaced here by the size of the
    // actual list.
    const auto& members = Alliance().DetailMembers->Members;
    // Empty until the list has arrived.
    if (!members.empty()) Alliance().Detail->MemberCount = static_cast<int32_t>(members.size());
}

}  // namespace game
