/*
 * Flies a projectile from a body part to its owner's target, plays its spawn and hit effects, and
 * reports through a callback when it is done. Activate places it and sets its speed, and OnFrame
 * then drives the states: spawned, active, and for a boomerang the return to the owner. The flight
 * either closes in on the target by a share of the distance, or is timed to land on a hit frame of
 * the current move. OnHit leads to the return or straight to Deactivate, which resets the
 * transform and runs the callback.
 */
#include "characters/moves/effects/ProjectileController.h"

#include "characters/moves/Move.h"
#include "characters/moves/MoveController.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/moves/effects/MoveCameraShakeHelper.h"
#include "characters/moves/effects/MoveUtils.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

using namespace MoveEditor;
using ProjectileEvent = ProjectileController::ProjectileEvent;

DESCRIBE_MEMBERS(ProjectileEvent, _particles, _trails, _dynamicLights, _cameraShakes)
DESCRIBE_MEMBERS(ProjectileController, _onSpawnEvents, _onHitEvents, _motionCurve)

static constexpr float kHitDistance = 0.05f;

static Quat RotateTowards(const Quat& from, const Quat& to, float degrees) {
    const float angle = Angle(from, to);
    // With 90 degrees to go and a limit of 30, this goes a third of the way. The test for 0 above
    // prevents a division by zero.
    return angle <= degrees || angle == 0 ? to : Slerp(from, to, degrees / angle);
}

void ProjectileController::Activate(IFighter* owner, const ProjectileEventInfo& projectileEventInfo,
                                    const OnProjectileDeactivated& callback) {
    _owner = owner;
    if (auto* effects = GetSceneObject().Get<FXHelper>()) effects->Init(owner);
    if (!owner) return QZ::Debug::LogWarning("Failed to activate projectile!");
    Activate(owner->GetFighterObject(), projectileEventInfo, callback, false);
}

// Leaves _owner as it is. If there is none, the projectile flies along the world's right axis
// instead of to a target.
void ProjectileController::Activate(SceneObject& character, const ProjectileEventInfo& projectileEventInfo,
                                    const OnProjectileDeactivated& callback, bool flipped) {
    _deactivateCallback = callback;
    _projectileEventInfo = projectileEventInfo;
    const ProjectileEventProperties& launch = _projectileEventInfo._projectileProperties;
    SceneObject& object = GetSceneObject();
    object.SetParent(&MoveUtils::GetBodyPartOrRoot(character, launch._spawnAttachment, launch._spawnAttachmentPath));
    object.SetLocalPosition(launch._spawnOffset);
    MoveUtils::SetEffectAngles(object, launch._spawnAngles, launch._worldSpace, flipped);
    if (flipped) MoveUtils::FlipWorldRotationByXYPlane(object);
    // The parent served only to place the launch. Once detached, the projectile no longer follows
    // the character's movements.
    object.SetParent(nullptr);
    object.SetLocalScale(Vec3(1));
    PlayEffects(_onSpawnEvents);

    // The first OnFrame only switches to active, so the projectile spends one step at its launch
    // pose before it moves.
    _state = ProjectileState::kSpwaned;
    _speed = launch._initialVelocity;
    // CalculateAutoVelocity may find no later hit and return without setting this, so the time of
    // an earlier launch must be cleared first.
    impactTime.reset();
    if (launch._autoVelocity && _owner) CalculateAutoVelocity();
    _startTime = GetClock().RealTime();
    // Comes after the automatic speed, which it depends on: a distance of 6 at speed 3 gives 2
    // seconds. It only stretches the motion curve and doesn't end the flight.
    _duration = _owner && _speed > 0 ? GetDistanceToTarget() / _speed : 1;
}

void ProjectileController::CalculateAutoVelocity() {
    const auto* moves = _owner->GetFighterObject().Get<MoveController>();
    const Move* move = moves ? moves->CurrentMove() : nullptr;
    if (!move || !move->_animationClip) return;
    for (const HitEventInfo& hit : move->_hitEvents) {
        // Takes the first listed hit after the launch frame, which also keeps flightTime above
        // zero. A launch at frame 12 and a hit at 72 with 30 frames per second give 2 seconds, so
        // a distance of 6 needs speed 3.
        if (hit._frame <= _projectileEventInfo._frame) continue;
        const float flightTime = (hit._frame - _projectileEventInfo._frame) / move->_animationClip->frameRate;
        _speed = GetDistanceToTarget() / flightTime;
        impactTime = GetClock().time + flightTime;
        return;
    }
}

Vec3 ProjectileController::GetCenter() const {
    const auto* renderer = GetSceneObject().Get<Renderer>();
    return renderer ? renderer->GetBounds().centre : GetSceneObject().GetPosition();
}

void ProjectileController::OnFrame() {
    switch (_state) {
        case ProjectileState::kInactive: break;
        case ProjectileState::kSpwaned: _state = ProjectileState::kActive; break;
        case ProjectileState::kActive: return IsAutoVelocity() ? AutoVelocityUpdate() : DefaultUpdate();
        case ProjectileState::kReturn:
            if (UpdateReturn()) Deactivate();
    }
}

void ProjectileController::DefaultUpdate() {
    // With an owner this is a fraction of the remaining way, not a length: speed 3 and a delta of
    // 0.02 cover 6% of it, so the steps shrink near the target. Without one it is a distance.
    const float share = _speed * GetClock().delta;
    if (!_owner) return FlyBy(worldRight * share);
    // A step beyond the target would make the projectile oscillate around it for ever.
    FlyBy((_owner->GetTargetPosition() - GetCenter()) * std::min(share, 1.f));
    if (GetDistanceToTarget() < kHitDistance) OnHit();
}

