#pragma once

#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// A panel of the miner screen that presents the miner that was just bought.
class JQGetNewMinerView : public MinePanel {
    DESCRIBE(JQGetNewMinerView, MinePanel)
public:
    Ref<MinerStage> stage;
    Ref<Label> newMinerTitle;
    /// The price of another miner.
    Ref<Label> BuyPriceLabel;

    /// Opens the panel.
    void Show(const JQMinerData& miner);
};

}  // namespace game
