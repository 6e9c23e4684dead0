#pragma once

#include "core/Names.h"
#include "engine/draw/Shot.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Tells particle shaders where the camera beside it stands, so that they can fade by their height in the world.
class ParticleHeightFade : public Component, public engine::ShotPreparer {
    DESCRIBE(ParticleHeightFade, Component)
public:
    void OnBeforeShot(const Camera& camera) override;
};

/// Marks an effect for the tools of its authors.
class ParticleProfile : public Component {
    DESCRIBE(ParticleProfile, Component)
};

}  // namespace game