void ProjectileController::AutoVelocityUpdate() {
    if (!_owner) return Deactivate();
    const Vec3 aim = _owner->GetTargetPosition() + worldUp * _owner->GetTargetRadius();
    FlyBy(Normalize(aim - GetSceneObject().GetPosition()) * (_speed * GetClock().delta));
    // The clock decides the hit, not the distance, so that it coincides with the move's hit frame.
    if (GetClock().time >= *impactTime) OnHit();
}

void ProjectileController::FlyBy(Vec3 step) {
    const auto elapsed = static_cast<float>(GetClock().RealTime() - _startTime);
    // After half a second of a 2-second flight the curve is read at 0.25, and from the end on at
    // 1. The comparison also avoids dividing by a _duration of 0.
    step.y += _motionCurve.Evaluate(elapsed < _duration ? elapsed / _duration : 1);
    GetSceneObject().SetRotation(LookRotation(step));
    GetSceneObject().Move(step);
}

void ProjectileController::OnHit() {
    // Must precede the hit effects, since StopAll would end those too.
    StopEffects();
    PlayEffects(_onHitEvents);
    if (_projectileEventInfo._projectileProperties._isBoomerang) _state = ProjectileState::kReturn;
    else Deactivate();
}

bool ProjectileController::UpdateReturn() {
    // With no owner to return to, the return counts as finished and the projectile is deactivated.
    if (!_owner) return true;
    const ProjectileEventProperties& launch = _projectileEventInfo._projectileProperties;
    const SceneObject& part =
        MoveUtils::GetBodyPartOrRoot(_owner->GetFighterObject(), launch._reattachment, launch._reattachmentPath);
    const Vec3 goal = part.ToWorld(launch._reattachmentOffset);
    Quat goalRotation = FromEuler(launch._reattachmentAngles);
    if (!launch._reattachmentIsWorldSpace) goalRotation = part.GetRotation() * goalRotation;

    SceneObject& object = GetSceneObject();
    const float step = launch._reattachmentVelocity * GetClock().delta;
    // Measured before the move: at 0.15 from the goal, a step of 0.2 arrives. The rotation limit
    // is then 180, the largest angle between two orientations, so the final pose is exact.
    const bool arrives = glm::distance(goal, object.GetPosition()) <= step;
    object.SetPosition(MoveTowards(object.GetPosition(), goal, step));
    object.SetRotation(
        RotateTowards(object.GetRotation(), goalRotation, arrives ? 180 : launch._reattachmentAngularVelocity));
    return arrives;
}

void ProjectileController::Deactivate() {
    _state = ProjectileState::kInactive;
    GetSceneObject().SetPosition(Vec3(0));
    GetSceneObject().SetAngles(Vec3(0));
    GetSceneObject().SetLocalScale(Vec3(1));
    // The callback is taken out before it runs, so if it launches this projectile again, the new
    // callback isn't cleared afterwards.
    std::exchange(_deactivateCallback, {})();
}

void ProjectileController::PlayEffects(const ProjectileEvent& event) {
    auto* effects = GetSceneObject().Get<FXHelper>();
    if (!effects) return;
    FXHelper* ownersEffects = _owner ? _owner->GetFighterObject().Get<FXHelper>() : nullptr;
    for (const auto& particle : event._particles) {
        // An effect at the hit point goes to the owner's FXHelper if there is one. StopEffects
        // reaches only the projectile's own helper, so it doesn't stop that effect.
        FXHelper* player = particle._particleProperties._spawnAtHitPoint && ownersEffects ? ownersEffects : effects;
        player->PlayParticle(particle._particleProperties, 0, false);
    }
    for (const auto& trail : event._trails) effects->PlayTrailRenderer(trail._trailRendererProperties);
    for (const auto& light : event._dynamicLights) effects->PlayDynamicLight(light._dynamicLightProperties);
    for (const auto& shake : event._cameraShakes)
        MoveCameraShakeHelper::Shake(shake, _owner && _owner->IsCurrentAttackCritical());
}

void ProjectileController::StopEffects() {
    if (auto* effects = GetSceneObject().Get<FXHelper>()) effects->StopAll(true);
}

void ProjectileController::LerpTransformLocal(SceneObject& current, const SceneObject& target, float speed,
                                              float angularSpeed) {
    // Both limits apply to a single call, and the two objects are compared in their own parents'
    // spaces.
    current.SetLocalPosition(MoveTowards(current.GetLocalPosition(), target.GetLocalPosition(), speed));
    current.SetLocalRotation(RotateTowards(current.GetLocalRotation(), target.GetLocalRotation(), angularSpeed));
}

void ProjectilePoolItem::Init(SceneObject& copy) {
    GOPoolItem::Init(copy);
    // Looked up once for each copy. Activate uses it unchecked, so the pooled object must have a
    // ProjectileController.
    _controller = copy.Get<ProjectileController>();
}

void ProjectilePoolItem::Activate(IFighter* owner, const ProjectileEventInfo& projectileEventInfo,
                                  const ProjectileController::OnProjectileDeactivated& callback) {
    // First, since the effects of the launch can't play below an inactive object.
    GOPoolItem::Activate();
    _controller->Activate(owner, projectileEventInfo, callback);
}

}  // namespace game
