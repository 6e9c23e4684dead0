/*
 * Runs the screen on which the player puts miners to work on a road and inspects, improves, buys
 * or charges them. Its state is the chosen road and the selection, which consists of a miner's id,
 * position and card; a select event sets it and CancelSelect clears it. Button handlers send
 * requests through the data managers and continue in callbacks. Changes come back as events that
 * lead to InitUI, which redraws the roads, the working miners and the idle ones.
 */
#include "mining/miners/screens/JQMinerTakeTheFieldController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Tween.h"
#include "features/guide/GuideNodeManager.h"
#include "gamedata/templates/economy/MinersTemplateManager.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMinerTakeTheFieldController::RoadButton, button, LockLabel)
DESCRIBE_MEMBERS(JQMinerTakeTheFieldController, MineBtnList, WorkMinerList, FreeScroll, noIdleHint,
                 SelectMinerClickTran, MinerEnterBtn, MinerLeaveBtn, ChargeBtn, levelLimitLabel, chargePanel,
                 OneKeyChargeLabel, buyPanel, BuyPriceLabel, purchaseEffect, minerShow, uplevelView, upgradeView,
                 OnMineBtnClick, OnMinerEnterBtnClick, OnMinerLeaveBtnClick, OnMinerInfoBtnClick, OnMinerRuleBtnClick,
                 OnViewOpenOrClose, OnBuyBtnClick, OnBuyAgainClick, OnP2OKBtnClick, OnOneKeyChargeViewOpen,
                 OnOneKeyChargeOk, OnOneKeyChargeViewClose, OnUpgradeViewOpenOrClose, OnSendBtnClick, OnUpLevelBtnClick,
                 OnUpgradeBtnClick, OnP4OkBtnClick)

namespace {

/// The mine level that each road requires.
constexpr std::array MineLevelLimit{0, 5, 8};
constexpr char MINE_BTN_SELECT_SPRITE[] = "Ty_Key_Violet";
constexpr char MINE_BTN_UNSELECT_SPRITE[] = "Ty_Key_Blue";
constexpr float kRefreshSeconds = 20;
constexpr float kPurchaseSeconds = 1.8f;

JQMinerDataManager& Miners() {
    return JQMinerDataManager::Instance();
}

void OnMinersChanged() {
    // The lists must be rebuilt before the event, because its listeners, including InitUI, read
    // them.
    Miners().InitAllMiners();
    ChargeEven::RefreshTotalSuanli()();
}

}  // namespace

Task JQMinerTakeTheFieldController::OnAddToStack() {
    InitData();
    InitChargeButton();
    co_await Super::OnAddToStack();
    EventManager::Raise(JQMainMenuInitEvent{});
    EventManager::AddListener(this, &JQMinerTakeTheFieldController::OnMinerSelectFunc);
    EventManager::AddListener<OnMinerEnteringEvent>({this, [this](auto&) { InitUI(); }});
    EventManager::AddListener<OnMinerLeavingEvent>({this, [this](auto&) { InitUI(); }});
    // Registered before the request below, so the screen redraws when the reply has been
    // processed.
    ChargeEven::RefreshTotalSuanli().Add(this, &JQMinerTakeTheFieldController::InitUI);
    // While an idle card is selected, OnLateFrame may scroll the list towards it, which would work
    // against the player's finger.
    GetIdleView().onDragStarted.Add(this, &JQMinerTakeTheFieldController::CancelSelect);
    StartTask(RefreshRegularly());
    // The screen starts with the data at hand and is updated by this reply. The callback uses no
    // member of the screen.
    Miners().GetAllMinersInfo([](bool) { OnMinersChanged(); });
}

void JQMinerTakeTheFieldController::OnFocus() {
    Super::OnFocus();
    InitWorkMiners();
}

Task JQMinerTakeTheFieldController::RefreshRegularly() {
    while (true) {
        co_await Seconds(kRefreshSeconds);
        // Only the working miners are redrawn on the timer. The idle list changes with events, so
        // its cards aren't set again while the player looks through them.
        InitWorkMiners();
    }
}

// The road and the idle miners

void JQMinerTakeTheFieldController::OnMineBtnClick(int32_t roadNum) {
    curMineType = roadNum;
    InitUI();
    // The selected position belongs to the previous road. If it were kept, OnMinerLeaveBtnClick
    // would address the same position on the new one.
    CancelSelect();
}

