#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Casts another effect at the caster's position, regardless of this effect's target.
class EffectDropModel : public EffectModel {
    DESCRIBE(EffectDropModel, EffectModel)
public:
    Ref<EffectModel> effect;

    EffectModelAttribute GetAttribute() const override;
};

/// If a player casts it, clears that player's attack target. If an enemy casts it, the local player stops attacking
/// that enemy.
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
