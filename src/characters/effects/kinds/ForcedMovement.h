#pragma once

#include "characters/effects/EffectModel.h"

namespace engine {
class Simulator;
}

namespace game {

/// Pulls its target towards the cast's origin.
class EffectPullModel : public EffectModel {
    DESCRIBE(EffectPullModel, EffectModel)
public:
    float pullSpeed = 3;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"isPassive"}; }
};

/// Pushes its target away from the chain's origin, at most to the edge of the walkable ground. It slows down in the
/// last quarter of its duration.
class EffectShoveModel : public EffectModel {
    DESCRIBE(EffectShoveModel, EffectModel)
public:
    float shoveSpeed = 7;

    EffectModelAttribute GetAttribute() const override;
};

/// Shortens a push so that it ends just before the first of the simulator's walls. False if no room is left at all.
bool CalculateNavMeshExitPoint(Vec3 start, Vec3& end, const Simulator* sim);

}  // namespace game