void JQMinerTakeTheFieldController::InitUI() {
    InitMineBtnList();
    InitWorkMiners();
    InitFreeMiners();
}

void JQMinerTakeTheFieldController::InitMineBtnList() {
    for (int32_t road = 0; road < std::ssize(MineBtnList); ++road) {
        const auto& [button, lockLabel] = MineBtnList[road];
        // A mine at level 6 opens roads 0 and 1 and leaves road 2 locked. There must be no more
        // buttons than limits, since at() throws beyond the end. The level in the label comes from
        // the template table, so a new limit has to be entered there too.
        const bool isLocked = JQMineFieldDataManager::GetmineLevel() < MineLevelLimit.at(road);
        button->SetClickable(!isLocked);
        button->SetNormalSprite(road == curMineType ? MINE_BTN_SELECT_SPRITE : MINE_BTN_UNSELECT_SPRITE);
        SetShown(lockLabel, isLocked);
        lockLabel->SetText(
            Localizer::Format("ID_Miner_Unlock", MinersTemplateManager::Instance().GetRoadOpenLevel(road)));
    }
}

void JQMinerTakeTheFieldController::InitWorkMiners() {
    for (int32_t pos = 0; pos < std::ssize(WorkMinerList); ++pos) WorkMinerList[pos]->Show(curMineType, pos);
}

void JQMinerTakeTheFieldController::InitFreeMiners() {
    const auto idle = Miners().GetIdleMinerIdList();
    FreeScroll->SetItemDatas(idle);
    noIdleHint->SetActive(idle.empty());
}

// The list has to be placed below a ScrollView, because the result is dereferenced without a test.
ScrollView& JQMinerTakeTheFieldController::GetIdleView() const {
    return *FreeScroll->GetSceneObject().GetInParents<ScrollView>();
}

void JQMinerTakeTheFieldController::InitChargeButton() {
    const int32_t limit = MineUtil::Truncate(MineUtil::GetConfig("chargeLimit"));
    const bool isLocked = JQMineFieldDataManager::GetmineLevel() < limit;
    ChargeBtn->SetClickable(!isLocked);
    SetShown(levelLimitLabel, isLocked);
    levelLimitLabel->SetText(Localizer::Format("ID_Miner_Unlock", limit));
}

// Selecting and placing miners

void JQMinerTakeTheFieldController::OnMinerSelectFunc(const OnMinerSelectEvent& event) {
    // Ids below 1 stand for no miner, and selecting the same miner twice deselects it.
    if (event.minerId < 1 || event.minerId == curSelectMinerId) return CancelSelect();
    curSelectMinerId = event.minerId;
    // -1 marks an idle miner. OnLateFrame only scrolls for such a miner, and OnMinerLeaveBtnClick
    // ignores it.
    curSelectMinerPos = event.isWork ? event.minerPos : -1;
    selectedCard = event.card;
    MinerEnterBtn->SetActive(!event.isWork);
    MinerLeaveBtn->SetActive(event.isWork);
    SelectMinerClickTran->SetActive(true);
    RestartTweens(*SelectMinerClickTran);
}

void JQMinerTakeTheFieldController::CancelSelect() {
    curSelectMinerId = 0;
    curSelectMinerPos = -1;
    selectedCard = nullptr;
    SelectMinerClickTran->SetActive(false);
}

void JQMinerTakeTheFieldController::OnLateFrame() {
    if (!selectedCard) return;
    if (curSelectMinerPos < 0) ScrollToSelection();
    // Tested again because ScrollToSelection may have cancelled the selection. The marker is
    // placed after scrolling, so it doesn't lag behind the card.
    if (selectedCard) SelectMinerClickTran->SetPosition(selectedCard->GetPosition());
}

