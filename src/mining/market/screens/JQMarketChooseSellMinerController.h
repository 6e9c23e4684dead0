#pragma once

#include "engine/scene/SceneObject.h"
#include "mining/miners/JQMinerData.h"
#include "mining/miners/screens/MinerCards.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace game {

/// A miner that the player can sell. A touch shows its two buttons.
class JQMarketChooseSellMinerDynamicCellController : public DynamicCellController<JQMinerData> {
    DESCRIBE(JQMarketChooseSellMinerDynamicCellController, DynamicCellController<JQMinerData>)
public:
    Ref<JQMinerBaseDataView> m_Base;
    /// The parent of both buttons.
    Ref<SceneObject> m_Click;

    void Fill(const JQMinerData& miner) override;
    void Clean() override;
    void OnItemClick();
    void OnBlockClick() { m_Click->SetActive(false); }
    void OnInfoButtonClick();
    void OnSellButtonClick();

private:
    JQMinerData m_ItemData;
};

class JQMarketChooseSellMinerRowController : public DynamicRowController<JQMarketChooseSellMinerDynamicCellController> {
    DESCRIBE(JQMarketChooseSellMinerRowController, DynamicRowController<JQMarketChooseSellMinerDynamicCellController>)
};

class JQMarketChooseSellMinerScroll : public DynamicTableScroll<JQMarketChooseSellMinerRowController> {
    DESCRIBE(JQMarketChooseSellMinerScroll, DynamicTableScroll<JQMarketChooseSellMinerRowController>)
};

/// The player's miners that can be sold: those that have never worked and aren't on sale yet
/// ("JQMarketChooseSellMinerView").
class JQMarketChooseSellMinerController : public MineDialog {
    DESCRIBE(JQMarketChooseSellMinerController, MineDialog)
public:
    Ref<JQMarketChooseSellMinerScroll> m_ScrollView;

    void OnFocus() override;
};

}  // namespace game
