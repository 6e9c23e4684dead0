#pragma once

#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/miners/JQMinerData.h"
#include "mining/miners/screens/MinerStage.h"

namespace game {

/// One of a miner's gear slots.
class EquipShow : public Component {
    DESCRIBE(EquipShow, Component)
public:
    Ref<Sprite> equipIcon;
    Ref<Sprite> Bg;
    /// The gear's computing power.
    Ref<Label> label;
    /// The charge in percent, or the condition for unlocking the gear.
    Ref<Label> labeldown;
    Ref<ProgressBar> bar;
    Ref<SceneObject> selectedMark;

    void Show(const BaseEquip& gear, const char* lockTextId);
};

/// The details of a miner: the model, the level, statistics and gear.
class MinerSheet : public Component {
    DESCRIBE(MinerSheet, Component)
public:
    Ref<MinerStage> stage;
    Ref<Label> Toptitle;
    Ref<Label> LevelLabel;
    Ref<ProgressBar> LevelForeGround;
    /// Shown if the miner has reached the level limit of its title.
    Ref<SceneObject> GradeBar;
    Ref<Label> SuanliLabel;
    Ref<Label> OnedayRecordLabel;
    Ref<Label> MinerValueLabel;
    Ref<Label> EquipFeeLabel;
    std::vector<Ref<EquipShow>> equipShow;

    /// The argument is the index of the slot.
    Delegate<void(int32_t)> onGearClick;

    /// The level limit of the miner's title; 0 if the title isn't in the table.
    static int32_t GetLevelLimit(const JQMinerData& miner);
    static std::string GetTitleName(const JQMinerData& miner);
    /// The progress towards the level limit, from 0 to 1.
    static float GetLevelShare(const JQMinerData& miner);

    void Show(const JQMinerData& miner);
    void OnGearClick(int32_t slot) { onGearClick(slot); }
};

}  // namespace game