void JQMinerTakeTheFieldController::ScrollToSelection() {
    constexpr float kScrollSpeed = 900;
    ScrollView& view = GetIdleView();
    // The two test points lie just inside the card's edges. With a marker height of 200, they are
    // 90 above and 90 below its centre.
    const float reach = 0.45f * float(SelectMinerClickTran->Get<Widget>()->GetHeight());
    const bool showsTop = view.GetPanel().IsVisible(selectedCard->ToWorld({0, reach, 0}));
    const bool showsBottom = view.GetPanel().IsVisible(selectedCard->ToWorld({0, -reach, 0}));
    // The player has scrolled the selected card out of view.
    if (!showsTop && !showsBottom) CancelSelect();
    // Scrolls only while exactly one of the points is visible, and stops once both are. The step
    // depends on the frame time: at 900 units per second, a frame of 0.02 seconds moves the list
    // by 18.
    if (showsTop != showsBottom) view.MoveRelative({0, (showsTop ? 1 : -1) * kScrollSpeed * GetClock().delta, 0});
}

// Returns true if the road had a position for the miner, before the server has answered. The
// selection is cancelled later, in the callback of MinerEntering.
bool JQMinerTakeTheFieldController::SendToWork(int32_t minerId) {
    if (!JQMinerDataManager::GetMinerDataById(minerId)) return false;
    auto& roads = JQMineRoadDataManager::Instance();
    const int32_t pos = roads.GetEnteringPos(curMineType);
    if (pos < 0) ShowTip("ID_Miner_NoCorrectPz");
    else roads.MinerEntering(minerId, curMineType, pos, {this, &JQMinerTakeTheFieldController::CancelSelect});
    return pos >= 0;
}

void JQMinerTakeTheFieldController::OnMinerLeaveBtnClick() {
    if (curSelectMinerPos < 0 || !JQMinerDataManager::GetMinerDataById(curSelectMinerId)) return;
    // The miner is identified by road and position, not by its id, which is why the selection has
    // to match the road on display.
    JQMineRoadDataManager::Instance().MinerLeaving(curMineType, curSelectMinerPos,
                                                   {this, &JQMinerTakeTheFieldController::CancelSelect});
}

// The selected miner

void JQMinerTakeTheFieldController::OnMinerInfoBtnClick() {
    // Copied because the selection can change while the two requests below are under way.
    const int32_t id = curSelectMinerId;
    if (!JQMinerDataManager::GetMinerDataById(id)) return;
    const auto fetchMiner = [this, id](bool) {
        Miners().GetAMinerInfor(id, {this, [this, id](bool) { ShowMiner(id); }});
    };
    // Total power and coin price come first, since the estimate of a miner's coins depends on
    // them. Both callbacks ignore their argument, so the miner is shown with the data at hand even
    // if a request reports failure.
    Miners().GetGlobalPowerAndPrice({this, fetchMiner});
}

void JQMinerTakeTheFieldController::ShowMiner(int32_t minerId) {
    CancelSelect();
    const auto miner = JQMinerDataManager::GetMinerDataById(minerId);
    if (!miner) return;
    uplevelView->Open();
    uplevelView->Show(*miner);
}

void JQMinerTakeTheFieldController::OnUpgradeViewOpenOrClose() {
    if (!uplevelView->IsOpen()) return uplevelView->Open();
    // Levels and titles may have changed in the view, so the lists are redrawn before it closes.
    InitUI();
    uplevelView->Close();
}

void JQMinerTakeTheFieldController::OnSendBtnClick() {
    // The view stays open if there was no position, so the player can still do something else with
    // the miner.
    if (uplevelView->IsOpen() && SendToWork(uplevelView->currentData.MinerId)) OnUpgradeViewOpenOrClose();
}

void JQMinerTakeTheFieldController::OnUpLevelBtnClick() {
    const JQMinerData& miner = uplevelView->currentData;
    const auto level = MinersTitleupManager::Instance().GetLevelUp(miner.Level);
    // Without a row for the current level there is no price, so no request is sent.
    if (!level || !MineUtil::CheckCash(float(level->costGold))) return;
    const auto onRaised = [this](bool accepted) {
        if (!accepted) return;
        OnMinersChanged();
        uplevelView->ShowUplevel();
        CorvaneAudio::PostEvent("UI/LevelUp");
    };
    Miners().LevelUp(miner.MinerId, {this, onRaised});
}

void JQMinerTakeTheFieldController::OnUpgradeBtnClick() {
    const JQMinerData& miner = uplevelView->currentData;
    const auto title = MinersTitleupManager::Instance().GetTitleUp(miner.Title);
    if (!title || !MineUtil::CheckCash(float(title->costCash))) return;
    const auto onPromoted = [this](bool accepted) {
        if (!accepted) return;
        OnMinersChanged();
        uplevelView->Refresh();
        // currentData is passed on only after Refresh has run, so the order of these two calls
        // matters.
        upgradeView->ShowUpGrade(uplevelView->currentData);
    };
    Miners().GradeUp(miner.MinerId, {this, onPromoted});
}

