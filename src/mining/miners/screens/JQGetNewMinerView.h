#pragma once

#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// The miner screen's panel that presents a miner that was just bought.
class JQGetNewMinerView : public MinePanel {
    DESCRIBE(JQGetNewMinerView, MinePanel)
public:
    Ref<MinerStage> stage;
    Ref<Label> newMinerTitle;
    /// What one more costs.
    Ref<Label> BuyPriceLabel;

    /// Opens the panel.
    void Show(const JQMinerData& miner);
};

}  // namespace game
