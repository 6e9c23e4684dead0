#pragma once

#include "features/alliance/screens/AllianceScreen.h"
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
    /// Marks a scene that is open or passed.
    Ref<SceneObject> EyeObj;
    /// Makes the open scene stand out.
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

/// Two scenes side by side.
class AllianceSceneCoupleItemController : public DynamicCellController<AllianceCopyCoupleInfo> {
    DESCRIBE(AllianceSceneCoupleItemController, DynamicCellController<AllianceCopyCoupleInfo>)
public:
    Ref<AllianceCopySceneItemController> Left;
    Ref<AllianceCopySceneItemController> Right;

    void Fill(const AllianceCopyCoupleInfo& pair) override;
    void Clean() override {}
};

/// The dungeon's home: its scenes, and the challenges that the player has left today.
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

    /// The first notification has only the cached node, whose scenes may all read as locked.
    bool mFirst = true;
    bool mHasMoved = false;
};

}  // namespace game
