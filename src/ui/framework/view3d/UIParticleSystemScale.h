#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

/// Keeps the particles of a system as large as they are, whatever the scale of the UI around them becomes. No screen
/// has it yet: it waits for art.
class UIParticleSystemScale : public Component {
    DESCRIBE(UIParticleSystemScale, Component)
public:
    Ref<ParticleSystem> mPs;
    /// The scale in the world at which the size of the particles is right; 0 stands for the first one that they have.
    Vec3 mWorldScale{0};

    void OnFrame() override;
};

}  // namespace game
