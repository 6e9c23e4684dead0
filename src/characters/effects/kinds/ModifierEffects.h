#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Base of the effects that modify a part of a spawned object for their duration. The object needs a VFXComponent.
class PartModifierModel : public EffectModel {
    DESCRIBE(PartModifierModel, EffectModel)
public:
    /// The name of the part.
    std::string targetTransform;
    /// Evaluates the formulas every frame.
    bool updateEveryFrame = false;

    ParameterNames GetIgnoredParameters() const override { return {"targetType", "owner"}; }
    void SetRequiredParameterValues() override { owner = eOwner::Target; }
};

/// Sets the size and opacity of a marker on the ground. Formulas that aren't set change nothing.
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

/// Sets the size and length of particles. A value of 0 or less changes nothing.
class EffectShurikenModifierModel : public PartModifierModel {
    DESCRIBE(EffectShurikenModifierModel, PartModifierModel)
public:
    LinkedEffectValueModel startSize;
    LinkedEffectValueModel length;

    EffectModelAttribute GetAttribute() const override;
};

/// Keeps a spawned object at the point that the player aims at.
class EffectTrackTargetPosModifierModel : public EffectModel {
    DESCRIBE(EffectTrackTargetPosModifierModel, EffectModel)
public:
    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"targetType"}; }
    void SetRequiredParameterValues() override { owner = eOwner::Target; }
};

}  // namespace game
