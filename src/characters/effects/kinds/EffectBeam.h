#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/effects/EffectObjects.h"

namespace game {

/// If the bone isn't found, the feet are used.
ENUM(eBeamLocation, Feet = 0, Center, Bone)
ENUM(eBeamAttachment, NotAttached = 0, Attached)

/// Shows a beam from the source to the target while it lasts.
class EffectBeamModel : public EffectModel {
    DESCRIBE(EffectBeamModel, EffectModel)
public:
    using eLocation = eBeamLocation;
    using eAttachment = eBeamAttachment;

    ResourcesReference _beamPrefabRef;
    /// Optional: an effect at the start of the beam.
    ResourcesReference _startPrefabRef;
    /// The name of the beam's child whose particles are stretched to the beam's length.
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

    /// The beam ends if it becomes shorter than this.
    float minLength = 0;
    /// Cast on the beam's object.
    Ref<EffectModel> effectModifier;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"isPassive"}; }
    void Preload() override;
};

}  // namespace game
