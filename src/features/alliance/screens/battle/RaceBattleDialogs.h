#pragma once

#include "features/alliance/AllianceScreen.h"

namespace game {

/// Base of the race battle's dialogs, with buttons for the standings and the rules.
class RaceBattleDialog : public AllianceScreen {
    DESCRIBE(RaceBattleDialog, AllianceScreen)
public:
    void OnForwardSelectionClick() { OpenView("AllianceForwardSelectionUI"); }
    void OnFinalsClick() { OpenView("AllianceFinalsUI"); }
    void OnRulesClick();
};

/// Here the leaders apply for a season, and the owner opens the awards.
class AllianceRaceBattleUI : public RaceBattleDialog {
    DESCRIBE(AllianceRaceBattleUI, RaceBattleDialog)
public:
    Ref<Button> applyButton;
    Ref<Button> giftAllocationButton;
    Ref<SceneObject> applyRedPoint;
    Ref<SceneObject> giftAllocationRedPoint;

    void OnApplyClick();
    void OnGiftAllocationClick();

    void OnFocus() override;

private:
    void ShowButtons();
    void Apply();
};

/// Shows a countdown to the end of the entry phase, and lets members enter the battle field.
class AllianceRaceBattleCountDownUI : public RaceBattleDialog {
    DESCRIBE(AllianceRaceBattleCountDownUI, RaceBattleDialog)
public:
    Ref<Label> CountDownLabel;
    Ref<Button> StartBattleButton;

    void OnStartBattleClick();
    void OnCheerClick();

    void OnFocus() override;
    void OnFrame() override;

private:
    void ShowPhase();

    bool IsAtEnterFieldTime = false;
};

}  // namespace game
