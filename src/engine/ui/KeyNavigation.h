#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// Says which object the keys select next from its own.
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
