/*
 * Runs the screen with the mine's statistics. Its main panel stays hidden until the request for
 * basic data answers; then the miners and the mine's figures are refreshed, and the panel opens
 * and fills its labels from the gold model and the mine's manager. A level-up goes through the
 * same manager, and an accepted one sets a flag in the main menu state and closes the screen.
 */
#include "mining/field/screens/JQMineFieldController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "features/common/MainMenuState.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQUGoldModel.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "ui/common/messages/Notices.h"

#include <cmath>

namespace game {

using Mine = JQMineFieldDataManager;

DESCRIBE_MEMBERS(JqMineFieldMainView, TopTitle, MineFieldIcon, suanliLabel, glodDiggLabel, DorinLabel, minersValueLabel,
                 equipFeesLabel, dorinReservesLabel, goldReservesLabel, allDorinLabel, allGoldLabel)
DESCRIBE_MEMBERS(JQMineFieldController, panel_MainView, panel1_UplevelView, panel2_ReportView, OnMineUplevelBtnClick,
                 OnPlayerUplevelBtnClick, OnMineReportBtnClick, OnP1ReturnBtnClick, OnP2ReturnBtnClick,
                 OnMineRuleBtnClick)

void JqMineFieldMainView::Show() {
    const auto& model = JQUGoldModel::GetInstance();
    const auto& mine = Mine::Instance();
    const auto perDay = [](const std::string& amount) { return QZ::Localizer::Format("ID_Miner_DataPreDay", amount); };

    JQMineFieldUplevelView::ShowMineLevel(*MineFieldIcon, *TopTitle, Mine::GetmineLevel());
    suanliLabel->SetText(FormatFixed(model.GetEffectiveSuanli(), 0));
    if (TaskSystem::GetIsActiveGainBuff()) suanliLabel->SetColour(GameColorValue::Green_Color);
    // The rate is per second, so 0.01 becomes 864 per day.
    glodDiggLabel->SetText(perDay(FormatAmount(mine.totalGoldDigg() * MineUtil::kSecondsPerDay, 3)));
    DorinLabel->SetText(perDay(FormatAmount(model.EstimateCoinsPerDay(), 4)));
    // ToText would format values from ten million with an exponent.
    minersValueLabel->SetText(FormatFixed(mine.totalMinerValue(), 0));
    equipFeesLabel->SetText(FormatFixed(mine.totalEquipFees(), 2));
    dorinReservesLabel->SetText(Mine::GetresDiamond());
    goldReservesLabel->SetText(Mine::GetresGold());
    allDorinLabel->SetText(FormatAmount(Mine::GetTotalDiamond(), 3));
    // The fraction is dropped before formatting, so 12.9 counts as 12.
    allGoldLabel->SetText(FormatAmount(std::floor(Mine::GetTotalGold()), 3));
}

Task JQMineFieldController::OnAddToStack() {
    SetShown(panel_MainView, false);
    // The handler ignores its argument, so the panel also opens after a negative answer, with the
    // figures that are stored.
    Mine::Instance().GetBasicData({this, [this](bool) { OnPanelViewShow(); }});
    co_await Super::OnAddToStack();
}

void JQMineFieldController::OnPanelViewShow() {
    // Both refreshes must come before Show, which copies the figures into the labels once and
    // doesn't follow later changes.
    JQMinerDataManager::Instance().InitAllMiners();
    Mine::Instance().RefurbishMineData();
    panel_MainView->Open();
    panel_MainView->Show();
}

Task JQMineFieldController::OnRemoveFromStack() {
    panel_MainView->Close();
    // Delays the base class's removal until 0.2 seconds after the panel was told to close.
    co_await Seconds(0.2f);
    co_await Super::OnRemoveFromStack();
}

void JQMineFieldController::OnPlayerUplevelBtnClick() {
    if (Mine::GetmineLevel() >= Mine::kMaxMineLevel) return ShowTip("ID_Mine_Full_Grade");
    // The screen may be gone when the answer arrives, hence the Ref and the check before Close.
    // The flag and the sound don't depend on the screen.
    Mine::Instance().MineUplevel([screen = Ref(this)](bool accepted) {
        if (!accepted) return;
        GetMainMenuState().isMineUplevel = true;
        CorvaneAudio::PostEvent("UI/LevelUp");
        if (screen) screen->Close();
    });
}

}  // namespace game
