#pragma once

#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/AllianceScreen.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

using CopyInfoPtr = std::shared_ptr<AllianceCopyInfo>;

/// A boss scene in the dungeon's list.
class AllianceCopySceneItemController : public DynamicCellController<CopyInfoPtr> {
    DESCRIBE(AllianceCopySceneItemController, DynamicCellController<CopyInfoPtr>)
public:
    Ref<Label> NameLabel;
    Ref<Label> StateLabel;
    Ref<DynamicUISprite> HeaderIcon;
    Ref<Button> UnlockBtn;
    /// Shown if the scene is unlocked or completed.
    Ref<SceneObject> EyeObj;
    /// Highlights an unlocked scene.
    Ref<SceneObject> ParticleUICmp;

    void Fill(const CopyInfoPtr& scene) override;
    void Clean() override { mData = nullptr; }
    void OnSceneClick();
    void OnUnlockBtnClick();

private:
    CopyInfoPtr mData;
};

class AllianceSceneDynamicScroll : public DynamicGridScroll<AllianceCopySceneItemController> {
    DESCRIBE(AllianceSceneDynamicScroll, DynamicGridScroll<AllianceCopySceneItemController>)
};

/// A row with two scenes.
class AllianceSceneCoupleItemController : public DynamicCellController<AllianceCopyCoupleInfo> {
    DESCRIBE(AllianceSceneCoupleItemController, DynamicCellController<AllianceCopyCoupleInfo>)
public:
    Ref<AllianceCopySceneItemController> Left;
    Ref<AllianceCopySceneItemController> Right;

    void Fill(const AllianceCopyCoupleInfo& pair) override;
    void Clean() override {}
};

/// The dungeon's main screen, with its scenes and today's remaining challenges.
class AllianceCopyHudController : public AllianceScreen {
    DESCRIBE(AllianceCopyHudController, AllianceScreen)
public:
    Ref<Label> ResidueTimeLabel;
    Ref<Label> TodayResidueChallengeCountLabel;
    Ref<AllianceSceneDynamicScroll> SceneDynamicScroll;

    /// The time until the challenges are reset.
    static std::string ResidueResetTime();

    void OnInventoryClick() { OpenView("AllianceInventoryUI"); }
    void OnRulesClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFrame() override { ResidueTimeLabel->SetText(ResidueResetTime()); }

private:
    void ShowDungeon();

    /// True until the first update, which is ignored because it only has cached data, where all scenes may be locked.
    bool mFirst = true;
    bool mHasMoved = false;
};

}  // namespace game
