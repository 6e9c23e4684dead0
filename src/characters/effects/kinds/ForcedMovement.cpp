/*
 * Drags or pushes a character by taking over its locomotion while an effect runs, and works out
 * how far a push can go before a wall. Both effects share a base that finds the locomotion,
 * registers as its movement override, sets a destination and speed, and undoes this when the
 * effect stops. The pull just runs until it is stopped, while the shove also watches its target's
 * steps and speed to end early.
 */
#include "characters/effects/kinds/ForcedMovement.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/RVOController.h"
#include "engine/base/Describe.h"
#include "engine/navigation/GroundPlane.h"

namespace game {

DESCRIBE_MEMBERS(EffectPullModel, pullSpeed)
DESCRIBE_MEMBERS(EffectShoveModel, shoveSpeed)

/// Takes over its target's locomotion, and hands it back at the end. A character follows only the newest such effect.
template <class ModelType>
class ForcedMovement : public EffectOf<ModelType>, public IMovementOverride {
public:
    // Lets a call through IMovementOverride end the effect like any other removal, which runs
    // Stop() and so hands the locomotion back.
    void Remove() override { Effect::Remove(); }

protected:
    /// False if the target can't walk, or another peer moves it.
    bool FindLocomotion() {
        const SceneObject* target = this->Target();
        locomotion = target ? target->Get<LocomotionComponentAPP>() : nullptr;
        agent = target ? target->Get<RVOController>() : nullptr;
        // The agent is optional and doesn't affect the result.
        return locomotion && locomotion->IsCurrentlyLocallyControlled();
    }

    /// Call this before saving values of the locomotion, since the replaced effect restores those that it had changed.
    void TakeControl() {
        locomotion->AddMovementOverride(this);
        hasControl = true;
    }

    Vec3 OnGround(const Vec3& point) const { return agent ? agent->PlaceGameObjectOnTheGround(point) : point; }

    void SetLocomotionParams(const Vec3& destination, float speed) {
        // An enemy's attack target is dropped for good: the reset doesn't bring it back.
        if (auto* enemy = locomotion->GetSceneObject().template Get<EnemyController>()) enemy->SetAttackTarget(nullptr);
        // The old movement must stop before the new destination is set, and the old speed must be
        // read before it is overwritten.
        locomotion->HardStop();
        locomotion->GoStraightLineToDestination(destination);
        previousSpeed = locomotion->MaxSpeed();
        locomotion->SetMaxSpeed(speed);
        locomotion->TurnOnAvoidance(false);
        LetModelSetSpeed(false);
    }

    /// False if there was nothing to hand back.
    bool ResetLocomotionParams() {
        // Clearing the flag first makes a second call do nothing, as does a stop after a failed
        // start. The locomotion is null if its object has gone meanwhile.
        if (!std::exchange(hasControl, false) || !locomotion) return false;
        locomotion->RemoveMovementOverride(this);
        locomotion->HardStop();
        // SetLocomotionParams() must have followed TakeControl(), or this would still be 0 and
        // leave the character without speed.
        locomotion->SetMaxSpeed(previousSpeed);
        locomotion->TurnOnAvoidance(true);
        LetModelSetSpeed(true);
        return true;
    }

    Ref<LocomotionComponentAPP> locomotion;
    Ref<RVOController> agent;

private:
    void LetModelSetSpeed(bool allowed) {
        if (auto* hub = locomotion->GetSceneObject().template Get<CharacterComponent>())
            hub->UpdateSpeedEachFrame = allowed;
    }

    bool hasControl = false;
    float previousSpeed = 0;
};

// The destination is fixed at the start, and arriving there doesn't end the effect. At speed 2, a
// target 5 units away is 3 units away after one second.
class EffectPull : public ForcedMovement<EffectPullModel> {
    void Start() override {
        if (!FindLocomotion()) return Remove();
        TakeControl();
        SetLocomotionParams(OnGround(Context().OriginPosition()), Parameters().pullSpeed);
    }

    void Stop() override { ResetLocomotionParams(); }
};

class EffectShove : public ForcedMovement<EffectShoveModel> {
    static constexpr float kMaxDistance = 20;
    /// Points that are nearer than this, squared, count as the same.
    static constexpr float kSamePointSq = 0.0001f;
    // The share of the duration after which the shove slows down.
    static constexpr float kSlowDownFrom = 0.75f;
    static constexpr float kStopSpeed = 0.1f;

    bool IsFinished() const override { return isFinished || Effect::IsFinished(); }

