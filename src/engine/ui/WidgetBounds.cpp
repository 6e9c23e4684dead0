/*
 * Measures rectangles and whole trees of widgets in the space of another object. Points go up
 * through the local transforms to the nearest common ancestor and, where that isn't the target
 * itself, down again by an inverse.
 */
#include "engine/ui/WidgetBounds.h"

#include "engine/ui/Widget.h"

#include <glm/matrix.hpp>
#include <optional>

namespace engine {

namespace {

/// From an object's space to that of one above it.
Mat4 GetMatrixUpTo(const SceneObject& object, const SceneObject* above) {
    Mat4 matrix(1);
    for (const SceneObject* step = &object; step != above; step = step->GetParent()) {
        // The parent's transform goes on the left, so that the object's own applies first.
        matrix = ToMatrix(step->GetLocalPosition(), step->GetLocalRotation(), step->GetLocalScale()) * matrix;
    }
    return matrix;
}

}  // namespace

Mat4 GetMatrixBetween(const SceneObject& from, const SceneObject* to) {
    // Climbs from the target until it meets the source or an ancestor of it. Without a common one
    // it ends at null, and both matrices then lead to the very top.
    const SceneObject* common = to;
    while (common && common != &from && !from.IsBelow(*common)) common = common->GetParent();
    const Mat4 up = GetMatrixUpTo(from, common);
    return common == to ? up : glm::inverse(GetMatrixUpTo(*to, common)) * up;
}

Bounds GetRectangleBounds(const Rectangle& rectangle, const SceneObject& space) {
    const Mat4 matrix = GetMatrixBetween(rectangle.GetSceneObject(), &space);
    const Corners corners = rectangle.GetLocalCorners();
    // Starts at a corner, since an empty box at zero would pull the origin in.
    Bounds bounds{Vec3(matrix * Vec4(corners[0], 1)), Vec3(0)};
    for (const Vec3& corner : corners) bounds.Encapsulate(Vec3(matrix * Vec4(corner, 1)));
    return bounds;
}

Bounds GetWidgetBounds(const SceneObject& tree, const SceneObject& space, Search search) {
    std::optional<Bounds> bounds;
    for (const Widget* widget : tree.GetAllBelow<Widget>(search)) {
        if (search == Search::Active && !widget->IsEnabled()) continue;
        const Bounds box = GetRectangleBounds(*widget, space);
        if (!bounds) bounds = box;
        bounds->Encapsulate(box);
    }
    return bounds.value_or(Bounds{Vec3(0), Vec3(0)});
}

}  // namespace engine
