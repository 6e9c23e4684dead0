/*
 * Drives two lists about help with escorts: in one the player asks members for help, in the other
 * the player answers their requests. Each screen requests its data when it is added to the stack
 * and listens for changes from OnFocus on. A button in a cell checks the remaining allowance and
 * sends a request. After a success it changes the shared data and marks it as dirty, which makes
 * the screen's listener fill the list again.
 */
#include "features/alliance/screens/escort/HelpViews.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "playerdata/vip/VIPTemplateManager.h"

namespace game {

using namespace QZ;

using namespace AllianceEscortUtil;

DESCRIBE_MEMBERS(ApplyHelpDynamicCellController, PlayerNameLabel, PlayerLevelLabel, PlayerIcon, ApplyBtn, HasApplyBtn,
                 OnApplyHelpClick)
DESCRIBE_MEMBERS(ApplyHelpDynamicScroll)
DESCRIBE_MEMBERS(ApplyHelpController, ResidueApplyHelpNumLabel, Scroll, OnRefreshBtnClick)
DESCRIBE_MEMBERS(HelpApplyDynamicCellController, PlayerNameLabel, PlayerLevelLabel, PlayerIcon, OnAgreeBtnClick,
                 OnRejectBtnClick)
DESCRIBE_MEMBERS(HelpApplyDynamicScroll)
DESCRIBE_MEMBERS(HelpApplyController, ResidueHelpNumLabel, Scroll)

namespace {

constexpr int32_t kHelpGiven = 902089;
constexpr int32_t kAllowanceUsedUp = 902093;

bool CheckAllowance(int32_t remaining, const std::string& nameId) {
    // The message appears here, so callers just return on false. A remaining count of 1 still
    // passes.
    if (remaining < 1) ShowMessage(kAllowanceUsedUp, {{"0", Localizer::GetString(nameId)}});
    return remaining >= 1;
}

void ShowAllowance(Label& label, int32_t remaining, const std::string& key) {
    label.SetText(GameColorValue::FormatResidueStr(remaining, VIPTemplateManager::Instance().GetTotalNum(key)));
}

// Both kinds of list entry pass as an EscortHelper, so the two cells show a player in the same
// way.
void ShowHelper(const EscortHelper& helper, Label& name, Label& level, DynamicUISprite& icon) {
    name.SetText(helper.PlayerName);
    level.SetText(helper.PlayerLevel);
    icon.SetSpriteName(helper.Portrait);
}

void DropRequest(int64_t uid) {
    Escort().HelpApplyInfo->Remove(uid);
    // Removing the entry doesn't notify anyone by itself; this id is the one that
    // HelpApplyController listens to.
    GameDataLumoxManager::Instance().SetDirty(AllianceEscort::helpApplyDataId);
}

}  // namespace

void ApplyHelpDynamicCellController::Fill(const std::shared_ptr<ApplyHelpNode>& member) {
    mItem = member;
    ShowHelper(*member, *PlayerNameLabel, *PlayerLevelLabel, *PlayerIcon);
    // The two conditions are opposites, so exactly one of the button and its replacement is
    // visible.
    SetShown(ApplyBtn, member->State == eAllianceApplyHelpState::None);
    HasApplyBtn->SetActive(member->State != eAllianceApplyHelpState::None);
}

void ApplyHelpDynamicCellController::Clean() {
    // The click handler tests this pointer, so a click on an emptied cell does nothing.
    mItem = nullptr;
    ClearTexts({PlayerNameLabel, PlayerLevelLabel});
    PlayerIcon->SetSpriteName("");
}

void ApplyHelpDynamicCellController::OnApplyHelpClick() {
    if (!mItem || !CheckAllowance(GetResidueApplyHelpCount(), "ID_APPLY_HELP_COUNT")) return;
    // Captures the member instead of the cell, which may show someone else when the answer
    // arrives.
    Escort().ApplyHelp(mItem->Uid, [member = mItem](bool success) {
        if (!success) return;
        // The state only moves forward: if it has already passed Applyed by now, the larger value
        // stays.
        member->State = std::max(member->State, eAllianceApplyHelpState::Applyed);
        GameDataLumoxManager::Instance().SetDirty(AllianceEscort::applyHelpDataId);
    });
}

Task ApplyHelpController::OnAddToStack() {
    Escort().GetApplyHelpInfo();
    co_await Super::OnAddToStack();
}

void ApplyHelpController::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceEscort::applyHelpDataId, this, &ApplyHelpController::OnDataListenter);
}

void ApplyHelpController::OnDataListenter() {
    // The remaining count is shown against the total that the player's VIP privileges grant.
    ShowAllowance(*ResidueApplyHelpNumLabel, GetResidueApplyHelpCount(), VIPPrivilegeKey::EscortHelpTimes);
    Scroll->SetDataItems(Escort().ApplyHelpInfo->ApplyHelpList);
}

void HelpApplyDynamicCellController::Fill(const std::shared_ptr<HelpApplyNode>& request) {
    mItemData = request;
    ShowHelper(*request, *PlayerNameLabel, *PlayerLevelLabel, *PlayerIcon);
}

void HelpApplyDynamicCellController::Clean() {
    mItemData = nullptr;
    ClearTexts({PlayerNameLabel, PlayerLevelLabel});
    PlayerIcon->SetSpriteName("");
}

void HelpApplyDynamicCellController::OnAgreeBtnClick() {
    if (!mItemData || !CheckAllowance(GetResidueHelpApplyCount(), "ID_HELP_APPLY")) return;
    // Remembered before the request so that the help is counted once. If it was 2 and the reply
    // has already made it 3, the maximum stays 3; if not, 2 + 1 gives the same 3.
    const int32_t helpsBefore = Escort().HelpApplyInfo->HaveHelpNum;
    Escort().Agree(mItemData->InviteId, [request = mItemData, helpsBefore](bool success) {
        if (!success) return;
        // The reply may already have increased this number.
        int32_t& helps = Escort().HelpApplyInfo->HaveHelpNum;
        helps = std::max(helps, helpsBefore + 1);
        DropRequest(request->Uid);
        // The name is text from another player, so it is escaped to keep symbol codes in it from
        // being interpreted.
        ShowMessage(kHelpGiven, {{"0", SymbolText::Escape(request->PlayerName)}});
    });
}

void HelpApplyDynamicCellController::OnRejectBtnClick() {
    if (!mItemData || !CheckAllowance(GetResidueHelpApplyCount(), "ID_HELP_APPLY")) return;
    // The server identifies the request by InviteId, while the local list removes it by the
    // sender's Uid. A refusal leaves HaveHelpNum unchanged.
    Escort().Reject(mItemData->InviteId, [uid = mItemData->Uid](bool success) {
        if (success) DropRequest(uid);
    });
}

Task HelpApplyController::OnAddToStack() {
    Escort().GetHelpApplyInfo();
    co_await Super::OnAddToStack();
}

void HelpApplyController::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceEscort::helpApplyDataId, this, &HelpApplyController::OnDataListener);
}

void HelpApplyController::OnDataListener() {
    ShowAllowance(*ResidueHelpNumLabel, GetResidueHelpApplyCount(), VIPPrivilegeKey::EscortReinforceTimes);
    // Also runs after DropRequest, which is how an answered request disappears from the list.
    Scroll->SetDataItems(Escort().HelpApplyInfo->HelpApplyList);
}

}  // namespace game
