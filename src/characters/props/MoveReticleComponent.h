#pragma once

#include "core/Names.h"
#include "engine/stage/Projector.h"

namespace game {

/// Sizes the ring on the ground that marks where the local player goes.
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
