#include "features/alliance/screens/hall/AllianceAppliesUI.h"

#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/ScreenParts.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ApplyDynamicCellController, nameLabel, levelLabel, donateDegreeLabel, raceSprite, OnAcceptButtonClick,
                 OnRejectButtonClick)
DESCRIBE_MEMBERS(ApplyDynamicScroll)
DESCRIBE_MEMBERS(AllianceAppliesUI, scroll, sumLabel)

void ApplyDynamicCellController::Fill(const std::shared_ptr<AllianceApply>& apply) {
    mApply = apply;
    nameLabel->SetText(apply->Name);
    raceSprite->SetSpriteName(AllianceUtil::GetRaceSpriteName(apply->Race));
    levelLabel->SetText(apply->Level);
    donateDegreeLabel->SetText(AllianceUtil::ToTFS(apply->DonateDegree));
}

void ApplyDynamicCellController::Clean() {
    mApply = nullptr;
    ClearTexts({nameLabel, levelLabel, donateDegreeLabel});
    raceSprite->SetSpriteName("");
}

void ApplyDynamicCellController::OnAcceptButtonClick() {
    AllianceDetail& detail = *Alliance().Detail;
    if (detail.MemberCount >= detail.MaxMemberCount) return MenuManager::Warning("ID_ALLIANCE_MEMBER_COUNT_LIMIT");
    if (!TakeApplication()) return;
    ++detail.MemberCount;
    Alliance().AcceptAllianceApplyRequest(mApply->Uid);
}

void ApplyDynamicCellController::OnRejectButtonClick() {
    if (TakeApplication()) Alliance().RejectAllianceApplyRequest(mApply->Uid);
}

bool ApplyDynamicCellController::TakeApplication() {
    if (!mApply || !Alliance().DetailApplies->Find(mApply->Uid)) return false;
    Alliance().DetailApplies->Remove(mApply->Uid);
    // The row is removed immediately, so a second tap would answer the next application.
    ScreenParts::BlockInput(0.5f);
    return true;
}

void AllianceAppliesUI::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceManager::detailAppliesDataId, this, &AllianceAppliesUI::ShowApplications);
    whileFocused.Add(AllianceManager::detailMembersDataId, this, &AllianceAppliesUI::CountMembers);
}

void AllianceAppliesUI::ShowApplications() {
    scroll->SetDataItems(Alliance().DetailApplies->DetailApplies);
    sumLabel->SetText(Localizer::Format("ID_NUMBER_OF_BRANCHES", AllianceUtil::ToTFS(scroll->GetItemCount())));
}

void AllianceAppliesUI::CountMembers() {
    const auto& members = Alliance().DetailMembers->Members;
    // Empty until the list has arrived.
    if (!members.empty()) Alliance().Detail->MemberCount = static_cast<int32_t>(members.size());
}

}  // namespace game
