#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/effects/ProjectileComponent.h"
#include "shell/util/objects/ResourcesReference.h"

namespace game {

/// Launches a fan of projectiles from the caster. ProjectileComponent explains the options.
class EffectProjectileModel : public EffectModel {
    DESCRIBE(EffectProjectileModel, EffectModel)
public:
    ResourcesReference _projectileRef;
    float projectileSpeed = 0;
    float lifeTime = 0;
    int projectileCount = 0;
    int degreesBetweenProjectiles = 0;
    /// The name of the caster's child at which the projectiles start; if empty, its centre.
    std::string muzzleName;

    eShotType shotType = eShotType::Straight;
    bool onlyHitTargets = false;
    LinkedEffectValueModel maxRangeFormula;
    /// The projectiles fly up to the aimed point instead.
    bool targetOverridesRange = false;
    bool hitAtMaxRange = false;
    bool hitAtEndOfLifeTime = false;
    bool dontHitOnCollision = false;
    bool piercing = false;

    /// Cast on what a projectile hits.
    Ref<EffectModel> effectModel;
    /// Cast on each projectile's object.
    Ref<EffectModel> effectModifier;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"inheritDuration", "duration", "endEvents"}; }
    void SetRequiredParameterValues() override { duration = 0; }
    void Preload() override;
};

}  // namespace game
