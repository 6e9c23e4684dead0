#pragma once

#include "mining/miners/screens/MinerSheet.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// A panel of the miner screen that celebrates a new title. The level limit counts up to its new value.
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
    /// Shown after the animation.
    Ref<SceneObject> OKBtn;

    /// Opens the panel. The miner must already have the new title.
    void ShowUpGrade(const JQMinerData& miner);

private:
    void Show(const JQMinerData& miner);
    Task UpAmi(int32_t level, int32_t levelLimit);
};

}  // namespace game
