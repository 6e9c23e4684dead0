#pragma once

#include "engine/ui/widgets/Sprite.h"
#include "features/legion/war/screens/FinalPlayerItem.h"
#include "features/legion/war/screens/LegionWarScreen.h"

namespace game {

/// "ZVLegionWarFinalView": one battle field of the pairing in LegionWarChoice.
class ZVLegionWarFinalController : public LegionWarScreen {
    DESCRIBE(ZVLegionWarFinalController, LegionWarScreen)
public:
    std::vector<Ref<FinalPlayerItem>> UsFinalItems;
    std::vector<Ref<FinalPlayerItem>> EnemyFinalItems;
    Ref<FinalPlayerItemManager> ItemManager;
    Ref<Label> PlayerLadderRanking;
    Ref<Label> UsLegionName;
    Ref<Label> EnemyLegionName;
    Ref<Sprite> UsLegionSprite;
    Ref<Sprite> EnemyLegionSprite;
    Ref<SceneObject> LeftCup;
    Ref<SceneObject> RightCup;
    /// For each field, the number of members that the left legion has there.
    std::vector<Ref<Label>> NumLabel;
    // The panels for the battle, for the stages before it, and for all others.
    Ref<SceneObject> Watch;
    Ref<SceneObject> Prepare;
    Ref<SceneObject> End;
    /// Explains to the leader how to rearrange the members.
    Ref<SceneObject> DragHint;
    Ref<Label> TimeText;
    Ref<Label> Time;
    LegionWarField WarFiled = LegionWarField::Water;

    /// Updates the screen for the current stage.
    void StateJudger();
    /// True if the player can rearrange the left side now.
    bool DragJudger() const;

    void OnWaterTabClick() { EnterField(LegionWarField::Water); }
    void OnWindTabClick() { EnterField(LegionWarField::Wind); }
    void OnFireTabClick() { EnterField(LegionWarField::Fire); }

    // For developers; not used by the layout.
    void OnOpenFinalWar() { War().startSemiOrFinalBattle(); }
    void OnBangzhuhuanren() { TestLegionRankData::SkipTo(LegionWarTimeLine::SemiFinalMaster); }

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFrame() override { StateJudger(); }

private:
    void InitLegionData();
    void EnterField(LegionWarField field);
    void FinalFieldListener();
    void OnFieldsChanged(const std::vector<FinalPlayerList>& fields);
    void CountMembers(LegionWarField field, const SharedRows<FinalPlayerData>& team);
    Task FlyIn();

    bool FirstListen = true;
    /// True if the positions show the field of the selected tab.
    bool hasField = false;
    TaskHandle flyIn;
};

}  // namespace game
