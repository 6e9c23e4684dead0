#pragma once

#include "engine/ui/Button.h"
#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// A miner of the market ("JQMarketMinerInfoView"). Opened with a JQMinerData it only shows that one; opened with a
/// table of "minerId" and "buyPrice" it fetches another player's miner and offers to buy it.
class JQMinerInfoController : public MineScreen {
    DESCRIBE(JQMinerInfoController, MineScreen)
public:
    Ref<MinerSheet> sheet;
    /// All that needs the miner; hidden until that is known.
    Ref<SceneObject> details;
    Ref<Label> GoldDiggLabel;
    /// The time until the miner has paid for itself.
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
    void AskForPassword();

    std::optional<JQMinerData> m_MinerData;
    int32_t price = 0;
};

}  // namespace game
