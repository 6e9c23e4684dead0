#pragma once

#include "core/Names.h"
#include "engine/stage/cameras/Projector.h"

namespace game {

/// Sets the size of the ring on the ground that marks the local player's destination.
class MoveReticleComponent : public Component {
    DESCRIBE(MoveReticleComponent, Component)
public:
    /// Driven by the reticle's own animation.
    float reticleScaleAnimation = 0;
    Ref<Projector> projector;
    /// The size of the character that is chased.
    float CreatureScale = 0;

    void OnStarted() override { CreatureScale = 1; }
    void OnFrame() override;
};

}  // namespace game
