#pragma once

#include "characters/abilities/AbilityRequirement.h"
#include "characters/effects/EffectTargetType.h"
#include "characters/stats/ProcManager.h"

namespace game {

// The caster

ENUM(eResourceRequirementType, None = 0, GreaterThanOrEqual, LessThanOrEqual)

/// Without a direction it always refuses.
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

/// Stored abilities name it, but no condition is tested.
class TargetConditionRequirement : public AbilityRequirement {
    DESCRIBE(TargetConditionRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability&, SceneObject*, const Position&, eCastResult&) const override { return true; }
    AbilityRequirementAttribute GetAttribute() const override;
};

/// Counts from body to body for a target, and from the caster's position for a location.
class RangeRequirement : public AbilityRequirement {
    DESCRIBE(RangeRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                 eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

// The way to the target, or else to the location

/// The caster can walk there, by whatever way.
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

/// Nothing stands in the way of a body that flies straight to the location.
class JumpingPathRequirement : public AbilityRequirement {
    DESCRIBE(JumpingPathRequirement, AbilityRequirement)
public:
    /// How high above the ground it flies.
    float clearance = 1;
    float height = 2;
    float width = 2;

    bool IsValid(const Ability& ability, SceneObject*, const Position& targetLocation,
                 eCastResult& failureCode) const override;
    AbilityRequirementAttribute GetAttribute() const override;
};

/// Stored abilities name it, but the line of sight isn't tested.
class LineOfSightRequirement : public AbilityRequirement {
    DESCRIBE(LineOfSightRequirement, AbilityRequirement)
public:
    bool IsValid(const Ability&, SceneObject*, const Position&, eCastResult&) const override { return true; }
    AbilityRequirementAttribute GetAttribute() const override;
};

}  // namespace game
