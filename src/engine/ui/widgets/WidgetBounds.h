#pragma once

#include "engine/base/maths/Bounds.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class BoxCollider;
class Rectangle;

/// From one object's space to another's; null is the world. The way leads over their nearest common parent, so whole
/// numbers stay whole.
Mat4 GetMatrixBetween(const SceneObject& from, const SceneObject* to);

/// The box around one rectangle, in the space of an object.
Bounds GetRectangleBounds(const Rectangle& rectangle, const SceneObject& space);

/// The box around all widgets on an object and below it, in the space of another one. What is hidden below the object
/// doesn't count, but the object itself may be hidden. A panel below it that clips counts with its region, whatever is
/// in it. Empty, at the origin, when there are none.
Bounds GetWidgetBounds(const SceneObject& tree, const SceneObject& space, Search search = Search::Active);
inline Bounds GetWidgetBounds(const SceneObject& tree, Search search = Search::Active) {
    return GetWidgetBounds(tree, tree, search);
}

/// Lets the finger touch an object: a BoxCollider, which it gets if it has none, covers all of its widgets. It keeps
/// covering the one on the object itself, if there is one.
BoxCollider& FitCollider(SceneObject& object);

}  // namespace engine
