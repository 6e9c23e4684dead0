/*
 * Fills the panel once from a miner's data, then runs two animations side by side for one second.
 * The bar falls from full to the level's share of the new limit, while the limit in the label
 * climbs from the level itself to its final value. OKBtn stays hidden until that count ends.
 */
#include "mining/miners/screens/JQMinerUpgradeShowView.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Motion.h"
#include "mining/MineUtil.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(JQMinerUpgradeShowView, stage, levelTitle, MinerTitle, suanliLabel, dayRecordLabel, valueLabel,
                 FeesLabel, ForeGround, OKBtn)

constexpr float kCountSeconds = 1;

void JQMinerUpgradeShowView::ShowUpGrade(const JQMinerData& miner) {
    Open();
    Show(miner);
    Change(*ForeGround, 1, MinerSheet::GetLevelShare(miner), {ForeGround.Get(), &ProgressBar::SetValue},
           {.seconds = kCountSeconds});
    // A limit below the level, such as 0 for a title without a row, is raised to the level, so
    // UpAmi skips its loop.
    StartTask(UpAmi(miner.Level, std::max(miner.Level, MinerSheet::GetLevelLimit(miner))));
}

void JQMinerUpgradeShowView::Show(const JQMinerData& miner) {
    stage->Show(miner);
    stage->Cheer();
    MinerTitle->SetText(MinerSheet::GetTitleName(miner));
    suanliLabel->SetText(FormatFixed(miner.TotalSuanli(), 0));
    dayRecordLabel->SetText(FormatFixed(miner.CoinsPerDay(), 2));
    valueLabel->SetText(miner.BuyPrice);
    FeesLabel->SetText(FormatFixed(miner.TotalFees(), 2));
}

Task JQMinerUpgradeShowView::UpAmi(int32_t level, int32_t levelLimit) {
    OKBtn->SetActive(false);
    for (float elapsed = 0; elapsed < kCountSeconds && level < levelLimit; elapsed += GetClock().delta) {
        // With level 20 and limit 30, the label reads 20/25 after half a second.
        const float shownLimit = std::lerp(float(level), float(levelLimit), elapsed / kCountSeconds);
        levelTitle->SetText(Format("{0}/{1}", level, MineUtil::Truncate(shownLimit)));
        co_await NextFrame();
    }
    // The loop stops before the full second is shown, so the exact limit is written here.
    levelTitle->SetText(Format("{0}/{1}", level, levelLimit));
    OKBtn->SetActive(true);
}

}  // namespace game
