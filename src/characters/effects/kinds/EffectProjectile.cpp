/*
 * Launches projectiles from the owner towards a target or a position. Both entry points lead to
 * LaunchProjectiles, which works out the start and the aim, takes each projectile from the pool,
 * launches it in its own direction and hands it the model's options. From then on the projectile
 * acts with the effect's context, and the effect keeps no record of it.
 */
#include "characters/effects/kinds/EffectProjectile.h"

#include "characters/effects/EffectObjects.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

DESCRIBE_MEMBERS(EffectProjectileModel, _projectileRef, projectileSpeed, lifeTime, projectileCount,
                 degreesBetweenProjectiles, muzzleName, shotType, onlyHitTargets, maxRangeFormula, targetOverridesRange,
                 hitAtMaxRange, hitAtEndOfLifeTime, dontHitOnCollision, piercing, effectModel, effectModifier)

/// Above the feet of the caster and of the target.
constexpr float kMinFlightHeight = 1;

class EffectProjectile : public EffectOf<EffectProjectileModel> {
    void ApplyToTarget(SceneObject& target) override {
        // A cast on the owner itself has no direction to fly in, so it aims ahead of the owner's
        // centre and passes no target.
        if (&target != Owner()) LaunchProjectiles(target.GetPosition(), &target);
        else LaunchProjectiles(EffectObjects::BoundsOf(target).centre + target.GetForward(), nullptr);
    }

    void ApplyAtPosition(const Vec3& position) override { LaunchProjectiles(position, nullptr); }

    void LaunchProjectiles(Vec3 aim, SceneObject* target) {
        const auto& model = Parameters();
        auto* prefab = model._projectileRef.Value<SceneObject>();
        if (!prefab || !Owner()) return;

        Vec3 start = MuzzlePosition();
        // Height above the owner's feet. A muzzle 0.4 above them is raised to 1.
        float height = std::max(start.y - Owner()->GetPosition().y, kMinFlightHeight);
        start.y = Owner()->GetPosition().y + height;
        if (target) {
            const float targetHeight = EffectObjects::BoundsOf(*target).Size().y;
            // A shot from higher than the target is tall would pass over it, so it is aimed lower:
            // from a height of 3 at a target 2.6 tall it goes for 1.3. A target 1.2 tall gets the
            // minimum of 1, not 0.6.
            if (height > targetHeight) height = std::max(targetHeight / 2, kMinFlightHeight);
            aim = target->GetPosition() + worldUp * height;
        }

        for (int number = 1; number <= model.projectileCount; ++number) {
            ProjectileComponent* projectile = Spawn(*prefab, start);
            if (!projectile) return;
            // The first flies straight, and the others fan out to the right and to the left in turn.
            const int step = number % 2 == 0 ? number / 2 : -(number / 2);
            // Five projectiles 10 degrees apart get yaws of 0, 10, -10, 20 and -20.
            const float yaw = static_cast<float>(step) * static_cast<float>(model.degreesBetweenProjectiles);
            // Turning about the world's up axis changes only the heading, so the whole fan keeps
            // the slope of the line to the aim.
            const Vec3 direction = AngleAxis(yaw, worldUp) * Normalize(aim - start);
            projectile->Launch(Owner(), model.effectModel.Get(), model.projectileSpeed, model.lifeTime, target,
                               direction, start);
            SetOptions(*projectile, glm::distance(start, aim));
            EffectObjects::CastModifier(*this, model.effectModifier.Get(), projectile->GetSceneObject(), "projectile");
        }
    }

    Vec3 MuzzlePosition() const {
        const std::string& name = Parameters().muzzleName;
        const SceneObject* muzzle = name.empty() ? nullptr : GameUtils::SearchHierarchyForBone(Owner(), name);
        return muzzle ? muzzle->GetPosition() : EffectObjects::BoundsOf(*Owner()).centre;
    }

    static ProjectileComponent* Spawn(SceneObject& prefab, const Vec3& position) {
        SceneObject* object = EffectObjects::TakeFromPool(prefab, position, Quat(), "projectile");
        if (!object) return nullptr;
        if (auto* projectile = object->Get<ProjectileComponent>()) return projectile;
        QZ::Debug::LogError("Prefabs used as projectiles must contain a ProjectileComponent.");
        // The object was already taken from the pool and the caller gets only null, so it has to
        // be given up here.
        ObjectManager::DestroyManagedObject(object);
        return nullptr;
    }

    void SetOptions(ProjectileComponent& projectile, float distanceToAim) const {
        const auto& model = Parameters();
        projectile.OnlyHitTargets = model.onlyHitTargets;
        projectile.ShotType = model.shotType;
        projectile.Piercing = model.piercing;
        // The distance is measured to the aimed point before the fan turns the direction, so with
        // targetOverridesRange all projectiles of a fan get the same range.
        projectile.MaxRange = model.targetOverridesRange ? distanceToAim : Evaluate(model.maxRangeFormula);
        projectile.HitAtMaxRange = model.hitAtMaxRange;
        projectile.HitAtEndOfLifeTime = model.hitAtEndOfLifeTime;
        projectile.DontHitOnCollision = model.dontHitOnCollision;
        projectile.Context = &Context();
    }
};

EffectModelAttribute EffectProjectileModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectProjectile>("Projectile Effect", "Creates one or more projectiles.",
                                                      "4EF5D1");
}

void EffectProjectileModel::Preload() {
    EffectObjects::Preload(_projectileRef);
    EffectModel::Preload();
}

}  // namespace game
