#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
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
    /// Its charge, or what unlocks it.
    Ref<Label> labeldown;
    Ref<ProgressBar> bar;
    Ref<SceneObject> selectedMark;

    void Show(const BaseEquip& gear, const char* lockTextId);
};

/// All about one miner: its model, level, figures and gear.
class MinerSheet : public Component {
    DESCRIBE(MinerSheet, Component)
public:
    Ref<MinerStage> stage;
    Ref<Label> Toptitle;
    Ref<Label> LevelLabel;
    Ref<ProgressBar> LevelForeGround;
    /// Shown while the miner stands at its title's level cap.
    Ref<SceneObject> GradeBar;
    Ref<Label> SuanliLabel;
    Ref<Label> OnedayRecordLabel;
    Ref<Label> MinerValueLabel;
    Ref<Label> EquipFeeLabel;
    std::vector<Ref<EquipShow>> equipShow;

    /// Gets the index of the slot.
    Delegate<void(int32_t)> onGearClick;

    /// The level cap of the miner's title; 0 for a title that the table lacks.
    static int32_t GetLevelLimit(const JQMinerData& miner);
    static std::string GetTitleName(const JQMinerData& miner);
    /// How much of the level bar is filled.
    static float GetLevelShare(const JQMinerData& miner);

    void Show(const JQMinerData& miner);
    void OnGearClick(int32_t slot) { onGearClick(slot); }
};

}  // namespace game
