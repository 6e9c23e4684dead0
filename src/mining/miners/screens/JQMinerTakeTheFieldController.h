#pragma once

#include "engine/ui/controls/Button.h"
#include "mining/MineEvents.h"
#include "mining/miners/screens/JQGetNewMinerView.h"
#include "mining/miners/screens/JQMinerUpgradeShowView.h"
#include "mining/miners/screens/JQMinerUpgradeView.h"
#include "mining/miners/screens/MinerCards.h"

namespace game {

/// The miner screen ("JQMinerUIView", "JQMinerUI"). The player places miners on roads and removes them, buys new ones,
/// charges their gear, and raises their levels and titles.
class JQMinerTakeTheFieldController : public MineScreen {
    DESCRIBE(JQMinerTakeTheFieldController, MineScreen)
public:
    struct RoadButton {
        DESCRIBE_RECORD(RoadButton)
        Ref<Button> button;
        Ref<Label> LockLabel;
    };

    /// The buttons in the order of the roads, and the cards in the order of the positions on the selected road.
    std::vector<RoadButton> MineBtnList;
    std::vector<Ref<JQMinerTakeTheFieldWorkMinerTemplate>> WorkMinerList;
    Ref<JQMinerTakeTheFieldScroll> FreeScroll;
    Ref<SceneObject> noIdleHint;

    /// Shown over the selected card, with the buttons for that miner.
    Ref<SceneObject> SelectMinerClickTran;
    Ref<SceneObject> MinerEnterBtn;
    Ref<SceneObject> MinerLeaveBtn;

    Ref<Button> ChargeBtn;
    Ref<Label> levelLimitLabel;
    Ref<MinePanel> chargePanel;
    Ref<Label> OneKeyChargeLabel;

    Ref<MinePanel> buyPanel;
    Ref<Label> BuyPriceLabel;
    Ref<SceneObject> purchaseEffect;
    Ref<JQGetNewMinerView> minerShow;
    Ref<JQMinerUpgradeView> uplevelView;
    Ref<JQMinerUpgradeShowView> upgradeView;

    /// Selects the middle road.
    void InitData() { OnMineBtnClick(0); }
    void OnMineBtnClick(int32_t roadNum);
    void OnMinerEnterBtnClick() { SendToWork(curSelectMinerId); }
    void OnMinerLeaveBtnClick();
    void OnMinerInfoBtnClick();
    void OnMinerRuleBtnClick() { OpenRules("ID_MINER_INFO_RULE"); }

    void OnViewOpenOrClose();
    void OnBuyBtnClick();
    void OnBuyAgainClick() { StartTask(BuyAgain()); }
    void OnP2OKBtnClick();

    void OnOneKeyChargeViewOpen();
    void OnOneKeyChargeOk();
    void OnOneKeyChargeViewClose() { chargePanel->Close(); }

    void OnUpgradeViewOpenOrClose();
    void OnSendBtnClick();
    void OnUpLevelBtnClick();
    void OnUpgradeBtnClick();
    void OnP4OkBtnClick() { upgradeView->Close(); }

    Task OnAddToStack() override;
    void OnFocus() override;
    void OnLateFrame() override;

private:
    void InitUI();
    void InitMineBtnList();
    void InitWorkMiners();
    void InitFreeMiners();
    ScrollView& GetIdleView() const;
    void InitChargeButton();
    Task RefreshRegularly();

    void OnMinerSelectFunc(const OnMinerSelectEvent& event);
    void CancelSelect();
    void ScrollToSelection();
    /// Shows a message and returns false if the selected road is full.
    bool SendToWork(int32_t minerId);
    void ShowMiner(int32_t minerId);

    Task PresentNewMiner();
    Task BuyAgain();
    void OnAllCharged(bool accepted);

    int32_t curMineType = 0;
    /// 0 and -1 if no miner is selected. An idle miner also has the position -1.
    int32_t curSelectMinerId = 0;
    int32_t curSelectMinerPos = -1;
    Ref<SceneObject> selectedCard;
};

}  // namespace game
