#include "engine/ui/controls/ScrollView.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/layout/LayoutBox.h"
#include "engine/ui/controls/ScrollBar.h"
#include "engine/ui/controls/SpringPanel.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <utility>

namespace engine {

DESCRIBE_MEMBERS(ScrollView, movement, dragEffect, restrictWithinPanel, disableDragIfFits, contentPivot,
                 scrollWheelFactor, horizontalScrollBar, verticalScrollBar, onDragStarted, onDragFinished,
                 onMomentumMove, onStoppedMoving)

namespace {

/// One axis of the content and the view, both counted from where the content starts to where it ends.
struct Axis {
    float contentLow, contentHigh;
    float viewCentre, viewLength;
    /// Where a content that fits lies in the view, 0 to 1.
    float start;

    bool Fits() const { return contentHigh - contentLow <= viewLength; }
    /// The middle of the view when it is scrolled by an amount. An empty content lets it stay where it is.
    float CentreAt(float amount) const {
        const float half = viewLength / 2;
        if (contentHigh == contentLow) return viewCentre;
        return contentLow + half + (contentHigh - contentLow - viewLength) * (Fits() ? start : amount);
    }
    float Amount() const { return Fits() ? 0 : Clamp01((viewCentre - CentreAt(0)) / (CentreAt(1) - CentreAt(0))); }
    /// How far the view must move to show nothing beyond the content.
    float WayBack() const {
        return (Fits() ? CentreAt(0) : glm::clamp(viewCentre, CentreAt(0), CentreAt(1))) - viewCentre;
    }
};

struct Axes {
    Axis x, y;

