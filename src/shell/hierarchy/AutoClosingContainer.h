#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Destroys its object when nothing is left in it.
class AutoClosingContainer : public Component {
    DESCRIBE(AutoClosingContainer, Component)
public:
    void OnFrame() override {
        if (GetSceneObject().GetChildren().empty()) Destroy(&GetSceneObject());
    }
};

}  // namespace game
