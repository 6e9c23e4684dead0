/*
 * Holds a widget's size, pivot and cached geometry. Changes of the size end in TakeSize, which
 * drops the geometry, refits the collider if asked to and calls onChange last, when width and
 * height are already the new ones. Setters only mark the geometry as outdated; GetGeometry refills
 * it when it is next asked for. Corners, centre and drawn region are worked out from size and
 * pivot on each call, so they need no updating.
 */
#include "engine/ui/widgets/Widget.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"

#include <algorithm>

namespace engine {

// Without onChange: in layouts, that is the event of a control.
DESCRIBE_MEMBERS(Widget, width, height, depth, pivot, colour, drawRegion, keepAspect, aspectRatio,
                 autoResizeBoxCollider)

void Widget::SetSize(int newWidth, int newHeight) {
    if (keepAspect == KeepAspect::BasedOnWidth) newHeight = int(RoundToEven(float(newWidth) / aspectRatio));
    if (keepAspect == KeepAspect::BasedOnHeight) newWidth = int(RoundToEven(float(newHeight) * aspectRatio));
    // The minimums come after the aspect ratio and win over it, so a raised length can leave the
    // ratio unkept.
    newWidth = std::max(newWidth, GetMinWidth());
    newHeight = std::max(newHeight, GetMinHeight());
    if (newWidth == width && newHeight == height) return;
    MarkAsChanged();
    TakeSize(newWidth, newHeight);
}

void Widget::TakeSize(int newWidth, int newHeight) {
    // Needed here too, because a derived class can call this without SetSize; an equal size must
    // not set off onChange.
    if (newWidth == width && newHeight == height) return;
    width = newWidth;
    height = newHeight;
    Refill();
    NoteResize();
    if (autoResizeBoxCollider) ResizeCollider();
    onChange();
}

void Widget::SetRect(float x, float y, float newWidth, float newHeight) {
    SetSides(x, y, x + newWidth, y + newHeight);
}

void Widget::SetSides(float left, float bottom, float right, float top) {
    SetSize(int(RoundToEven(right - left)), int(RoundToEven(top - bottom)));
    const Vec2 offset = GetPivotOffset();
    SceneObject& object = GetSceneObject();
    // The place uses the exact sides, while the size was rounded. Sides 0 and 101 with a centred
    // pivot put the object at 50.5.
    const Vec3 place(left + (right - left) * offset.x, bottom + (top - bottom) * offset.y, object.GetLocalPosition().z);
    if (object.GetLocalPosition() != place) object.SetLocalPosition(place);
}

void Widget::SetPivot(Pivot value) {
    if (pivot == value) return;
    pivot = value;
    NoteResize();
    MarkAsChanged();
    if (autoResizeBoxCollider) ResizeCollider();
}

Vec2 GetPivotOffset(Pivot pivot) {
    // The enum's order counts as three rows of three from the top left, so it must not change.
    // Right is 5: column 2 gives x = 1, row 1 gives y = 1 - 0.5 = 0.5.
    return {float(int(pivot) % 3) / 2, 1 - float(int(pivot) / 3) / 2};
}

Corners Widget::GetLocalCorners() const {
    const Vec2 size = GetSize();
    const Vec2 low = -GetPivotOffset() * size, high = low + size;
    // Bottom left, top left, top right, bottom right; GetDrawingDimensions relies on the first
    // being the lowest.
    return {Vec3(low, 0), Vec3(low.x, high.y, 0), Vec3(high, 0), Vec3(high.x, low.y, 0)};
}

Vec3 Widget::GetLocalCentre() const {
    return Vec3((Vec2(0.5f) - GetPivotOffset()) * GetSize(), 0);
}

Vec4 Widget::GetDrawingDimensions() const {
    const Corners corners = GetLocalCorners();
    const Vec2 low = corners[0], size = GetSize();
    return {low.x + size.x * drawRegion.x, low.y + size.y * drawRegion.y, low.x + size.x * drawRegion.z,
            low.y + size.y * drawRegion.w};
}

void Widget::ResizeCollider() {
    auto* collider = GetSceneObject().Get<BoxCollider>();
    if (!collider) return;
    collider->centre = GetLocalCentre();
    collider->size = Vec3(GetSize(), 0);
}

void Widget::MakePixelPerfect() {
    const Vec3& place = GetSceneObject().GetLocalPosition();
    GetSceneObject().SetLocalPosition({RoundToEven(place.x), RoundToEven(place.y), RoundToEven(place.z)});
    GetSceneObject().SetLocalScale(Vec3(1));
}

bool Widget::IsVisible() const {
    if (!IsActiveAndEnabled() || GetFinalAlpha() <= 0) return false;
    const Panel* panel = GetPanel();
    return panel && panel->IsVisible(*this);
}

Panel* Widget::GetPanel() const {
    return GetSceneObject().GetInParents<Panel>();
}

UIRoot* Widget::GetRoot() const {
    return GetSceneObject().GetInParents<UIRoot>();
}

Colour Widget::GetFinalColour() const {
    const Colour& shown = IsGrey() ? Colour::white : colour;
    return {shown.r, shown.g, shown.b, GetFinalAlpha()};
}

const Geometry& Widget::GetGeometry() {
    const float alpha = GetFinalAlpha();
    // The alpha is part of the filled colours and depends on what is above, which doesn't mark
    // this widget, so it is compared here.
    if (!isFilled || filledAlpha != alpha || IsFillOutdated()) {
        // Set before OnFill, so that a Refill during it stays in force for the next call.
        isFilled = true;
        filledAlpha = alpha;
        geometry.Clear();
        OnFill(geometry);
    }
    return geometry;
}

void Widget::OnEnabled() {
    Super::OnEnabled();
    MarkAsChanged();
    if (autoResizeBoxCollider) ResizeCollider();
}

}  // namespace engine
