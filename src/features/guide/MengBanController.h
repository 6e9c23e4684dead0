#pragma once

#include "engine/base/Enum.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class ProgressBar;
class TextWidget;
class TextureWidget;
class Widget;
}  // namespace engine

namespace game {

class FocusEffectController;
class GuideNodeMengbanHelper;
class GuideNodeMonologView;

/// The position of the tip relative to the hole.
ENUM(eTipAnchorType, center = 0, up, upright, right, downright, down, downleft, left, upleft)

/// The mask of all guides: darkens the screen except for a hole over the control that the player must press, and shows
/// a tip beside the hole. It can also block all input between two steps.
class MengBanController : public UIController {
    DESCRIBE(MengBanController, UIController)
public:
    /// The hole, and the frame around it.
    Ref<Widget> m_Middle;
    Ref<Widget> m_Hole;
    /// Holds the overlay, the hole, the tip and the arrow.
    Ref<SceneObject> m_Container;
    Ref<FocusEffectController> m_FocusComponent;
    /// Replaces the overlay for a touch mask, which closes on any touch. Its children receive the touches.
    Ref<TextureWidget> m_TouchMengBanHolder;
    Ref<GuideNodeMengbanHelper> mengbanHelper;
    Ref<Widget> m_Tip;
    Ref<TextWidget> m_TipContext;
    Ref<Widget> m_Arrow;
    Ref<SceneObject> m_ClickFx;
    Ref<SceneObject> m_DragFx;
    Ref<SceneObject> m_Drag2Fx;
    Ref<SceneObject> m_PinchFx;
    /// Templates of the open guide's highlights.
    Ref<SceneObject> m_GuideClickPrefab;
    Ref<SceneObject> m_GuideClickClipPrefab;
    Ref<GuideNodeMonologView> m_MonologView;
    Ref<TextureWidget> bigLogIcon;
    Ref<ProgressBar> m_waitTimeProgress;
    Ref<TextWidget> m_waitTimeLabel;
    /// The distance between the hole and the tip.
    int32_t width_offset = 100;
    int32_t hight_offset = 100;
    int32_t fontsize = 60;

    /// True while the mask blocks all input. Screens that open meanwhile lift the block with a MaskPause.
    bool Fobidden = false;

    /// Loads the mask at the first call. Throws if there is no UI yet.
    static MengBanController& Instance();
    /// These two don't load the mask.
    static bool IsForbidding();
    /// Hides the mask and unblocks all input.
    static void Dismiss();
    /// Blocks input with the same reason as the Fobidden… methods, so that the UnFobidden… methods end it.
    static void BlockInput(float seconds);
    /// Projects a point of the world to the mask, in design units from the middle of the screen.
    static Vec3 WorldToMask(const Vec3& point, const Vec2& pixelOffset = Vec2(0));

    /// The hole follows the widget and passes touches on to it. The tip doesn't change.
    void SetMiddle(Widget& target);
    void SetMiddle(Widget& target, int32_t tipAnchor, const std::string& tip);
    /// The hole follows an object of the world.
    void SetMiddle(SceneObject& target, int32_t tipAnchor, const std::string& tip);
    /// A fixed hole, relative to the middle of the screen. A touch mask shows the picture of mengbanHelper.
    void SetMiddle(const Vec3& position, const Vec2& size, int32_t tipAnchor, const std::string& tip,
                   bool isTouchMengBan);
    /// An empty text hides the tip.
    void Tip(int32_t tipAnchor, const std::string& tip);
    Vec2 GetTipBorder(const std::string& tip) const;
    /// Doesn't unblock input.
    void Hide();

    /// Blocks input and the player's walking.
    void FobiddenAll();
    void UnFobiddenAll();
    /// Blocks only input.
    void FobiddenUI();
    void UnFobiddenUI();
    void Init();

    void ShowClickFx() { m_ClickFx->SetActive(true); }
    void DisappearClickFx() { m_ClickFx->SetActive(false); }
    void ShowDragFx() { m_DragFx->SetActive(true); }
    void DisappearDragFx() { m_DragFx->SetActive(false); }
    void ShowDrag2Fx() { m_Drag2Fx->SetActive(true); }
    void DisappearDrag2Fx() { m_Drag2Fx->SetActive(false); }
    void ShowPinchGuide();
    void HidePinchGuide();

    /// The hole and the touch mask call this when clicked.
    void AddCollider(const Delegate<void()>& onClick);
    Task AddColliderAsync(Delegate<void()> onClick);
    void RemoveCollider(const Delegate<void()>& onClick);
    /// Removes all callbacks, and the hole's link to its target.
    void RemoveCollider();

    void SetMonolog(int32_t x, int32_t y, int32_t width, const std::string& text);
    /// Shows the speaker beside the monologue.
    void SetBigIcon(int32_t x);
    /// Updates the waiting bar, which is hidden when no seconds are left.
    void SetProgress(float totalSeconds, float secondsLeft);

    bool CanAutoBackstack() const override { return false; }
    void OnFocus() override;
    /// Empty, since guide steps belong to the screens below the mask.
    void ExcuteGuideStep() override {}
    void OnCreated() override;
    void OnFrame() override;

private:
    void Present(bool isTouchMengBan);
    void OpenOnTop();
    void UpEvent(Widget& target);
    void RemoveEvent();
    void PlaceHole(const Vec3& position, const Vec2& size);
    void FollowTarget();
    void CountDownToRelease();
    /// The hole and the children of the touch mask.
    std::vector<SceneObject*> GetTouchAreas() const;

    Ref<Widget> m_TargetWidget;
    Ref<SceneObject> m_TargetObject;
    bool isFollowing = false;
    /// Input is unblocked one frame after a new hole has been placed.
    bool NeedUnFobiddenAll = false;
    int32_t framelazytoUnFrobidden = 0;
};

}  // namespace game
