#pragma once

#include "features/alliance/AllianceScreen.h"

namespace game {

/// The buttons that open the management screens. A plain admin can only open the applications.
class AllianceAdminUI : public AllianceScreen {
    DESCRIBE(AllianceAdminUI, AllianceScreen)
public:
    Ref<Button> levelUpButton;
    Ref<Button> copySceneButton;
    Ref<Button> transferButton;
    Ref<Button> renameButton;
    Ref<Button> raceBattleButton;
    Ref<Button> technologyUpButton;
    Ref<Button> allMessageButton;
    Ref<Button> noticeButton;
    Ref<SceneObject> applyNotification;
    Ref<SceneObject> battleApplyNotification;

    void OnLevelUpButtonClick() { OpenView("AllianceLevelUpUI"); }
    void OnAppliesButtonClick() { OpenView("AllianceAppliesUI"); }
    void OnCopySceneButtonClick() { OpenView("AllianceCopyHudUI"); }
    void OnRenameButtonClick() { OpenView("AllianceRenameUI"); }
    void OnRaceBattleButtonClick() { OpenView("AllianceRaceBattleUI"); }
    void OnTechnologyUpButtonClick() { OpenView("AllianceTechnologyUpUI"); }
    void OnNoticeButtonClick() { OpenView("AllianceNoticeUI"); }
    /// Opens the member list, where the owner can transfer the ownership.
    void OnTransferButtonClick();
    void OnAllMessageButtonClick();

    void OnFocus() override;
    void OnBlur() override;
};

/// A placeholder for mails to all members, which aren't available yet.
class AllianceMailUI : public AllianceScreen {
    DESCRIBE(AllianceMailUI, AllianceScreen)
};

}  // namespace game
