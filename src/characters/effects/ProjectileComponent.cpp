/*
 * Moves a projectile frame by frame and casts its effect when it touches something or its flight
 * ends. Launch starts a flight, OnFrame checks the end conditions and then moves, and
 * OnTriggerEnter handles contacts. Both finish in Destroy, which clears isFlying so that later
 * frames and contacts do nothing until the next Launch.
 */
#include "characters/effects/ProjectileComponent.h"

#include "characters/effects/EffectModel.h"
#include "characters/effects/EffectObjects.h"
#include "characters/stats/BaseStatsComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/contacts/Collider.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(ProjectileComponent)

constexpr float kHitRadius = 1;
// Squared, so the projectile has arrived within about 0.45 units, measured on the ground plane.
constexpr float kArrivalDistanceSq = 0.2f;
/// Below this distance a seeking projectile keeps its direction, so that it doesn't circle around the target.
constexpr float kMinSeekDistance = 1;

void ProjectileComponent::Launch(SceneObject* caster, const EffectModel* effect, float unitsPerSecond, float seconds,
                                 SceneObject* launchTarget, const Vec3& normalizedDirection,
                                 const Vec3& startPosition) {
    source = caster;
    model = effect;
    speed = unitsPerSecond;
    lifeTime = seconds;
    target = launchTarget;
    launchTime = GetClock().time;
    distanceTraveled = 0;
    isFlying = true;
    // A value set before Launch is lost here, so the launcher has to set it afterwards.
    HitAtTargetPosition = false;
    Velocity = normalizedDirection * speed;

    SceneObject& object = GetSceneObject();
    object.GetOrAdd<Body>();
    if (auto* sphere = object.Get<SphereCollider>()) sphere->radius = kHitRadius;
    object.SetPosition(startPosition);
    object.SetRotation(LookRotation(normalizedDirection));
    // Comes last, so that the object is already placed and turned when it becomes active.
    object.SetActive(true);
}

void ProjectileComponent::OnFrame() {
    if (!isFlying) return;
    SceneObject& object = GetSceneObject();
    if (lifeTime > 0 && GetClock().time >= launchTime + lifeTime) return End(HitAtEndOfLifeTime);
    // Tests the distance up to the previous frame, so the flight can overshoot by one step. At
    // speed 8 and 0.125 seconds a frame, a range of 10 ends at 11, because 10 isn't yet greater
    // than 10.
    if (MaxRange > 0 && distanceTraveled > MaxRange) return End(HitAtMaxRange);
    if (HitAtTargetPosition && GroundPlane::DistanceSq(object.GetPosition(), TargetPosition) < kArrivalDistanceSq)
        return End(true);
    if (ShotType == eShotType::Seeking && !Seek()) return End(false);

    distanceTraveled += GetClock().delta * speed;
    object.Move(Velocity * GetClock().delta);
}

bool ProjectileComponent::Seek() {
    if (!target) return false;
    // A target without this component counts as alive.
    if (const auto* stats = target->Get<BaseStatsComponent>(); stats && !stats->IsAlive()) return false;
    SceneObject& object = GetSceneObject();
    const Vec3 aim = EffectObjects::BoundsOf(*target).centre;
    if (glm::distance(aim, object.GetPosition()) >= kMinSeekDistance) {
        Velocity = Normalize(aim - object.GetPosition()) * speed;
        object.LookAt(aim);
    }
    return true;
}

// A character gets the effect itself, while level geometry triggers it at the projectile's
// position. Objects on other layers are ignored and don't stop the flight.
void ProjectileComponent::OnTriggerEnter(Collider& other) {
    SceneObject& touched = other.GetSceneObject();
    // Every projectile starts inside its caster.
    if (!isFlying || source == &touched) return;
    if (OnlyHitTargets && target != &touched) return;

    if (EffectObjects::IsOnLayers(touched, EffectObjects::CharacterLayers())) CastEffectOn(touched);
    else if (!EffectObjects::IsOnLayers(touched, EffectObjects::LevelLayers())) return;
    else if (!DontHitOnCollision) CastEffectAt(GetSceneObject().GetPosition());

    if (!Piercing) Destroy();
}

void ProjectileComponent::End(bool castsEffect) {
    // The cast must precede Destroy, which drops the Context that the hit inherits from.
    if (castsEffect) CastEffectAt(GetSceneObject().GetPosition());
    Destroy();
}

void ProjectileComponent::Destroy() {
    isFlying = false;
    Velocity = Vec3(0);
    // Launch doesn't clear this, so the next flight of the pooled object would otherwise start
    // with the old chain.
    Context = nullptr;
    ObjectManager::DestroyManagedObject(&GetSceneObject());
}

template <class Where>
void ProjectileComponent::CastEffect(const Where& where) {
    if (!source) return QZ::Debug::LogWarning("Trying to cast projectile effects from a null source.");
    if (!model) return;
    // Each hit gets its own context, so a piercing projectile doesn't carry the target of one hit
    // over to the next.
    const ContextHandle chain = EffectContext::Create();
    chain->Initialize(source.Get(), where);
    if (Context) chain->LinkContextValues(*Context);
    model->CreateAndCast(source.Get(), where, *chain);
}

void ProjectileComponent::CastEffectOn(SceneObject& victim) {
    CastEffect(&victim);
}

void ProjectileComponent::CastEffectAt(const Vec3& position) {
    CastEffect(position);
}

}  // namespace game
