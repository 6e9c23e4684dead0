#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Keeps a selection marker turned towards the camera.
class SelectionDropRotateUpdate : public Component {
    DESCRIBE(SelectionDropRotateUpdate, Component)
public:
    /// If null, the main camera is used.
    Ref<SceneObject> m_cameraObj;

    void OnFrame() override;
};

}  // namespace game
