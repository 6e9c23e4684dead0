#pragma once

#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// The miner screen's panel about one of the player's miners. It charges the gear itself; the buttons for a level, a
/// title and work are the screen's.
class JQMinerUpgradeView : public MinePanel {
    DESCRIBE(JQMinerUpgradeView, MinePanel)
public:
    Ref<MinerSheet> sheet;
    Ref<SceneObject> upgradeBtn;
    Ref<SceneObject> uplevelBtn;
    Ref<SceneObject> sendBtn;
    Ref<Label> UplevelMoneylabel;
    Ref<Label> UpgradeMoneylabel;
    /// Played in this order at a new level.
    std::vector<Ref<SceneObject>> FxObjects;
    /// The fee and the button for the selected gear, and the hint that stands there otherwise.
    Ref<SceneObject> ChargeBtnView;
    Ref<Label> ChargeLabel;
    Ref<SceneObject> chargeHint;

    JQMinerData currentData;

    void Show(const JQMinerData& miner);
    /// Shows the same miner as it is now.
    void Refresh();
    /// Celebrates a new level, and then refreshes.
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
