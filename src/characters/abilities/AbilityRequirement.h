#pragma once

#include "characters/abilities/Ability.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// What authoring tools show of a kind of requirement.
struct AbilityRequirementAttribute {
    struct Parameter {
        std::string_view field;
        std::string_view Name;
    };

    std::string_view Name;
    std::string_view Description;
    std::vector<Parameter> parameters;
};

/// A condition for using an ability, as data. This base alone always refuses; Requirements.h has the kinds.
class AbilityRequirement : public DataAsset {
    DESCRIBE(AbilityRequirement, DataAsset)
public:
    using Position = std::optional<Vec3>;

    /// A refusal writes its reason, unless the code that the caller has set says it already.
    virtual bool IsValid(const Ability& ability, SceneObject* target, const Position& targetLocation,
                         eCastResult& failureCode) const;
    virtual AbilityRequirementAttribute GetAttribute() const { return {}; }
};

}  // namespace game
