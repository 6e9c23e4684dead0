#pragma once

#include "characters/abilities/Ability.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// The labels that authoring tools show for a requirement class and its fields.
struct AbilityRequirementAttribute {
    struct Parameter {
        std::string_view field;
        std::string_view Name;
    };

    std::string_view Name;
    std::string_view Description;
    std::vector<Parameter> parameters;
};

/// A data asset with one condition for using an ability. The subclasses are in Requirements.h; this base always
/// refuses.
class AbilityRequirement : public DataAsset {
    DESCRIBE(AbilityRequirement, DataAsset)
public:
    using Position = std::optional<Vec3>;

    /// Returns false and sets failureCode if the condition fails. Some requirements leave failureCode as the caller has
    /// set it.
    virtual bool IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                         eCastResult& failureCode) const;
    virtual AbilityRequirementAttribute GetAttribute() const { return {}; }
};

}  // namespace game