// Buying

void JQMinerTakeTheFieldController::OnViewOpenOrClose() {
    CancelSelect();
    // The same handler opens and closes the panel. The idle list is redrawn on closing, which is
    // when miners bought in the meantime appear in it.
    if (buyPanel->IsOpen()) {
        InitUI();
        buyPanel->Close();
    } else {
        BuyPriceLabel->SetText(FormatFixed(MineUtil::GetConfig("buyPrice"), 0));
        buyPanel->Open();
    }
}

void JQMinerTakeTheFieldController::OnBuyBtnClick() {
    const bool isGuideBuy = GuideNodeManager::Instance().IsGuideBuyMiner;
    // The guide's miner is free, so the player's cash isn't checked. GetNewMiner clears the flag
    // once the server has answered, and later purchases are checked.
    if (!isGuideBuy && !MineUtil::CheckCash(MineUtil::GetConfig("buyPrice"))) return;
    // The id isn't needed here, as GetNewMiner has stored it in NewMinerDataID.
    Miners().GetNewMiner(isGuideBuy, {this, [this](int32_t) { StartTask(PresentNewMiner()); }});
}

Task JQMinerTakeTheFieldController::PresentNewMiner() {
    CorvaneAudio::PostEvent("UI/LevelUp");
    // Done before the effect, so the lists already contain the miner while the effect plays.
    Miners().InitAllMiners();
    co_await PlayBlockingEffect(purchaseEffect, kPurchaseSeconds, kPurchaseSeconds);
    // Nothing is presented if the purchase succeeded but its reply had no miner, as NewMinerDataID
    // is 0 then.
    if (const auto miner = Miners().GetNewMinerData()) minerShow->Show(*miner);
}

Task JQMinerTakeTheFieldController::BuyAgain() {
    // A second tap while the panel closes would buy another miner.
    if (!minerShow->IsOpen()) co_return;
    // Waits until the panel has closed, then goes through the whole purchase again, including the
    // check for cash.
    co_await minerShow->Close();
    OnBuyBtnClick();
}

void JQMinerTakeTheFieldController::OnP2OKBtnClick() {
    // OnViewOpenOrClose toggles, so calling it with the panel closed would open it.
    if (buyPanel->IsOpen()) OnViewOpenOrClose();
    minerShow->Close();
}

// Charging all gear

void JQMinerTakeTheFieldController::OnOneKeyChargeViewOpen() {
    CancelSelect();
    if (Miners().GetAllMinerIdList().empty()) return ShowTip("ID_Miner_NoMinerInLine");
    const auto onFee = [this](bool isKnown) {
        // The panel only opens with a known fee, because OnOneKeyChargeOk relies on CurFee.
        if (!isKnown) return;
        OneKeyChargeLabel->SetText(Localizer::Format("ID_Miner_IsCharge", FormatFixed(Miners().CurFee, 2)));
        chargePanel->Open();
    };
    Miners().GetMinerFee({this, onFee});
}

void JQMinerTakeTheFieldController::OnOneKeyChargeOk() {
    // CurFee is shared by all fee requests and holds the latest answer. A press while the panel is
    // closed is ignored, so the gear isn't charged without a fee on display.
    if (!chargePanel->IsOpen() || !MineUtil::CheckCash(Miners().CurFee)) return;
    Miners().OneKeyCharge({this, &JQMinerTakeTheFieldController::OnAllCharged});
}

void JQMinerTakeTheFieldController::OnAllCharged(bool accepted) {
    if (!accepted) return;
    // The gear is already charged at this point, so the panel closes and success is reported
    // whatever the refresh returns.
    const auto onRefreshed = [this](bool) {
        chargePanel->Close();
        ShowTip("ID_Miner_OKChargeSc");
        OnMinersChanged();
    };
    // Fetches all miners again before OnMinersChanged, so the rebuilt totals can include the newly
    // charged gear.
    Miners().GetAllMinersInfo({this, onRefreshed});
}

}  // namespace game
