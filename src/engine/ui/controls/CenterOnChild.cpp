/*
 * Brings a ScrollView to rest with one of this object's children in the middle. When a drag ends,
 * Recenter picks the nearest child or a neighbour of the current one, and CenterOn remembers it
 * and starts a SpringPanel on the view's object. Choice and movement both rest on GetDistance,
 * which measures in the view's own space and gives 0 for an axis that can't move.
 */
#include "engine/ui/controls/CenterOnChild.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/SpringPanel.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(CenterOnChild, springStrength, nextPageThreshold)

Vec2 CenterOnChild::GetDistance(const ScrollView& view, const SceneObject& child) {
    // Column 3 of the matrix is its translation, which is where the child's origin lies in the
    // view.
    const Vec2 place(GetMatrixBetween(child, &view.GetSceneObject())[3]);
    const Vec2 distance = place - view.GetPanel().GetFinalClipRegion().centre;
    return {view.CanMoveHorizontally() ? distance.x : 0, view.CanMoveVertically() ? distance.y : 0};
}

void CenterOnChild::CenterOn(SceneObject& child) {
    ScrollView* view = GetScrollView();
    if (!view) return;
    centeredObject = &child;
    SceneObject& panel = view->GetSceneObject();
    // The panel moves against the distance: at x = 20, with the child 100 right of the middle, it
    // goes to -80.
    const Vec3 target = panel.GetLocalPosition() - Vec3(GetDistance(*view, child), 0);
    view->StopMoving();
    SpringPanel::Begin(panel, target, springStrength).onFinished = {this, [this] { onFinished(); }};
    onCenter(child);
}

SceneObject* CenterOnChild::FindNearest(const ScrollView& view) const {
    // A flick counts as far as the content would glide.
    constexpr float kGlidingTime = 0.25f;
    // At a velocity of 400 to the right, a child 100 left of the middle comes out at -100 + 400 *
    // 0.25 = 0 and is chosen.
    const Vec2 gliding = Vec2(view.GetVelocity()) * kGlidingTime;
    SceneObject* nearest = nullptr;
    float least = 0;
    for (SceneObject* child : GetSceneObject().GetChildren()) {
        if (!child->IsActive()) continue;
        const float distance = glm::length(GetDistance(view, *child) + gliding);
        // Of two children equally far away, the earlier one stays.
        if (nearest && distance >= least) continue;
        nearest = child;
        least = distance;
    }
    return nearest;
}

SceneObject* CenterOnChild::FindNextPage(const ScrollView& view) const {
    // Needs a centeredObject. Recenter sees to that by comparing it with the child it found.
    const Vec2 way = GetDistance(view, *centeredObject);
    // Children follow each other to the right or down.
    const float back = view.CanMoveHorizontally() ? way.x : -way.y;
    // Positive means back to the child before, negative on to the next. With a threshold of 40, a
    // child dragged 60 to the left gives -60 and turns to the next page.
    if (std::abs(back) <= nextPageThreshold) return nullptr;
    std::vector<SceneObject*> pages;
    for (SceneObject* child : GetSceneObject().GetChildren()) {
        if (child->IsActive()) pages.push_back(child);
    }
    const auto place = std::ranges::find(pages, centeredObject.Get());
    // At either end there is no neighbour, and Recenter returns to the current child.
    if (place == pages.end() || (back > 0 ? place == pages.begin() : place + 1 == pages.end())) return nullptr;
    return back > 0 ? *(place - 1) : *(place + 1);
}

void CenterOnChild::Recenter() {
    const ScrollView* view = GetScrollView();
    if (!view) return;
    SceneObject* chosen = FindNearest(*view);
    // A drag long enough to make another child the nearest has turned the page already, and
    // mustn't turn one more.
    if (chosen && centeredObject == chosen && nextPageThreshold > 0) {
        if (SceneObject* next = FindNextPage(*view)) chosen = next;
    }
    if (chosen) CenterOn(*chosen);
}

void CenterOnChild::OnEnabled() {
    ScrollView* view = GetScrollView();
    if (!view) return;
    view->onDragFinished.Add(this, &CenterOnChild::Recenter);
    // The list may have been hidden while a finger moved it, and left between two children.
    if (centeredObject && !view->IsSpringing()) view->MoveRelative(-Vec3(GetDistance(*view, *centeredObject), 0));
}

void CenterOnChild::OnStarted() {
    // A child chosen before the start isn't replaced by the nearest.
    if (!centeredObject) Recenter();
}

void CenterOnChild::OnDisabled() {
    if (ScrollView* view = GetScrollView()) view->onDragFinished.Remove(this, &CenterOnChild::Recenter);
}

}  // namespace engine
