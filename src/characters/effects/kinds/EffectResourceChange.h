#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Deals damage, heals, or changes another resource: once or, with a duration, at intervals.
class EffectResourceChangeModel : public EffectModel {
    DESCRIBE(EffectResourceChangeModel, EffectModel)
public:
    eResourceType resourceType = eResourceType::Health;
    /// Read at every change. A negative amount of health is damage.
    LinkedEffectValueModel amount;
    eDamageType elementalType = eDamageType::Neutral;
    /// Seconds before the first change and between two; 0 is every frame.
    float interval = 0;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
