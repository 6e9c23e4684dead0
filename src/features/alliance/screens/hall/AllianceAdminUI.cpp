/*
 * Decides on each focus which management buttons can be clicked and which notification marks are
 * shown. The screen hides itself when it loses the focus and shows itself again when it regains
 * it, so the state is brought up to date on every return from a screen opened here. Transferring
 * the ownership has no screen of its own and leads back to the hall's member tab.
 */
#include "features/alliance/screens/hall/AllianceAdminUI.h"

#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/screens/hall/AllianceHudUI.h"
#include "gamedata/Messages.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceAdminUI, levelUpButton, copySceneButton, transferButton, renameButton, raceBattleButton,
                 technologyUpButton, allMessageButton, noticeButton, applyNotification, battleApplyNotification,
                 OnLevelUpButtonClick, OnAppliesButtonClick, OnCopySceneButtonClick, OnRenameButtonClick,
                 OnRaceBattleButtonClick, OnTechnologyUpButtonClick, OnNoticeButtonClick, OnTransferButtonClick,
                 OnAllMessageButtonClick)
DESCRIBE_MEMBERS(AllianceMailUI)

void AllianceAdminUI::OnFocus() {
    Super::OnFocus();
    if (!Visibility()) Show(true);
    const auto player = AllianceUtil::GetLocalPlayer();
    // Without a local player, the buttons are disabled too. The test excludes only the Admin role.
    // The button for the applications isn't in the list below, so it isn't affected.
    const bool mayManage = player && player->Role != eAllianceMemberRole::Admin;
    for (const auto& button : {levelUpButton, copySceneButton, transferButton, renameButton, raceBattleButton,
                               technologyUpButton, allMessageButton, noticeButton})
        button->SetClickable(mayManage);
    applyNotification->SetActive(Alliance().Detail->ApplyCount > 0);
    battleApplyNotification->SetActive(AllianceUtil::GetIsMeetApplyCondition() || AllianceUtil::GetIsResidueGift());
}

void AllianceAdminUI::OnBlur() {
    Super::OnBlur();
    if (Visibility()) Show(false);
}

void AllianceAdminUI::OnTransferButtonClick() {
    // If the hall isn't open, there is no tab to switch and this screen just closes.
    if (auto* hall = GlobalMenuManager::Instance()->GetMenu<AllianceHudUI>("AllianceHudUI")) hall->OnMemberTab();
    Close();
}

void AllianceAdminUI::OnAllMessageButtonClick() {
    ShowMessage(MessageTemplateManager::NoOpenTipsId);
}

}  // namespace game
