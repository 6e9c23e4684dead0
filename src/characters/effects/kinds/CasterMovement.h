#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Hits each character that the caster passes through, until an event or its parent ends it. It doesn't move the caster
/// itself.
class EffectDashModel : public EffectModel {
    DESCRIBE(EffectDashModel, EffectModel)
public:
    float dashSpeed = 60;
    float collisionRadius = 0.7f;
    int maxVictims = 10;
    /// Cast once on each victim.
    Ref<EffectModel> effect;
    /// Cast on the caster at the start.
    Ref<EffectModel> sourceEffect;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override {
        return {"owner", "inheritDuration", "duration", "endEvents", "targetType"};
    }
    void SetRequiredParameterValues() override;
};

/// Moves the caster in a straight line to just before the target. The duration is that of the movement.
class EffectLeapModel : public EffectModel {
    DESCRIBE(EffectLeapModel, EffectModel)
public:
    /// Seconds before the caster leaves the ground.
    float waitTime = 0;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"owner", "targetType"}; }
    void SetRequiredParameterValues() override { owner = eOwner::Source; }
};

/// Puts the caster at the target position.
class EffectTeleportModel : public EffectModel {
    DESCRIBE(EffectTeleportModel, EffectModel)
public:
    /// Cast on the characters at the destination.
    Ref<EffectModel> effect;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override {
        return {"targetType", "inheritDuration", "duration", "endEvents"};
    }
    void SetRequiredParameterValues() override { duration = 0; }
};

/// Keeps the caster of an ability turned to the target position.
class EffectFaceTargetModel : public EffectModel {
    DESCRIBE(EffectFaceTargetModel, EffectModel)
public:
    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"targetType"}; }
    void SetRequiredParameterValues() override { owner = eOwner::Target; }
};

}  // namespace game
