/*
 * Declares the screen with the mine's statistics and its main panel. The controller owns the flow:
 * its buttons open and close the panels for the next level and the report, while the main panel
 * only displays figures that the data managers hold.
 */
#pragma once

#include "mining/field/screens/JQMineFieldReportView.h"
#include "mining/field/screens/JQMineFieldUplevelView.h"

namespace game {

/// Shows the mine's statistics.
class JqMineFieldMainView : public MinePanel {
    DESCRIBE(JqMineFieldMainView, MinePanel)
public:
    Ref<Label> TopTitle;
    Ref<Sprite> MineFieldIcon;
    Ref<Label> suanliLabel;
    Ref<Label> glodDiggLabel;
    Ref<Label> DorinLabel;
    Ref<Label> minersValueLabel;
    Ref<Label> equipFeesLabel;
    Ref<Label> dorinReservesLabel;
    Ref<Label> goldReservesLabel;
    Ref<Label> allDorinLabel;
    Ref<Label> allGoldLabel;

    // Fills the labels but doesn't open the panel; the controller opens it first.
    void Show();
};

/// The screen for the mine as a whole ("JQMineFieldView"), with panels for the next level and the daily report.
class JQMineFieldController : public MineScreen {
    DESCRIBE(JQMineFieldController, MineScreen)
public:
    Ref<JqMineFieldMainView> panel_MainView;
    Ref<JQMineFieldUplevelView> panel1_UplevelView;
    Ref<JQMineFieldReportView> panel2_ReportView;

    void OnMineUplevelBtnClick() { panel1_UplevelView->Show(); }
    // Requests the level-up itself, whereas OnMineUplevelBtnClick only opens the panel that
    // describes it.
    void OnPlayerUplevelBtnClick();
    void OnMineReportBtnClick() { panel2_ReportView->Show(); }
    void OnP1ReturnBtnClick() { panel1_UplevelView->Close(); }
    void OnP2ReturnBtnClick() { panel2_ReportView->Close(); }
    void OnMineRuleBtnClick() { OpenRules("ID_MINE_RULE"); }

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    // Runs when the basic data request has answered.
    void OnPanelViewShow();
};

}  // namespace game
