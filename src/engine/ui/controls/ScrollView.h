#pragma once

#include "engine/base/maths/Bounds.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

class ScrollBar;

ENUM(Movement, Horizontal, Vertical, Unrestricted)

/// What happens after a drag: nothing, or the content glides on. With a spring, it can also be dragged beyond its
/// bounds and springs back.
ENUM(DragEffect, None, Momentum, MomentumAndSpring)

/// Scrolls the content of the panel on the same object. It is dragged by the DragScrollView components of the objects
/// in it.
///
/// Moving by a way adds it to the panel's local position and takes it from the panel's clip offset. The bounds of the
/// content are measured whenever they are needed, so nobody has to tell that it has changed. When the region changes,
/// as with the screen, the content keeps its place at the start of the view.
class ScrollView : public Component {
    DESCRIBE(ScrollView, Component)
public:
    Movement movement = Movement::Vertical;
    DragEffect dragEffect = DragEffect::MomentumAndSpring;
    /// The content can't be left outside of its bounds.
    bool restrictWithinPanel = true;
    /// A content that is seen as a whole can't be dragged.
    bool disableDragIfFits = false;
    /// Where the content starts: there it lies after a reset, and always when it is smaller than the view.
    Pivot contentPivot = Pivot::TopLeft;
    /// Design units for a step of the mouse wheel.
    float scrollWheelFactor = 100;
    /// They show which part is visible, and scroll the content when they are dragged.
    Ref<ScrollBar> horizontalScrollBar;
    Ref<ScrollBar> verticalScrollBar;

    Delegate<void()> onDragStarted;
    Delegate<void()> onDragFinished;
    /// Called in each frame in which the content glides on after a drag.
    Delegate<void()> onMomentumMove;
    /// Called when it has come to rest after a finger let go of it, and after each spring.
    Delegate<void()> onStoppedMoving;

    Panel& GetPanel() const { return GetSceneObject().GetOrAdd<Panel>(); }
    /// The content's bounds, in the panel's space.
    Bounds GetBounds() const;
    bool CanMoveHorizontally() const { return movement != Movement::Vertical; }
    bool CanMoveVertically() const { return movement != Movement::Horizontal; }
    /// True if there is more than the view shows, or it may be dragged nevertheless.
    bool ShouldMove() const;
    bool IsDragging() const { return isDragging; }
    /// A SpringPanel is moving the content.
    bool IsSpringing() const;
    /// How fast the finger moves the content, in design units a second.
    const Vec3& GetVelocity() const { return velocity; }

    void MoveRelative(const Vec3& way);

    /// How far it is scrolled: (0, 0) at the top left corner of the content, (1, 1) at the bottom right one.
    Vec2 GetDragAmount() const;
    /// Goes there at once, along the axes on which it can move.
    void SetDragAmount(float x, float y, bool updateScrollBars = true);
    /// For a content that has changed its size while it lay still.
    void UpdateScrollBars();
    /// Shows the start of the content.
    void ResetPosition();
    /// Brings the content back if it lies outside of its bounds, at once or by a spring. False when it doesn't.
    bool RestrictWithinBounds(bool instant);
    /// Ends gliding and springs.
    void StopMoving();

    // What a finger does on the view or on something in it.

    void Press(bool isPressed);
    /// In pixels.
    void Drag(const Vec2& delta);
    void Scroll(float steps);
    void Pan(const Vec2& delta);

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    Vec3 ToWay(const Vec2& pixels) const;
    /// The shortest way to bring the content back into its bounds.
    Vec2 GetWayBack() const;
    void FollowScrollBars();
    void FollowRegion(Panel& panel);
    Task Glide();

    bool isPressed = false;
    bool isDragging = false;
    bool isShowingBars = false;
    ClipRegion region;
    Vec3 velocity{0};
    double lastDrag = 0;
    TaskHandle glide;
};

}  // namespace engine
