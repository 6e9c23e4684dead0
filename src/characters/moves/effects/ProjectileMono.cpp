/*
 * Flies effects from a shooter's body part to end points that are fixed at launch, driven by
 * elapsed time alone. Spawn only stores its arguments and Init reads them, so Init must come
 * second. From then on the projectile's own object marks the start point, and OnFrame places each
 * effect between it and its end point. Past the fly time emission stops and the hit callback runs;
 * past the fade-out time OnFinish destroys the effects and the object.
 */
#include "characters/moves/effects/ProjectileMono.h"

#include "characters/moves/IFighter.h"
#include "characters/moves/effects/MoveUtils.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "render/particles/PSExtensionMethods.h"

namespace game {

using namespace MoveEditor;

DESCRIBE_MEMBERS(ProjectileMono, motionCurve, effectPrefab, isTarget, isOnly, isLookAtTarget)

static constexpr float kLiftPerCurveUnit = 10;

void ProjectileMono::Spawn(SceneObject& characterTran, const Vec3& attachOffset, BodyPart bodyPart,
                           const std::string& spawnCustomPath, BodyPart targetBodyPart,
                           const std::string& targetCustomPath, float velocity, float flyTime, float fadeOutTime) {
    Spawn(characterTran, {._flyTime = flyTime,
                          ._fadeOutTime = fadeOutTime,
                          ._spawnAttachment = bodyPart,
                          ._spawnAttachmentPath = spawnCustomPath,
                          ._spawnOffset = attachOffset,
                          ._initialVelocity = velocity,
                          ._reattachment = targetBodyPart,
                          ._reattachmentPath = targetCustomPath});
}

void ProjectileMono::Spawn(SceneObject& characterTran, const ProjectileEventProperties& properties) {
    shooter = &characterTran;
    launch = properties;
}

void ProjectileMono::Init() {
    const SceneObject& muzzle =
        MoveUtils::GetBodyPartOrRoot(*shooter, launch._spawnAttachment, launch._spawnAttachmentPath);
    const Vec3 start = muzzle.ToWorld(launch._spawnOffset);
    // Without a parent the start point no longer follows the shooter. OnFrame relies on this,
    // because it interpolates from this position in every frame.
    GetSceneObject().SetParent(nullptr);
    GetSceneObject().SetPosition(start);
    Reset();
    DestroyEffects();
    // Reset has already started the flight, so without a prefab the hit and finish callbacks still
    // come at their usual times.
    if (!effectPrefab) return;
    for (const Vec3& endPoint : FindEndPoints()) {
        SceneObject& effect = Clone(*effectPrefab);
        effect.SetPosition(start);
        auto* particles = effect.GetBelow<ParticleSystem>();
        if (particles) MoveUtils::StartParticle(*particles);
        flights.push_back({&effect, particles, endPoint});
    }
}

std::vector<Vec3> ProjectileMono::FindEndPoints() const {
    std::vector<Vec3> points;
    if (const auto* fighter = isTarget ? shooter->Get<IFighter>() : nullptr) {
        for (SceneObject* target : fighter->GetZVTargetObjects()) {
            if (!target) continue;
            points.push_back(
                MoveUtils::GetBodyPartOrRoot(*target, launch._reattachment, launch._reattachmentPath).GetPosition());
            if (isOnly) break;
        }
    }
    if (!points.empty()) return points;
    return {GetSceneObject().GetPosition() + shooter->GetForward() * (launch._initialVelocity * launch._flyTime)};
}

void ProjectileMono::Reset() {
    _time = 0;
    _isFadeOut = false;
    isFlying = true;
}

void ProjectileMono::OnFrame() {
    if (!isFlying) return;
    _time += GetClock().delta;
    if (_time > launch._flyTime && !_isFadeOut) {
        _isFadeOut = true;
        for (const Flight& flight : flights) {
            if (flight.particles) PSExtensionMethods::EnableEmission(*flight.particles, false);
        }
        // Emptying the member before the call keeps the callback from running twice.
        std::exchange(hitCallBack, {})();
    }
    // A fly time of 0 gives 1 here, so nothing is divided by zero.
    const float t = _time < launch._flyTime ? _time / launch._flyTime : 1;
    // Lift counts from the curve's value at 0: a curve that starts at 0.3 and falls to 0.1 raises
    // the effects by (0.3 - 0.1) * 10 = 2 units.
    const float lift = (motionCurve.Evaluate(0) - motionCurve.Evaluate(t)) * kLiftPerCurveUnit;
    for (const Flight& flight : flights) {
        if (!flight.effect) continue;
        flight.effect->SetPosition(Lerp(GetSceneObject().GetPosition(), flight.endPoint, t) + worldUp * lift);
        if (isLookAtTarget && t < 1) flight.effect->LookAt(flight.endPoint);
    }
    if (_time > launch._flyTime + launch._fadeOutTime) OnFinish();
}

void ProjectileMono::OnFinish() {
    // Stop itself doesn't call back, so a projectile that is stopped early skips the finish
    // callback.
    Stop();
    std::exchange(finishCallBack, {})();
}

void ProjectileMono::Stop() {
    isFlying = false;
    DestroyEffects();
    Destroy(&GetSceneObject());
}

void ProjectileMono::DestroyEffects() {
    // Taking the list out first lets OnDestroyed call this again and find nothing to do.
    for (const Flight& flight : std::exchange(flights, {})) {
        if (flight.effect) Destroy(flight.effect.Get());
    }
}

}  // namespace game
