#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// The objects that the arrow keys and Tab select next, seen from this one.
class KeyNavigation : public Component {
    DESCRIBE(KeyNavigation, Component)
public:
    Ref<SceneObject> up;
    Ref<SceneObject> down;
    Ref<SceneObject> left;
    Ref<SceneObject> right;

    void OnKey(Key key) override;

private:
    SceneObject* Next(Key key) const;
};

}  // namespace engine
