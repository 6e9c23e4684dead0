#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Trail;
}

namespace game {

/// Empties the engine's trail beside it whenever the object is shown, so that a pooled effect draws no line from where
/// it was last used.
class TrailRendererHelper : public Component {
    DESCRIBE(TrailRendererHelper, Component)
public:
    void Cleanup();

    void OnCreated() override;
    void OnEnabled() override { Cleanup(); }
    void OnDisabled() override { RestoreLifetime(); }

private:
    Task ResetTrails();
    void RestoreLifetime();

    Ref<Trail> mTrail;
    bool isClearing = false;
};

}  // namespace game
