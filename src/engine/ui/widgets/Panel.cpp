/*
 * Keeps the list of enabled panels and works out what each one clips and draws. The clip setters
 * share a pattern: an equal value is ignored, a new one counts as a resize for anchored rectangles
 * and then calls the onClipMove handlers. Region and corners are computed on demand from that
 * state. Visibility is asked upwards through the parent panels, while widgets are gathered
 * downwards to the next panel.
 */
#include "engine/ui/widgets/Panel.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(ClipRegion, centre, size)
DESCRIBE_MEMBERS(Panel, alpha, depth, sortingOrder, renderQueueMode, startingRenderQueue, widgetsAreStatic, clipping,
                 baseClipRegion, clipOffset)

static Global<std::vector<Panel*>> panels;

void Panel::SetClipping(Clipping value) {
    if (clipping == value) return;
    clipping = value;
    // The corners come from the clip region, so rectangles anchored to this panel have to look
    // again.
    NoteResize();
    onClipMove(*this);
}

void Panel::SetBaseClipRegion(const ClipRegion& value) {
    if (baseClipRegion == value) return;
    baseClipRegion = value;
    NoteResize();
    onClipMove(*this);
}

void Panel::SetClipOffset(const Vec2& value) {
    if (clipOffset == value) return;
    clipOffset = value;
    NoteResize();
    onClipMove(*this);
}

// The two moves cancel out for an unscaled, unrotated panel: with way (0, 10) the object rises by
// 10 and the offset falls by 10. The object moves first, so the handlers already see its new
// place.
void Panel::Scroll(const Vec3& way) {
    GetSceneObject().SetLocalPosition(GetSceneObject().GetLocalPosition() + way);
    SetClipOffset(clipOffset - Vec2(way));
}

ClipRegion Panel::GetFinalClipRegion() const {
    if (Clips()) return {baseClipRegion.centre + clipOffset, baseClipRegion.size};
    const UIRoot* root = GetSceneObject().GetInParents<UIRoot>();
    return {{0, 0}, root ? root->GetScreenSize() : baseClipRegion.size};
}

Corners Panel::GetLocalCorners() const {
    const ClipRegion region = GetFinalClipRegion();
    const Vec2 low = region.centre - region.size * 0.5f, high = region.centre + region.size * 0.5f;
    return {Vec3(low, 0), Vec3(low.x, high.y, 0), Vec3(high, 0), Vec3(high.x, low.y, 0)};
}

void Panel::SetSides(float left, float bottom, float right, float top) {
    const Vec2 low(left, bottom), high(right, top);
    // Undoes GetFinalClipRegion: sides 0 and 200 with the panel at x 30 and an offset of 10 give a
    // centre of 100 - 30 - 10 = 60. The object itself stays put.
    SetBaseClipRegion({(low + high) * 0.5f - Vec2(GetSceneObject().GetLocalPosition()) - clipOffset, high - low});
}

static const Panel* GetPanelAbove(const Panel& panel) {
    const SceneObject* parent = panel.GetSceneObject().GetParent();
    return parent ? parent->GetInParents<Panel>() : nullptr;
}

bool Panel::IsVisible(const Vec3& worldPoint) const {
    if (Clips()) {
        const ClipRegion region = GetFinalClipRegion();
        const Vec2 distance = glm::abs(Vec2(GetSceneObject().ToLocal(worldPoint)) - region.centre);
        // A point right on the edge is still visible, but a widget that merely touches the edge is
        // not.
        if (glm::any(glm::greaterThan(distance, region.size * 0.5f))) return false;
    }
    const Panel* above = GetPanelAbove(*this);
    return !above || above->IsVisible(worldPoint);
}

bool Panel::IsVisible(const Widget& widget) const {
    if (Clips()) {
        const Bounds bounds = GetRectangleBounds(widget, GetSceneObject());
        const ClipRegion region = GetFinalClipRegion();
        const Vec2 distance = glm::abs(Vec2(bounds.centre) - region.centre);
        if (glm::any(glm::greaterThanEqual(distance, region.size * 0.5f + Vec2(bounds.extents)))) return false;
    }
    const Panel* above = GetPanelAbove(*this);
    return !above || above->IsVisible(widget);
}

std::vector<Panel*> Panel::GetAll() {
    std::vector<Panel*> all = *panels;
    // Panels equal in both keep the order in which they were enabled.
    std::ranges::stable_sort(all, {}, [](const Panel* panel) { return std::pair(panel->sortingOrder, panel->depth); });
    return all;
}

static void AddWidgets(const SceneObject& object, std::vector<Widget*>& widgets) {
    for (Widget* widget : object.GetAll<Widget>()) {
        if (widget->IsEnabled()) widgets.push_back(widget);
    }
    for (const SceneObject* child : object.GetChildren()) {
        if (child->IsActive() && !child->Get<Panel>()) AddWidgets(*child, widgets);
    }
}

std::vector<Widget*> Panel::GetWidgets() const {
    std::vector<Widget*> widgets;
    if (IsActiveAndEnabled()) AddWidgets(GetSceneObject(), widgets);
    // Parents were added before their children, and the stable sort keeps that order among equal
    // depths.
    std::ranges::stable_sort(widgets, {}, &Widget::GetDepth);
    return widgets;
}

void Panel::Redraw() {
    for (Widget* widget : GetWidgets()) widget->MarkAsChanged();
}

void Panel::OnEnabled() {
    panels->push_back(this);
    Super::OnEnabled();
}

void Panel::OnDisabled() {
    std::erase(*panels, this);
}

}  // namespace engine
