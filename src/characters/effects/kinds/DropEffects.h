#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Casts another effect on the place where the caster stands, wherever this one was aimed.
class EffectDropModel : public EffectModel {
    DESCRIBE(EffectDropModel, EffectModel)
public:
    Ref<EffectModel> effect;

    EffectModelAttribute GetAttribute() const override;
};

/// Makes a player who casts it drop the attack target, and the local player drop an enemy who casts it.
class EffectPlayerDropTargetModel : public EffectModel {
    DESCRIBE(EffectPlayerDropTargetModel, EffectModel)
public:
    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override {
        return {"targetType", "inheritDuration", "duration", "endEvents"};
    }
    void SetRequiredParameterValues() override { duration = 0; }
};

}  // namespace game
