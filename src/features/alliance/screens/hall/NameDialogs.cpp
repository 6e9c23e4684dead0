/*
 * Handles the dialogs for creating an alliance, renaming it and editing its notice. Each reads its
 * input, stops at the first check that fails and then sends the request. Renaming and the notice
 * pass CloseIfDone as the callback for the reply. Creation has no callback: its dialog listens to
 * the account data and closes when the state there becomes Joined.
 */
#include "features/alliance/screens/hall/NameDialogs.h"

#include "content/texts/ProfanityFilter.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/AllianceUtil.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceCreateUI, input, costLabel, OnCreateButtonClick, OnInputSubmit)
DESCRIBE_MEMBERS(AllianceRenameUI, input, costLabel, OnRenameButtonClick, OnRenameSubmit)
DESCRIBE_MEMBERS(AllianceNoticeUI, input, OnNoticeButtonClick)

namespace {

/// Two Chinese characters or four letters.
constexpr int32_t kShortestNameWidth = 4;

/// The text id of the warning if the name is invalid, otherwise null.
const char* FindNameFault(const std::string& name) {
    // The checks run from the simplest to the width, and only the first fault is reported. The
    // result points to a literal, so the caller must not free it.
    if (name.empty()) return "ID_INPUT_EMPTY";
    if (name.find(' ') != name.npos) return "ID_INPUT_CONTAINS_SPACE";
    if (name.find('\n') != name.npos) return "ID_INPUT_CONTAINS_NEWLINE";
    if (GameUtils::GetStringWidth(name) < kShortestNameWidth) return "ID_NAME_COUNT_TOO_SHORT";
    return nullptr;
}

bool CheckIsDecent(const std::string& name) {
    // Test returns true for an acceptable name.
    if (ProfanityFilter::Test(name)) return true;
    ShowAlert("ID_NAME_ILLEGEL");
    return false;
}

}  // namespace

void AllianceCreateUI::OnFocus() {
    Super::OnFocus();
    ShowDiamondPrice(*costLabel, Alliance().Config->CreateCost.HC);
    whileFocused.Add(AllianceMembership::accountDataId, this, &AllianceCreateUI::OnAllianceAccountListener);
}

void AllianceCreateUI::OnCreateButtonClick() {
    const std::string name = input->GetValue();
    if (const char* fault = FindNameFault(name)) return MenuManager::Warning(fault);
    // Runs after the check of the form, so a malformed name is reported before the price or the
    // wording.
    if (!CheckDiamonds(Alliance().Config->CreateCost.HC) || !CheckIsDecent(name)) return;
    // Cleared before the request; OnAllianceAccountListener marks the detail data as dirty once
    // the player has joined.
    Alliance().ClearDirty(AllianceMembership::detailDataId);
    Alliance().CreateAlliance(name);
    Dungeon().CopyInfo->InitData();
}

void AllianceCreateUI::OnAllianceAccountListener() {
    // Other changes of the account, such as one that leaves the player outside an alliance, must
    // not close the dialog.
    if (Alliance().Account->State != eAllianceState::Joined) return;
    Alliance().MarkDirty(AllianceMembership::detailDataId);
    CorvaneTelemetry::PostBuy("AllianceCreate", 1, Alliance().Config->CreateCost.HC);
    Close();
}

void AllianceRenameUI::OnFocus() {
    Super::OnFocus();
    ShowDiamondPrice(*costLabel, Alliance().Config->RenameCost.HC);
}

void AllianceRenameUI::OnRenameButtonClick() {
    const std::string name = input->GetValue();
    // An unchanged name ends here without a message, so confirming it costs no diamonds.
    if (name == Alliance().Detail->Name || !CheckIsDecent(name)) return;
    if (const char* fault = FindNameFault(name)) return MenuManager::Warning(fault);
    // Renaming is left to the owner, whereas the notice below needs only GetIsAdmin.
    if (!AllianceUtil::IsOwner(AllianceUtil::GetLocalUid()))
        return MenuManager::Warning("ID_ALLIANCE_PERMISSION_NOT_OWNER");
    if (!CheckDiamonds(Alliance().Config->RenameCost.HC)) return;
    Alliance().AdminRename(name, {this, &AllianceRenameUI::CloseIfDone});
}

Task AllianceNoticeUI::OnAddToStack() {
    // Starts from the current notice, so that confirming without an edit is recognised as no
    // change.
    input->SetValue(Alliance().Detail->Notice);
    co_await Super::OnAddToStack();
}

void AllianceNoticeUI::OnNoticeButtonClick() {
    const std::string text = input->GetValue();
    if (text == Alliance().Detail->Notice) return;
    if (!AllianceUtil::GetIsAdmin()) return MenuManager::Warning("ID_ALLIANCE_PERMISSION_NOT_OWNER");
    if (text.empty()) return MenuManager::Warning("ID_INPUT_EMPTY");
    // Unlike in a name, a newline isn't refused here.
    if (text.find(' ') != text.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_SPACE");

    // An offensive name is refused, but a notice is filtered and still sent. The input then shows
    // the text that was actually sent.
    const std::string notice = ProfanityFilter::Filter(text);
    input->SetValue(notice);
    Alliance().AdminNotice(notice, {this, &AllianceNoticeUI::CloseIfDone});
}

}  // namespace game
