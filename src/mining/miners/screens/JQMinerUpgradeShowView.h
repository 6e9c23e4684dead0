#pragma once

#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// The miner screen's panel that celebrates a new title: the level cap counts up from the old one.
class JQMinerUpgradeShowView : public MinePanel {
    DESCRIBE(JQMinerUpgradeShowView, MinePanel)
public:
    Ref<MinerStage> stage;
    Ref<Label> levelTitle;
    Ref<Label> MinerTitle;
    Ref<Label> suanliLabel;
    Ref<Label> dayRecordLabel;
    Ref<Label> valueLabel;
    Ref<Label> FeesLabel;
    Ref<ProgressBar> ForeGround;
    /// Shown when the count has ended.
    Ref<SceneObject> OKBtn;

    /// Opens the panel for a miner that has its new title already.
    void ShowUpGrade(const JQMinerData& miner);

private:
    void Show(const JQMinerData& miner);
    Task UpAmi(int32_t level, int32_t levelLimit);
};

}  // namespace game