    explicit Axes(const ScrollView& view) {
        const Bounds bounds = view.GetBounds();
        const Vec3 low = bounds.Min(), high = bounds.Max();
        const ClipRegion region = view.GetPanel().GetFinalClipRegion();
        const Vec2 start = GetPivotOffset(view.contentPivot);
        x = {low.x, high.x, region.centre.x, region.size.x, start.x};
        // The content goes down, so this axis does as well.
        y = {-high.y, -low.y, -region.centre.y, region.size.y, 1 - start.y};
    }
};

}  // namespace

Bounds ScrollView::GetBounds() const {
    return GetWidgetBounds(GetSceneObject());
}

bool ScrollView::ShouldMove() const {
    if (!disableDragIfFits) return true;
    const Axes axes(*this);
    return (CanMoveHorizontally() && !axes.x.Fits()) || (CanMoveVertically() && !axes.y.Fits());
}

void ScrollView::MoveRelative(const Vec3& way) {
    if (way == Vec3(0)) return;
    GetPanel().Scroll(way);
    UpdateScrollBars();
}

Vec2 ScrollView::GetDragAmount() const {
    const Axes axes(*this);
    return {axes.x.Amount(), axes.y.Amount()};
}

void ScrollView::SetDragAmount(float x, float y, bool updateScrollBars) {
    StopMoving();
    const Axes axes(*this);
    GetPanel().Scroll({CanMoveHorizontally() ? axes.x.viewCentre - axes.x.CentreAt(x) : 0,
                       CanMoveVertically() ? axes.y.CentreAt(y) - axes.y.viewCentre : 0, 0});
    if (updateScrollBars) UpdateScrollBars();
}

void ScrollView::UpdateScrollBars() {
    if (!horizontalScrollBar && !verticalScrollBar) return;
    const Axes axes(*this);
    isShowingBars = true;
    for (auto [bar, axis] : {std::pair(horizontalScrollBar, &axes.x), {verticalScrollBar, &axes.y}}) {
        if (!bar) continue;
        bar->SetBarSize(axis->Fits() ? 1 : axis->viewLength / (axis->contentHigh - axis->contentLow));
        bar->SetValue(axis->Amount());
    }
    isShowingBars = false;
}

void ScrollView::FollowScrollBars() {
    if (isShowingBars) return;
    const Vec2 present = GetDragAmount();
    SetDragAmount(horizontalScrollBar ? horizontalScrollBar->GetValue() : present.x,
                  verticalScrollBar ? verticalScrollBar->GetValue() : present.y, false);
}

void ScrollView::ResetPosition() {
    // A text that was set in this frame has its height only after the layout.
    if (auto* box = GetSceneObject().Get<LayoutBox>()) box->LayOut();
    const Vec2 start = GetPivotOffset(contentPivot);
    SetDragAmount(start.x, 1 - start.y);
}

Vec2 ScrollView::GetWayBack() const {
    const Axes axes(*this);
    return {CanMoveHorizontally() ? -axes.x.WayBack() : 0, CanMoveVertically() ? axes.y.WayBack() : 0};
}

bool ScrollView::RestrictWithinBounds(bool instant) {
    constexpr float kNoticed = 0.1f;
    const Vec2 way = GetWayBack();
    if (glm::length(way) < kNoticed) return false;
    if (instant) {
        StopMoving();
        MoveRelative(Vec3(way, 0));
    } else {
        SpringPanel::Begin(GetSceneObject(), GetSceneObject().GetLocalPosition() + Vec3(way, 0), 13);
    }
    return true;
}

bool ScrollView::IsSpringing() const {
    const auto* spring = GetSceneObject().Get<SpringPanel>();
    return spring && spring->IsEnabled();
}

void ScrollView::StopMoving() {
    glide.Stop();
    if (IsSpringing()) GetSceneObject().Get<SpringPanel>()->SetEnabled(false);
}

Vec3 ScrollView::ToWay(const Vec2& pixels) const {
    const UIRoot* root = GetSceneObject().GetInParents<UIRoot>();
    const Vec2 way = pixels * (root ? root->GetPixelSizeAdjustment() : 1);
    return {CanMoveHorizontally() ? way.x : 0, CanMoveVertically() ? way.y : 0, 0};
}

void ScrollView::Press(bool pressed) {
    isPressed = pressed;
    if (pressed) {
        // Below this speed it seems to rest.
        constexpr float kSeenMoving = 100;
        // Who stops the list doesn't mean what happens to pass by. The speed also stays when something else stops it.
        UITouch* touch = UIEvents::CurrentTouch();
        if (touch && glide.IsRunning() && glm::length(velocity) > kSeenMoving) touch->mayClick = false;
        velocity = Vec3(0);
        lastDrag = GetClock().RealTime();
        return StopMoving();
    }
    constexpr float kRested = 0.1f;
    if (GetClock().RealTime() - lastDrag > kRested) velocity = Vec3(0);
    if (std::exchange(isDragging, false)) onDragFinished();
    // A handler may have started a spring.
    if (!IsSpringing()) glide = StartTask(Glide());
}

void ScrollView::Drag(const Vec2& delta) {
    if (!IsActiveAndEnabled() || !isPressed || !ShouldMove()) return;
    if (!std::exchange(isDragging, true)) onDragStarted();

    Vec3 way = ToWay(delta);
    const double now = GetClock().RealTime();
    const float seconds = std::max(float(now - std::exchange(lastDrag, now)), 1 / 240.f);
    velocity = Lerp(velocity, way / seconds, 0.6f);
    if (restrictWithinPanel && dragEffect == DragEffect::MomentumAndSpring && GetWayBack() != Vec2(0)) way *= 0.5f;
    MoveRelative(way);
    if (restrictWithinPanel && dragEffect != DragEffect::MomentumAndSpring) MoveRelative(Vec3(GetWayBack(), 0));
}

void ScrollView::Scroll(float steps) {
    if (!IsActiveAndEnabled() || !ShouldMove()) return;
    StopMoving();
    // Turning it away shows what comes later: the content goes up, or to the left when it can't.
    const float way = -steps * scrollWheelFactor;
    MoveRelative(CanMoveVertically() ? Vec3(0, way, 0) : Vec3(-way, 0, 0));
    if (restrictWithinPanel) RestrictWithinBounds(true);
}

void ScrollView::Pan(const Vec2& delta) {
    if (!IsActiveAndEnabled() || !ShouldMove()) return;
    StopMoving();
    MoveRelative(ToWay(delta));
    if (restrictWithinPanel) RestrictWithinBounds(true);
}

Task ScrollView::Glide() {
    constexpr float kSlow = 20;
    constexpr float kFriction = 4;
    const bool springs = dragEffect == DragEffect::MomentumAndSpring;
    while (dragEffect != DragEffect::None && glm::length(velocity) > kSlow && !IsSpringing()) {
        if (restrictWithinPanel && springs && RestrictWithinBounds(false)) break;
        // Makes the distance independent of the frame rate.
        const float slowing = std::exp(-kFriction * GetClock().realDelta);
        MoveRelative(velocity * ((1 - slowing) / kFriction));
        velocity *= slowing;
        if (restrictWithinPanel && !springs && RestrictWithinBounds(true)) break;
        onMomentumMove();
        co_await NextFrame();
    }
    velocity = Vec3(0);
    if (restrictWithinPanel && !IsSpringing()) RestrictWithinBounds(false);
    // A spring calls it by itself when it arrives.
    if (!IsSpringing()) onStoppedMoving();
}

void ScrollView::OnEnabled() {
    for (auto& bar : {horizontalScrollBar, verticalScrollBar}) {
        if (bar) bar->onChange.Add(this, &ScrollView::FollowScrollBars);
    }
}

void ScrollView::OnStarted() {
    const bool wasMoved = GetPanel().GetClipOffset() != Vec2(0) || IsSpringing();
    if (!wasMoved) ResetPosition();
    region = GetPanel().GetBaseClipRegion();
    GetPanel().onClipMove.Add(this, &ScrollView::FollowRegion);
}

void ScrollView::FollowRegion(Panel& panel) {
    // Scrolling moves the region by its offset alone.
    const ClipRegion before = std::exchange(region, panel.GetBaseClipRegion());
    if (region == before) return;
    const Vec2 start = GetPivotOffset(contentPivot) - 0.5f;
    const Vec2 way = region.centre + region.size * start - before.centre - before.size * start;
    MoveRelative({CanMoveHorizontally() ? way.x : 0, CanMoveVertically() ? way.y : 0, 0});
    if (restrictWithinPanel && !isPressed) RestrictWithinBounds(true);
    UpdateScrollBars();
}

void ScrollView::OnDisabled() {
    isPressed = isDragging = false;
    // A spring arrives when the view is shown again, since others may wait for it.
    if (IsSpringing()) return;
    StopMoving();
    if (restrictWithinPanel) RestrictWithinBounds(true);
}

}  // namespace engine
