#pragma once

#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "mining/market/screens/OfferView.h"
#include "mining/miners/JQMinerData.h"
#include "mining/screens/MineScreen.h"

#include <string>

namespace game {

/// Lets the player set the price for a miner ("JQMarketSellMinerSettiingView"). The parameter is a JQMinerData.
class JQMarketSellMinerSettingController : public MineDialog {
    DESCRIBE(JQMarketSellMinerSettingController, MineDialog)
public:
    /// Shows the miner's title instead of a name, and the price that the player has paid for it.
    Ref<OfferView> view;
    Ref<Label> m_MinimalPriceLabel;
    Ref<TextInput> m_Input;

    void OnSellButtonClick();

    void SetMenuData(const Value& param) override;

private:
    std::string DescribeLowestPrice() const;

    JQMinerData m_SellMinerData;
    /// The lowest price that the market allows.
    int32_t Price = 0;
};

}  // namespace game