    void Start() override {
        // A target that can't be moved finishes the effect through this flag, and Stop() then
        // finds nothing to undo.
        isFinished = !FindLocomotion();
        if (isFinished) return;
        TakeControl();
        // Read after TakeControl(), because a shove that was replaced there has already switched
        // the component back to its own earlier state.
        wasLocomotionDisabled = !locomotion->Enabled();
        locomotion->SetEnabled(true);

        // The callback measures its first step from here, so this is set before it is registered.
        lastPosition = Target()->GetPosition();
        shovePoint = OnGround(FindShovePoint(lastPosition));
        if (agent) agent->AddPositionChangedCallback({this, &EffectShove::OnPositionChanged});
        SetLocomotionParams(shovePoint, Parameters().shoveSpeed);
        locomotion->SetShouldIgnoreRotation(true);
    }

    Vec3 FindShovePoint(Vec3 from) const {
        const Vec3 push = GroundPlane::Flatten(from - Context().OriginPosition());
        // A target that stands on the origin has no direction to be normalized, so it goes to the
        // right. Otherwise, with the origin at 0 and the target at (0, 0, 3), the ray aims at (0,
        // 0, 23) and is cut where the graph ends.
        const Vec3 direction = glm::dot(push, push) < kSamePointSq ? worldRight : Normalize(push);
        return AStarPathfindingUtils::CalculateExitPointOfRecastGraph(from, from + direction * kMaxDistance);
    }

    void UpdateEffect() override {
        if (isFinished || !locomotion) return;
        // With a duration of 2 and a speed of 7, the ratio after 1.75 seconds is 0.875, which
        // gives a slowdown of 0.5 and a speed of 3.5.
        const float slowDown = InverseLerp(kSlowDownFrom, 1, RunningTime() / Duration);
        locomotion->SetMaxSpeed(Lerp(Parameters().shoveSpeed, 0, slowDown));
        isFinished = locomotion->MaxSpeed() <= kStopSpeed;
    }

    void OnPositionChanged() {
        if (isFinished || !Target()) return;
        const Vec3 position = Target()->GetPosition();
        const Vec3 previous = std::exchange(lastPosition, position);
        // Tests the whole step and not just its end, since a fast step can jump over the point.
        const Vec3 nearest = GroundPlane::ClosestOnSegment(shovePoint, previous, position);
        if (GroundPlane::DistanceSq(nearest, shovePoint) > kSamePointSq) return;
        // Set before the target is moved, so that a callback caused by that move returns at once.
        isFinished = true;
        // For a point at 9 and a step from 8.9 to 9.1, the rest of the way is -0.1 against a step
        // of 0.2. The product is negative, so the target is put back on the point.
        const bool hasOvershot = glm::dot(GroundPlane::Flatten(shovePoint - position), position - previous) <= 0;
        if (hasOvershot) Target()->SetPosition(shovePoint);
    }

    void Stop() override {
        if (!ResetLocomotionParams()) return;
        if (agent) agent->RemovePositionChangedCallback({this, &EffectShove::OnPositionChanged});
        locomotion->SetShouldIgnoreRotation(false);
        if (wasLocomotionDisabled) locomotion->SetEnabled(false);
    }

    Vec3 shovePoint{0};
    Vec3 lastPosition{0};
    bool isFinished = false;
    bool wasLocomotionDisabled = false;
};

bool CalculateNavMeshExitPoint(Vec3 start, Vec3& end, const Simulator* sim) {
    constexpr float kClearance = 0.1f;
    const Vec3 exit = AStarPathfindingUtils::CalculateExitPoint(start, end, sim);
    const float distanceSq = GroundPlane::DistanceSq(start, exit);
    // The way is clear, so the end stays as it is.
    if (distanceSq >= GroundPlane::DistanceSq(start, end)) return true;
    const float distance = std::sqrt(distanceSq);
    // Also keeps the division below away from a distance of 0.
    if (distance <= kClearance) {
        end = start;
        return false;
    }
    // For a push from 0 to 5 with a wall at 3, the end becomes 3 * 2.9 / 3 = 2.9.
    end = start + (exit - start) * (distance - kClearance) / distance;
    return true;
}

EffectModelAttribute EffectPullModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectPull, CharacterComponent>(
        "Pull", "Pulls the character toward the source of this effect.", "1E90FF");
}

EffectModelAttribute EffectShoveModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectShove, CharacterComponent>(
        "Shove Effect", "Shoves a character away from the aggressor agent.", "FF9F05");
}

}  // namespace game
