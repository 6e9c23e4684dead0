/*
 * Decides whether an ability may be cast, by checking the caster's resources and recent procs, the
 * target, the range and the path. Each IsValid returns the verdict, and failures that have a
 * reason report it through Require. The path checks for walking share PlaceOf, which lets a target
 * take precedence over a location. GetAttribute describes a requirement with a name, a text and
 * labels for its fields.
 */
#include "characters/abilities/Requirements.h"

#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Cast.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

// The members listed here appear again as strings in GetAttribute, so a renamed field has to
// change in both places.
DESCRIBE_MEMBERS(AbilityRequirement)
DESCRIBE_MEMBERS(ResourceRequirement, type, direction, amount)
DESCRIBE_MEMBERS(TimeSinceProcRequirement, eventType, timeWindow)
DESCRIBE_MEMBERS(CharacterTargetRequirement)
DESCRIBE_MEMBERS(TargetTeamRequirement, targetType)
DESCRIBE_MEMBERS(TargetConditionRequirement)
DESCRIBE_MEMBERS(RangeRequirement)
DESCRIBE_MEMBERS(AnyPathToTargetRequirement)
DESCRIBE_MEMBERS(PathToTargetRequirement)
DESCRIBE_MEMBERS(JumpingPathRequirement, clearance, height, width)
DESCRIBE_MEMBERS(LineOfSightRequirement)

using Position = AbilityRequirement::Position;

/// Returns the condition. If it is false, sets failureCode to the reason.
static bool Require(bool condition, eCastResult& failureCode, eCastResult reason) {
    // On success failureCode keeps its old value, so read it only after a check has returned
    // false.
    if (!condition) failureCode = reason;
    return condition;
}

/// The target's position; without a target, the location.
static Position PlaceOf(const SceneObject* target, const Position& targetLocation) {
    return target ? target->GetPosition() : targetLocation;
}

// A requirement that doesn't override this refuses every cast.
bool AbilityRequirement::IsValid(const Ability&, SceneObject*, const Position&, eCastResult& failureCode) const {
    return Require(false, failureCode, eCastResult::TargetInvalid);
}

// The caster

bool ResourceRequirement::IsValid(const Ability& ability, SceneObject*, const Position&,
                                  eCastResult& failureCode) const {
    StatsComponent* stats = ability.OwnerStats();
    // Stays false for a caster without stats and for the direction None, so both fail with
    // ResourcesWrong.
    bool isEnough = false;
    if (stats && direction == eResourceRequirementType::GreaterThanOrEqual)
        isEnough = stats->HasGreaterThanOrEqual(type, amount);
    if (stats && direction == eResourceRequirementType::LessThanOrEqual)
        isEnough = stats->HasLessThanOrEqual(type, amount);
    return Require(isEnough, failureCode, eCastResult::ResourcesWrong);
}

AbilityRequirementAttribute ResourceRequirement::GetAttribute() const {
    // Each pair joins the name of a field to the label that describes it.
    return {"Resource",
            "Checks if the caster has the resources to cast",
            {{"type", "Resource Type"}, {"direction", "Direction"}, {"amount", "Amount"}}};
}

bool TimeSinceProcRequirement::IsValid(const Ability& ability, SceneObject*, const Position&, eCastResult&) const {
    StatsComponent* stats = ability.OwnerStats();
    // The limit itself is excluded: with a window of 1, a proc 0.9 seconds ago passes and one
    // exactly 1 second ago fails. A caster without stats fails too. No reason is written to
    // failureCode.
    return stats && stats->GetProcManager().GetTimeSinceLastProc(eventType) < timeWindow;
}

AbilityRequirementAttribute TimeSinceProcRequirement::GetAttribute() const {
    return {"Time Since Proc",
            "Check if the caster recently received a proc.",
            {{"eventType", "Event"}, {"timeWindow", "Time Window"}}};
}

// The target

bool CharacterTargetRequirement::IsValid(const Ability&, SceneObject* target, const Position&,
                                         eCastResult& failureCode) const {
    // A location alone isn't enough here, unlike in the range and path checks.
    return Require(target != nullptr, failureCode, eCastResult::TargetInvalid);
}

AbilityRequirementAttribute CharacterTargetRequirement::GetAttribute() const {
    return {"Character Target", "Require a character to be targeted", {}};
}

bool TargetTeamRequirement::IsValid(const Ability& ability, SceneObject* target, const Position&,
                                    eCastResult& failureCode) const {
    // A missing target passes, and the test for null also keeps it out of IsValidTarget. An
    // ability that needs a target on the right team must combine this with
    // CharacterTargetRequirement.
    const bool isOnTeam = !target || targetType.IsValidTarget(ability.Owner(), target);
    return Require(isOnTeam, failureCode, eCastResult::TargetInvalid);
}

