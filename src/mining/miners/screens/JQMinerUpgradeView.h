#pragma once

#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// A panel of the miner screen with the details of one miner. Charging gear is handled here, and the buttons for
/// levels, titles and work by the screen.
class JQMinerUpgradeView : public MinePanel {
    DESCRIBE(JQMinerUpgradeView, MinePanel)
public:
    Ref<MinerSheet> sheet;
    Ref<SceneObject> upgradeBtn;
    Ref<SceneObject> uplevelBtn;
    Ref<SceneObject> sendBtn;
    Ref<Label> UplevelMoneylabel;
    Ref<Label> UpgradeMoneylabel;
    /// Effects for a new level, in the order in which they are played.
    std::vector<Ref<SceneObject>> FxObjects;
    /// The button with the fee for charging the selected gear, and the hint that is shown if no gear is selected.
    Ref<SceneObject> ChargeBtnView;
    Ref<Label> ChargeLabel;
    Ref<SceneObject> chargeHint;

    JQMinerData currentData;

    void Show(const JQMinerData& miner);
    /// Shows the same miner with the current data.
    void Refresh();
    /// Plays the effects for a new level, and then refreshes the panel.
    void ShowUplevel() { StartTask(UpdataShow()); }
    void OnEquipmentCharge();

    void OnCreated() override { sheet->onGearClick = {this, &JQMinerUpgradeView::OnGearClick}; }

private:
    void OnGearClick(int32_t slot);
    void SelectGear(std::optional<int32_t> slot);
    bool IsSelectedGearFull() const;
    void OnCharged(bool accepted);
    Task UpdataShow();
    Task FxPlay();

    std::optional<int32_t> selectedGear;
};

}  // namespace game
