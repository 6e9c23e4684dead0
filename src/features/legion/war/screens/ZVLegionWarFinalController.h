#pragma once

#include "engine/ui/Sprite.h"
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
    /// For each field, how many of the left legion stand on it.
    std::vector<Ref<Label>> NumLabel;
    // The panels of the battle, of the stages before it, and of all others.
    Ref<SceneObject> Watch;
    Ref<SceneObject> Prepare;
    Ref<SceneObject> End;
    /// Tells the leader how to rearrange the members.
    Ref<SceneObject> DragHint;
    Ref<Label> TimeText;
    Ref<Label> Time;
    LegionWarField WarFiled = LegionWarField::Water;

    /// Shows what the stage of the week allows.
    void StateJudger();
    /// True while the player may rearrange the left side.
    bool DragJudger() const;

    void OnWaterTabClick() { EnterField(LegionWarField::Water); }
    void OnWindTabClick() { EnterField(LegionWarField::Wind); }
    void OnFireTabClick() { EnterField(LegionWarField::Fire); }

    // For developers; the layout binds neither.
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
    /// The positions show the field of the chosen tab.
    bool hasField = false;
    TaskHandle flyIn;
};

}  // namespace game
