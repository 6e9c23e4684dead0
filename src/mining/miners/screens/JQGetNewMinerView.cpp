/*
 * Opens the panel and presents the given miner with its title, next to the price of another one,
 * which comes from the config.
 */
#include "mining/miners/screens/JQGetNewMinerView.h"

#include "engine/base/Describe.h"
#include "mining/MineUtil.h"

namespace game {

DESCRIBE_MEMBERS(JQGetNewMinerView, stage, newMinerTitle, BuyPriceLabel)

void JQGetNewMinerView::Show(const JQMinerData& miner) {
    Open();
    stage->Show(miner);
    stage->Cheer();
    newMinerTitle->SetText(MinerSheet::GetTitleName(miner));
    BuyPriceLabel->SetText(FormatFixed(MineUtil::GetConfig("buyPrice"), 0));
}

}  // namespace game
