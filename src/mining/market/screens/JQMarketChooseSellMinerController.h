#pragma once

#include "engine/scene/SceneObject.h"
#include "mining/miners/JQMinerData.h"
#include "mining/miners/screens/MinerCards.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace game {

/// A miner that can be sold. A touch opens its two buttons.
class JQMarketChooseSellMinerDynamicCellController : public DynamicCellController<JQMinerData> {
    DESCRIBE(JQMarketChooseSellMinerDynamicCellController, DynamicCellController<JQMinerData>)
public:
    Ref<JQMinerBaseDataView> m_Base;
    /// The buttons.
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

/// The player's miners that have never worked and aren't on sale ("JQMarketChooseSellMinerView").
class JQMarketChooseSellMinerController : public MineDialog {
    DESCRIBE(JQMarketChooseSellMinerController, MineDialog)
public:
    Ref<JQMarketChooseSellMinerScroll> m_ScrollView;

    void OnFocus() override;
};

}  // namespace game
