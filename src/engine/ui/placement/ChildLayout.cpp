/*
 * Orders the children of an object and has them placed, at once or in the frame's layout step.
 * RepositionLater() puts the layout on a shared waiting list that Run() empties; isPending marks a
 * wanted placement and outlasts the list entry while the layout isn't shown, so that OnEnabled()
 * can queue it again. Reposition() leaves the work to a LayoutBox that places children, otherwise
 * to the derived class's Place().
 */
#include "engine/ui/placement/ChildLayout.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Frame.h"
#include "engine/layout/LayoutBox.h"

#include <algorithm>
#include <utility>

namespace engine {

DESCRIBE_MEMBERS(ChildLayout, sorting, hideInactive, onReposition)

/// The layouts that wait for the frame's layout step. Widgets are laid out after them, since they may be anchored to
/// children.
struct PendingLayouts {
    std::vector<Ref<ChildLayout>> layouts;

    static void Run();
    static inline const FramePart part{Phase::Layout, "children", Run};
};

static Global<PendingLayouts> pending;

void PendingLayouts::Run() {
    // The list is emptied first, so a request made during the loop goes into a new one and doesn't
    // disturb the iteration.
    for (const auto& layout : std::exchange(pending->layouts, {})) {
        // A layout queued twice, by hiding and showing it, is placed once, since the first
        // placement clears isPending.
        if (!layout || !layout->isPending || !layout->IsActiveAndEnabled()) continue;
        Guarded(layout->GetLogName(), [&] { layout->Reposition(); });
    }
}

void ChildLayout::Reposition() {
    // Cleared first, so that a handler of onReposition can ask for another placement.
    isPending = false;
    if (LayoutBox* box = GetPlacingBox()) box->LayOut();
    else Place(GetChildList());
    onReposition();
}

LayoutBox* ChildLayout::GetPlacingBox() const {
    auto* box = GetSceneObject().Get<LayoutBox>();
    return box && box->PlacesChildren() ? box : nullptr;
}

void ChildLayout::RepositionLater() {
    if (!std::exchange(isPending, true)) pending->layouts.push_back(this);
}

void ChildLayout::OnEnabled() {
    if (isPending) pending->layouts.push_back(this);
}

void ChildLayout::OnStarted() {
    // Each box would lay out the whole screen, which this frame's layout does once for all of them.
    if (!GetPlacingBox()) Reposition();
}

// Stable sorting keeps the children's own order among equals; Vertical negates y to put the
// highest first.
std::vector<SceneObject*> ChildLayout::GetChildList() {
    std::vector<SceneObject*> list;
    for (SceneObject* child : GetSceneObject().GetChildren()) {
        if (child->IsActive() || !hideInactive) list.push_back(child);
    }
    switch (sorting) {
        case Sorting::None: break;
        case Sorting::Alphabetic: std::ranges::stable_sort(list, {}, &SceneObject::GetName); break;
        case Sorting::Horizontal:
            std::ranges::stable_sort(list, {}, [](const SceneObject* child) { return child->GetLocalPosition().x; });
            break;
        case Sorting::Vertical:
            std::ranges::stable_sort(list, {}, [](const SceneObject* child) { return -child->GetLocalPosition().y; });
            break;
        case Sorting::Custom: Sort(list); break;
    }
    return list;
}

void ChildLayout::Sort(std::vector<SceneObject*>& children) {
    if (!onCustomSort) return;
    std::ranges::stable_sort(children,
                             [&](const SceneObject* a, const SceneObject* b) { return onCustomSort(*a, *b) < 0; });
}

void ChildLayout::MoveTo(SceneObject& child, const Vec2& place) {
    child.SetLocalPosition(Vec3(place, child.GetLocalPosition().z));
}

}  // namespace engine