AbilityRequirementAttribute TargetTeamRequirement::GetAttribute() const {
    return {"Target Team", "Checks the target's team (ally/enemy)", {{"targetType", "Team"}}};
}

AbilityRequirementAttribute TargetConditionRequirement::GetAttribute() const {
    return {"Target Has Condition", "Checks for a condition on the target", {}};
}

bool RangeRequirement::IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                               eCastResult& failureCode) const {
    // Has to come first, because the next line dereferences the location when there is no target.
    if (!target && !targetLocation) return Require(false, failureCode, eCastResult::TargetInvalid);
    const bool isInRange = target ? ability.IsInRange(*target) : ability.IsInRange(*targetLocation);
    return Require(isInRange, failureCode, eCastResult::TargetOutOfRange);
}

AbilityRequirementAttribute RangeRequirement::GetAttribute() const {
    return {"Range", "Checks target position against the ability's range", {}};
}

// The path

bool AnyPathToTargetRequirement::IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                                         eCastResult& failureCode) const {
    const Position destination = PlaceOf(target, targetLocation);
    if (!destination) return Require(false, failureCode, eCastResult::TargetInvalid);
    // A caster without a locomotion component fails here, before the pointer is used.
    return ability.OwnerLocomotion() && ability.OwnerLocomotion()->CanPathTo(*destination);
}

AbilityRequirementAttribute AnyPathToTargetRequirement::GetAttribute() const {
    return {"Any Path", "Require any nav path to the targeted location, while passing through permeable obstacles", {}};
}

bool PathToTargetRequirement::IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                                      eCastResult& failureCode) const {
    const Position destination = PlaceOf(target, targetLocation);
    if (!destination) return Require(false, failureCode, eCastResult::TargetInvalid);
    const auto* locomotion = ability.OwnerLocomotion();
    // CalculateExitPoint moves the start to the nearest point on the mesh.
    Vec3 start = ability.Owner()->GetPosition();
    // The exit is where the straight line towards the destination leaves the mesh. A caster
    // without locomotion is still checked, with a null simulator.
    const Vec3 exit = AStarPathfindingUtils::CalculateExitPoint(start, *destination,
                                                                locomotion ? locomotion->Simulator() : nullptr, true);
    // Compares squared distances on the ground plane, which needs no square root and ignores
    // height. Both are measured from the moved start. For a destination 5 away, an exit at 3 gives
    // 25 <= 9 and fails, while an exit at 5 gives 25 <= 25 and passes.
    const bool isStraight = GameUtils::GetDistSqXZ(start, *destination) <= GameUtils::GetDistSqXZ(start, exit);
    return Require(isStraight, failureCode, eCastResult::NoPathToTarget);
}

AbilityRequirementAttribute PathToTargetRequirement::GetAttribute() const {
    return {"Straight Path", "Require a straight line path to the targeted location", {}};
}

bool JumpingPathRequirement::IsValid(const Ability& ability, SceneObject*, const Position& targetLocation,
                                     eCastResult& failureCode) const {
    // Only the location counts; a target passed without one is refused.
    if (!targetLocation) return Require(false, failureCode, eCastResult::TargetInvalid);
    const float radius = width / 2;
    const Vec3 start = ability.Owner()->GetPosition();
    Cast jump = Cast::Between(start, *targetLocation, GetLayerMask({"Ground", "Obstacle", "Default"}));
    // A jump to the caster's own position has no direction to cast in, and nothing can be in its
    // way.
    if (jump.distance == 0) return true;
    // Only the origin moves, so the body flies parallel to the line from the start to the
    // location. With the default clearance of 1 and width of 2, the origin lies 1 + 2 / 2 = 2
    // above the start, and the radius of 1 reaches down to the clearance.
    jump.ray.origin = start + worldUp * (clearance + radius);
    jump.radius = radius;
    jump.length = worldUp * height;
    // Ignores what the body touches at the start, so that characters can jump away from a wall.
    const auto isInTheWay = [](const CastHit& hit) { return hit.distance > 0; };
    // Looks at all hits, since the nearest may be a wall touched at the start, which is ignored
    // and would hide an obstacle further along.
    if (std::ranges::none_of(jump.FindAll(), isInTheWay)) return true;
    DebugSystem::Log("Unable to find a jumping path to target location.");
    return Require(false, failureCode, eCastResult::NoPathToTarget);
}

AbilityRequirementAttribute JumpingPathRequirement::GetAttribute() const {
    return {"Jumping Path",
            "Checks target position can be reached by jumping",
            {{"clearance", "Clearance"}, {"height", "Height"}, {"width", "Width"}}};
}

// The list of fields is empty because this requirement has nothing to configure.
AbilityRequirementAttribute LineOfSightRequirement::GetAttribute() const {
    return {"LOS to Target", "Require a line of sight to the targeted location", {}};
}

}  // namespace game
