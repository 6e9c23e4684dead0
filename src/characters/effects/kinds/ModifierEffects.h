#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Base of the kinds that change a part of a spawned object while they last. The object needs a VFXComponent.
class PartModifierModel : public EffectModel {
    DESCRIBE(PartModifierModel, EffectModel)
public:
    /// The name of the part.
    std::string targetTransform;
    /// The formulas are read again in every frame.
    bool updateEveryFrame = false;

    ParameterNames GetIgnoredParameters() const override { return {"targetType", "owner"}; }
    void SetRequiredParameterValues() override { owner = eOwner::Target; }
};

/// Sizes and fills a marker on the ground. What is left out stays as it is.
class EffectProjectorModifierModel : public PartModifierModel {
    DESCRIBE(EffectProjectorModifierModel, PartModifierModel)
public:
    LinkedEffectValueModel orthographicSize;
    /// The opacity of the material's colour "_RedA".
    LinkedEffectValueModel fill;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"targetType"}; }
};

/// Scales the part or, if none is named, the whole object. A value of 0 or less changes nothing.
class EffectScaleModifierModel : public PartModifierModel {
    DESCRIBE(EffectScaleModifierModel, PartModifierModel)
public:
    LinkedEffectValueModel scale;

    EffectModelAttribute GetAttribute() const override;
};

/// Sizes and stretches particles. A value of 0 or less changes nothing.
class EffectShurikenModifierModel : public PartModifierModel {
    DESCRIBE(EffectShurikenModifierModel, PartModifierModel)
public:
    LinkedEffectValueModel startSize;
    LinkedEffectValueModel length;

    EffectModelAttribute GetAttribute() const override;
};

/// Keeps a spawned object on the point at which the player aims the ability.
class EffectTrackTargetPosModifierModel : public EffectModel {
    DESCRIBE(EffectTrackTargetPosModifierModel, EffectModel)
public:
    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"targetType"}; }
    void SetRequiredParameterValues() override { owner = eOwner::Target; }
};

}  // namespace game
