/*
 * Measures rectangles in the space of another object. GetMatrixBetween climbs from one object to
 * the nearest one above both and down to the other, and the boxes are made by passing corners
 * through such a matrix. AddWidgets carries the matrix along through the tree, so each child only
 * adds its own local step. FitCollider uses the result to size a collider.
 */
#include "engine/ui/widgets/WidgetBounds.h"

#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Widget.h"

#include <glm/matrix.hpp>
#include <optional>

namespace engine {

namespace {

Mat4 GetLocalMatrix(const SceneObject& object) {
    return ToMatrix(object.GetLocalPosition(), object.GetLocalRotation(), object.GetLocalScale());
}

/// From an object's space to that of one above it.
Mat4 GetMatrixUpTo(const SceneObject& object, const SceneObject* above) {
    Mat4 matrix(1);
    // The object above must be the same one, a parent at some height or null; null is reached
    // after the topmost object and so means the world.
    for (const SceneObject* step = &object; step != above; step = step->GetParent())
        matrix = GetLocalMatrix(*step) * matrix;
    return matrix;
}

/// From the space of an object above back to this one's. What is scaled to nothing, as windows are while they pop up,
/// counts as if it had its full size.
Mat4 GetMatrixDownTo(const SceneObject& object, const SceneObject* above) {
    Mat4 matrix(1);
    for (const SceneObject* step = &object; step != above; step = step->GetParent()) {
        const Vec3& scale = step->GetLocalScale();
        // Each axis is replaced on its own: (0, 1, 1) counts as (1, 1, 1). A scale of 0 would
        // leave the matrix without an inverse.
        const Vec3 seen = glm::mix(scale, Vec3(1), glm::equal(scale, Vec3(0)));
        matrix = ToMatrix(step->GetLocalPosition(), step->GetLocalRotation(), seen) * matrix;
    }
    return glm::inverse(matrix);
}

Bounds GetBox(const Corners& corners, const Mat4& matrix) {
    // Starts as a point at the first corner, so the origin isn't drawn into the box.
    Bounds bounds{Vec3(matrix * Vec4(corners[0], 1)), Vec3(0)};
    for (const Vec3& corner : corners) bounds.Encapsulate(Vec3(matrix * Vec4(corner, 1)));
    return bounds;
}

}  // namespace

Mat4 GetMatrixBetween(const SceneObject& from, const SceneObject* to) {
    const SceneObject* common = to;
    while (common && common != &from && !from.IsBelow(*common)) common = common->GetParent();
    // Either the target itself, the source, an object above both, or null if they share none. If
    // it is the target, no inverse is needed.
    const Mat4 up = GetMatrixUpTo(from, common);
    return common == to ? up : GetMatrixDownTo(*to, common) * up;
}

Bounds GetRectangleBounds(const Rectangle& rectangle, const SceneObject& space) {
    return GetBox(rectangle.GetLocalCorners(), GetMatrixBetween(rectangle.GetSceneObject(), &space));
}

static void Add(std::optional<Bounds>& bounds, const Bounds& box) {
    // The first box starts the bounds, and adding it again below changes nothing.
    if (!bounds) bounds = box;
    bounds->Encapsulate(box);
}

static void AddWidgets(std::optional<Bounds>& bounds, const SceneObject& object, const Mat4& matrix, Search search) {
    for (const Widget* widget : object.GetAll<Widget>()) {
        if (search == Search::All || widget->IsEnabled()) Add(bounds, GetBox(widget->GetLocalCorners(), matrix));
    }
    for (const SceneObject* child : object.GetChildren()) {
        if (search == Search::Active && !child->IsActive()) continue;
        const Mat4 below = matrix * GetLocalMatrix(*child);
        const Panel* panel = child->Get<Panel>();
        if (panel && panel->Clips()) {
            // Nothing below such a panel is visited, even with Search::All. Only children are
            // tested for this, so a clipping panel on the starting object doesn't limit its
            // widgets.
            Add(bounds, GetBox(panel->GetLocalCorners(), below));
        } else {
            AddWidgets(bounds, *child, below, search);
        }
    }
}

Bounds GetWidgetBounds(const SceneObject& tree, const SceneObject& space, Search search) {
    std::optional<Bounds> bounds;
    AddWidgets(bounds, tree, GetMatrixBetween(tree, &space), search);
    return bounds.value_or(Bounds{Vec3(0), Vec3(0)});
}

BoxCollider& FitCollider(SceneObject& object) {
    auto& collider = object.GetOrAdd<BoxCollider>();
    if (auto* widget = object.Get<Widget>()) {
        widget->autoResizeBoxCollider = true;
        widget->ResizeCollider();
    } else {
        // Hidden widgets count here as well. This box is taken once, so widgets that change later
        // need another call, unlike the branch above.
        const Bounds bounds = GetWidgetBounds(object, Search::All);
        collider.centre = bounds.centre;
        collider.size = bounds.Size();
    }
    return collider;
}

}  // namespace engine
