/*
 * Shows one miner from its own copy of the data, and handles the selection and charging of gear. A
 * click on a slot selects it and asks for the fee, which is read from CurFee in JQMinerDataManager
 * once the reply comes; a charge is sent only after the fee is in its label. After an accepted
 * charge, or after the effects for a new level, the panel looks the miner up again by id and
 * rebuilds itself through Show, which also drops the selection.
 */
#include "mining/miners/screens/JQMinerUpgradeView.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

DESCRIBE_MEMBERS(JQMinerUpgradeView, sheet, upgradeBtn, uplevelBtn, sendBtn, UplevelMoneylabel, UpgradeMoneylabel,
                 FxObjects, ChargeBtnView, ChargeLabel, chargeHint, OnEquipmentCharge)

void JQMinerUpgradeView::Show(const JQMinerData& miner) {
    currentData = miner;
    SelectGear(std::nullopt);
    sheet->Show(miner);
    for (const auto& effect : FxObjects) effect->SetActive(false);

    const auto& tables = MinersTitleupManager::Instance();
    const auto level = tables.GetLevelUp(miner.Level);
    const auto title = tables.GetTitleUp(miner.Title);
    // The cap decides which of the two buttons can appear. With a limit of 30, level 29 can show
    // uplevelBtn and level 30 upgradeBtn. A title without a row has the limit 0 and so counts as
    // capped, and neither button is shown.
    const bool isAtCap = miner.Level >= MinerSheet::GetLevelLimit(miner);
    uplevelBtn->SetActive(level && !isAtCap);
    upgradeBtn->SetActive(title && isAtCap && miner.Level < tables.GetLevelupCount());
    sendBtn->SetActive(JQMineRoadDataManager::Instance().IsMinerFree(miner.MinerId));
    if (level) UplevelMoneylabel->SetText(level->costGold);
    if (title) UpgradeMoneylabel->SetText(title->costCash);
}

void JQMinerUpgradeView::Refresh() {
    // If the lookup finds no miner, the panel keeps showing its last copy.
    Show(JQMinerDataManager::GetMinerDataById(currentData.MinerId).value_or(currentData));
}

// Charging

void JQMinerUpgradeView::SelectGear(std::optional<int32_t> slot) {
    selectedGear = slot;
    // An empty slot equals no index, so it clears every mark.
    for (int32_t i = 0; i < std::ssize(sheet->equipShow); ++i) sheet->equipShow[i]->selectedMark->SetActive(i == slot);
    ChargeBtnView->SetActive(slot.has_value());
    chargeHint->SetActive(!slot);
}

bool JQMinerUpgradeView::IsSelectedGearFull() const {
    // A slot must be selected, because an empty optional must not be dereferenced.
    return currentData.Equips.Slots().at(*selectedGear).IsFull();
}

void JQMinerUpgradeView::OnGearClick(int32_t slot) {
    if (!currentData.Equips.Slots().at(slot).unLock) return;
    if (selectedGear == slot) return SelectGear(std::nullopt);
    SelectGear(slot);

    const auto showFee = [this, slot](bool isKnown) {
        // The player may have selected other gear before the reply.
        if (selectedGear != slot) return;
        if (isKnown) ChargeLabel->SetText(FormatFixed(JQMinerDataManager::Instance().CurFee, 2));
        else SelectGear(std::nullopt);
    };
    auto& miners = JQMinerDataManager::Instance();
    // The empty label marks the fee as pending and keeps OnEquipmentCharge from acting on an
    // earlier one. Full gear needs no request and shows the fee 0 at once.
    miners.CurFee = 0;
    ChargeLabel->SetText("");
    if (IsSelectedGearFull()) showFee(true);
    else miners.GetMinerFee({this, showFee}, currentData.MinerId, minerEquips::kNames[slot]);
}

void JQMinerUpgradeView::OnEquipmentCharge() {
    // The button does nothing until the fee is shown.
    if (!selectedGear || ChargeLabel->GetText().empty()) return;
    auto& miners = JQMinerDataManager::Instance();
    const auto cash = MineUtil::Read<float>("res.cash.v");
    // A balance below 0.01 leads to the recharge offer even if the fee is 0, and this is checked
    // before full gear.
    if (miners.CurFee > cash || cash < 0.01f) return MineUtil::OfferRecharge();
    if (IsSelectedGearFull()) return ShowTip("ID_Miner_FullPower");
    miners.EquipmentCharge(currentData.MinerId, minerEquips::kNames[*selectedGear],
                           {this, &JQMinerUpgradeView::OnCharged});
}

void JQMinerUpgradeView::OnCharged(bool accepted) {
    if (!accepted) return;
    // Refresh reads the miner from the manager, so this call comes first.
    JQMinerDataManager::Instance().InitAllMiners();
    Refresh();
    ShowTip("ID_Miner_ChargeSc");
    ChargeEven::RefreshTotalSuanli()();
}

// A new level

Task JQMinerUpgradeView::UpdataShow() {
    uplevelBtn->SetActive(false);
    sendBtn->SetActive(false);
    const JQMinerData raised = JQMinerDataManager::GetMinerDataById(currentData.MinerId).value_or(currentData);
    ProgressBar& bar = *sheet->LevelForeGround;
    // The bar moves while the effects play. It takes 0.8 seconds and FxPlay waits 1.0 in total, so
    // it arrives before Refresh sets the value directly.
    Change(bar, bar.GetValue(), MinerSheet::GetLevelShare(raised), {&bar, &ProgressBar::SetValue}, {.seconds = 0.8f});
    co_await FxPlay();
    Refresh();
}

Task JQMinerUpgradeView::FxPlay() {
    // Each wait follows its effect, so the effects start at 0, 0, 0.2 and 0.4 seconds, and the
    // last has 0.6 seconds before the refresh. FxObjects needs at least four entries, or at()
    // throws.
    constexpr std::array kWaits{0.0f, 0.2f, 0.2f, 0.6f};
    sheet->stage->PlayMove("Lobby_cute4");
    InputBlockerManager::Instance().Block(InputBlockReason::UI_SERVER_REQUEST, 1);
    for (size_t i = 0; i < kWaits.size(); ++i) {
        FxObjects.at(i)->SetActive(true);
        if (kWaits[i] > 0) co_await Seconds(kWaits[i]);
    }
}

}  // namespace game
