#pragma once

#include "engine/ui/controls/Button.h"
#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

struct JQMarketCellData;

/// Shows a miner from the market ("JQMarketMinerInfoView"). If the parameter is a JQMinerData, only shows that miner.
/// If it is a table with "minerId" and "buyPrice", fetches another player's miner and offers to buy it.
///
/// There are no buttons for levels, titles and work, since those would do nothing here: the miner is another player's,
/// or never at work.
class JQMinerInfoController : public MineScreen {
    DESCRIBE(JQMinerInfoController, MineScreen)
public:
    Ref<MinerSheet> sheet;
    /// The parts that show the miner. Hidden until the reply has come.
    Ref<SceneObject> details;
    Ref<Label> GoldDiggLabel;
    /// The time until the miner has earned its price.
    Ref<Label> RecordWeakLabel;
    Ref<Button> BuyBtn;
    Ref<Label> m_BuyPriceLabel;
    Ref<Button> SureBtn;

    void Show(const JQMinerData& miner);
    using MineScreen::Show;
    void OnBuyClick();
    void OnSureClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;

private:
    void OnMinerFetched(const Value& result);
    void OfferToBuy(const JQMarketCellData& offer);

    std::optional<JQMinerData> m_MinerData;
};

}  // namespace game
