#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/effects/EffectObjects.h"

namespace game {

/// A bone that isn't found counts as the feet.
ENUM(eBeamLocation, Feet = 0, Center, Bone)
ENUM(eBeamAttachment, NotAttached = 0, Attached)

/// Shows a beam from the source to the target while it lasts.
class EffectBeamModel : public EffectModel {
    DESCRIBE(EffectBeamModel, EffectModel)
public:
    using eLocation = eBeamLocation;
    using eAttachment = eBeamAttachment;

    ResourcesReference beamPrefabRef;
    /// What is shown where the beam starts, if anything.
    ResourcesReference startPrefabRef;
    /// The child of the beam whose particles are stretched to its length.
    std::string particleName;

    eLocation startLocation = eLocation::Feet;
    std::string startBoneName;
    eAttachment startAttachment = eAttachment::NotAttached;
    eOffsetType startOffsetType = eOffsetType::Absolute;
    Vec3 startOffset{0};

    eLocation endLocation = eLocation::Feet;
    std::string endBoneName;
    eAttachment endAttachment = eAttachment::NotAttached;
    eOffsetType endOffsetType = eOffsetType::Absolute;
    Vec3 endOffset{0};

    /// The beam ends when it gets shorter.
    float minLength = 0;
    /// Cast on the beam's object.
    Ref<EffectModel> effectModifier;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"isPassive"}; }
    void Preload() override;
};

}  // namespace game
