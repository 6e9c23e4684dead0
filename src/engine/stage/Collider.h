#pragma once

#include "engine/base/Bounds.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// The shape of an object that fingers and other objects touch. A disabled one lets everything through.
class Collider : public Component {
    DESCRIBE(Collider, Component)
public:
    /// Reports what enters it, but doesn't hold it up.
    bool isTrigger = false;
};

class BoxCollider : public Collider {
    DESCRIBE(BoxCollider, Collider)
public:
    /// In the object's own space.
    Vec3 centre{0};
    Vec3 size{1};

    Bounds GetLocalBounds() const { return {centre, size * 0.5f}; }
};

}  // namespace engine
