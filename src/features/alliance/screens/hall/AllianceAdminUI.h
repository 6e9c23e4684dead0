#pragma once

#include "features/alliance/screens/AllianceScreen.h"

namespace game {

/// The buttons that lead to the management screens. A plain admin only gets to the applications.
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
    /// Ownership is handed over in the member list, so this leads there.
    void OnTransferButtonClick();
    void OnAllMessageButtonClick();

    void OnFocus() override;
    void OnBlur() override;
};

/// The place of the mail to all members, which isn't open yet.
class AllianceMailUI : public AllianceScreen {
    DESCRIBE(AllianceMailUI, AllianceScreen)
};

}  // namespace game
