#pragma once

#include "engine/frame/Task.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "mining/market/screens/OfferView.h"
#include "mining/miners/JQMinerData.h"
#include "mining/screens/MineScreen.h"

#include <string>

namespace game {

/// Takes the price for a miner ("JQMarketSellMinerSettiingView"); opened with its JQMinerData.
class JQMarketSellMinerSettingController : public MineDialog {
    DESCRIBE(JQMarketSellMinerSettingController, MineDialog)
public:
    /// Shows the miner's title as its name, and what the player has paid as its price.
    Ref<OfferView> view;
    Ref<Label> m_MinimalPriceLabel;
    Ref<TextInput> m_Input;

    void OnSellButtonClick();

    void SetMenuData(const Value& param) override;

private:
    std::string DescribeLowestPrice() const;

    JQMinerData m_SellMinerData;
    /// The lowest that the market allows.
    int32_t Price = 0;
};

}  // namespace game
