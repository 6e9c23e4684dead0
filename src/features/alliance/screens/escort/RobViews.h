/*
 * Provides two independent ways to choose a cart to rob. RobDartController spreads the targets
 * over a fixed set of items and turns pages, while DartRobView gives the whole list to a scroll
 * that fills and cleans its cells. Items and cells share ownership of their target, so it stays
 * valid for a click even after the list has been replaced.
 */
#pragma once

#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

using RobTargetPtr = std::shared_ptr<RobDartMember>;

/// Another player's cart, on the rob tab of the escort hall.
class RobDartItem : public Component {
    DESCRIBE(RobDartItem, Component)
public:
    Ref<SceneObject> Container;
    Ref<Label> DartNameLabel;
    Ref<Sprite> DartQualityBG;
    Ref<Label> PlayerLevelLabel;
    Ref<DynamicUISprite> HeroPortrait;
    Ref<UIShowItem> RewardItem1;
    Ref<UIShowItem> RewardItem2;

    /// Null hides the cart.
    void Fill(const RobTargetPtr& target);
    void OnRobClick();

private:
    RobTargetPtr mItemData;
};

/// The rob tab of the escort hall, which shows the carts in pages.
class RobDartController : public Component {
    DESCRIBE(RobDartController, Component)
public:
    Ref<Label> ResidueRobNumLabel;
    Ref<Label> PageNumLabel;
    std::vector<Ref<RobDartItem>> ItemArray;
    Ref<Button> LeftPageBtn;
    Ref<Button> RightPageBtn;

    // May ask for page -1; ShowPage clamps the index.
    void OnLeftPageClick() { ShowPage(CurPageIndex - 1); }
    void OnRightPageClick() { ShowPage(CurPageIndex + 1); }
    // Only sends the request. The page changes when the new data reaches OnRobInfoListener.
    void OnRefreshClick() { Escort().GetRobInfo(); }

    void OnEnabled() override;

private:
    void OnInfoListener();
    // New data starts at the first page, because the old page may hold other carts or no longer
    // exist.
    void OnRobInfoListener() { ShowPage(0); }
    void ShowPage(int index);

    NodeListeners listeners;
    int CurPageIndex = 0;
    // Cleared by the first OnEnabled, so that the listeners are added once in the component's
    // life.
    bool mFirstOpen = true;
};

/// Another player's cart, in the list of DartRobView.
class RobDartDynamicCellController : public DynamicCellController<RobTargetPtr> {
    DESCRIBE(RobDartDynamicCellController, DynamicCellController<RobTargetPtr>)
public:
    Ref<Label> PlayerNameLabel;
    Ref<Label> PlayerLevelLabel;
    Ref<Label> AwardNumLabel1;
    Ref<Label> AwardNumLabel2;
    Ref<Sprite> DartSprite;
    Ref<Sprite> AwardIcon1;
    Ref<Sprite> AwardIcon2;
    Ref<DynamicUISprite> HeroPortrait;
    Ref<Sprite> QualityBorder;

    void Fill(const RobTargetPtr& target) override;
    // Drops only the target, which makes a click harmless; the labels and sprites keep their
    // content until the next Fill.
    void Clean() override { mItemData = nullptr; }
    void OnRobClick();

private:
    RobTargetPtr mItemData;
};

class RobDartDynamicScroll : public DynamicGridScroll<RobDartDynamicCellController> {
    DESCRIBE(RobDartDynamicScroll, DynamicGridScroll<RobDartDynamicCellController>)
};

/// A list of all carts that can be robbed.
class DartRobView : public AllianceScreen {
    DESCRIBE(DartRobView, AllianceScreen)
public:
    Ref<Label> ResidueRobNumLabel;
    Ref<RobDartDynamicScroll> Scroll;
    Ref<SceneObject> emptyHint;

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;

private:
    void ShowTargets();
};

}  // namespace game
