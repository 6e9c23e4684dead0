#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Material;
class Mesh;
class NavAgent;
}  // namespace engine

namespace game {

/// Leaves footprints behind a walking character, to its right and to its left in turn.
class TracksDecals : public Component {
    DESCRIBE(TracksDecals, Component)
public:
    /// The pause after each footprint.
    float waitSeconds = 0.08f;
    /// Looked for below the object if it isn't set.
    Ref<Animator> animator;

    void OnStarted() override;
    void OnFrame() override;

private:
    bool IsWalking() const;
    void SetDecals();

    Ref<NavAgent> agent;
    Ref<SceneObject> container;
    Ref<Material> decalMaterial;
    double nextStepTime = 0;
    bool isLeftFoot = false;
};

}  // namespace game
