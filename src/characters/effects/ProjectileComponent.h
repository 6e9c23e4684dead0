#pragma once

#include "characters/effects/Effect.h"
#include "shell/pools/FXPoolable.h"

namespace game {

ENUM(eShotType, Straight = 0, Seeking)

/// Flies a pooled projectile, and casts its effect on the characters that it touches or where it ends.
class ProjectileComponent : public Component, public IProjectile {
    DESCRIBE(ProjectileComponent, Component)
public:
    using eShotType = game::eShotType;

    // The launcher sets these after Launch.

    /// A seeking projectile vanishes when its target dies.
    eShotType ShotType = eShotType::Straight;
    /// It passes through everything except its target.
    bool OnlyHitTargets = false;
    /// It flies on after a hit.
    bool Piercing = false;
    /// 0 means no limit.
    float MaxRange = 0;
    bool HitAtMaxRange = false;
    bool HitAtEndOfLifeTime = false;
    bool HitAtTargetPosition = false;
    Vec3 TargetPosition{0};
    /// The ground and obstacles stop it without the effect.
    bool DontHitOnCollision = false;
    /// The chain whose named values the hits inherit.
    ContextHandle Context;

    Vec3 Velocity{0};

    /// The target may be null. A lifetime of 0 means no limit.
    void Launch(SceneObject* source, const EffectModel* model, float speed, float lifeTime, SceneObject* target,
                const Vec3& normalizedDirection, const Vec3& startPosition);
    SceneObject* Source() const { return source.Get(); }

    void CastEffectOn(SceneObject& victim);
    void CastEffectAt(const Vec3& position);
    /// Returns the object to its pool.
    void Destroy();

    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;

private:
    template <class Where>
    void CastEffect(const Where& where);
    void End(bool castsEffect);
    /// False if the target is gone or dead.
    bool Seek();

    Ref<SceneObject> source;
    Ref<SceneObject> target;
    Ref<const EffectModel> model;
    double launchTime = 0;
    float lifeTime = 0;
    float speed = 0;
    float distanceTraveled = 0;
    bool isFlying = false;
};

}  // namespace game
