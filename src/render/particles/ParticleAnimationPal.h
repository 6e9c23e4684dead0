#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Restarts the meshes and animations of a particle effect each time the effect is shown.
class ParticleAnimationPal : public Component {
    DESCRIBE(ParticleAnimationPal, Component)
public:
    /// Adds one to an effect that has animated parts.
    static void Bind(SceneObject& object);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SetPartsActive(bool active);
};

}  // namespace game
