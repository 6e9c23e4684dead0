#pragma once

#include "characters/abilities/AbilityRequirement.h"
#include "characters/effects/EffectTargetType.h"
#include "characters/stats/ProcManager.h"

namespace game {

// The caster

ENUM(eResourceRequirementType, None = 0, GreaterThanOrEqual, LessThanOrEqual)

/// Always fails if no direction is set.
class ResourceRequirement : public AbilityRequirement {
    DESCRIBE(ResourceRequirement, AbilityRequirement)
public:
    eResourceType type = eResourceType::Health;
    eResourceRequirementType direction = eResourceRequirementType::None;
    float amount = 0;

    bool IsValid(const Ability& ability, SceneObject*, const Position&, eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

class TimeSinceProcRequirement : public AbilityRequirement {
    DESCRIBE(TimeSinceProcRequirement, AbilityRequirement)
public:
    eProcType eventType = eProcType::AttackHit;
    /// In seconds.
    float timeWindow = 1;

    bool IsValid(const Ability& ability, SceneObject*, const Position&, eCastResult&) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

// The target

class CharacterTargetRequirement : public AbilityRequirement {
    DESCRIBE(CharacterTargetRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability&, SceneObject* target, const Position&, eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

/// Accepts a location without a target.
class TargetTeamRequirement : public AbilityRequirement {
    DESCRIBE(TargetTeamRequirement, AbilityRequirement)
public:
    EffectTargetType targetType;

    bool IsValid(const Ability& ability, SceneObject* target, const Position&, eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

/// Never fails. It exists because stored abilities refer to it.
class TargetConditionRequirement : public AbilityRequirement {
    DESCRIBE(TargetConditionRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability&, SceneObject*, const Position&, eCastResult&) const override { return true; }
    AbilityRequirementAttribute GetAttribute() const override;
};

/// Measures the distance between the bodies for a target, and from the caster's position for a location.
class RangeRequirement : public AbilityRequirement {
    DESCRIBE(RangeRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                 eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

// The path to the target or, without one, to the location

/// The caster can walk there on some path.
class AnyPathToTargetRequirement : public AbilityRequirement {
    DESCRIBE(AnyPathToTargetRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                 eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

/// The straight line stays on the navigation mesh.
class PathToTargetRequirement : public AbilityRequirement {
    DESCRIBE(PathToTargetRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                 eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

/// There are no obstacles on the straight line to the location, for a body that flies there.
class JumpingPathRequirement : public AbilityRequirement {
    DESCRIBE(JumpingPathRequirement, AbilityRequirement)
public:
    /// The height of the flight above the ground.
    float clearance = 1;
    float height = 2;
    float width = 2;

    bool IsValid(const Ability& ability, SceneObject*, const Position& targetLocation,
                 eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

/// Never fails: the line of sight isn't tested. It exists because stored abilities refer to it.
class LineOfSightRequirement : public AbilityRequirement {
    DESCRIBE(LineOfSightRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability&, SceneObject*, const Position&, eCastResult&) const override { return true; }
    AbilityRequirementAttribute GetAttribute() const override;
};

}  // namespace game
