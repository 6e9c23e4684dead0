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

/// Leaves footprints behind a walking character, alternating between right and left.
class TracksDecals : public Component {
    DESCRIBE(TracksDecals, Component)
public:
    /// The pause after each footprint.
    float waitSeconds = 0.08f;
    /// If null, searched for below the object.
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
