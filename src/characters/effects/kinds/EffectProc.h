#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/stats/ProcManager.h"

namespace game {

/// The target of a proc's effect: the caster of the proc, or one of the two characters in its event.
ENUM(eProcTargetType, Self = 0, ProcSource, ProcTarget)

/// Casts an effect whenever a certain event happens to its character. The effect's formulas can read the event's amount
/// as "ProcAmount".
class EffectProcModel : public EffectModel {
    DESCRIBE(EffectProcModel, EffectModel)
public:
    using eTargetType = eProcTargetType;
    static constexpr int kUnlimited = -1;

    eProcType procEvent = eProcType::AttackHit;
    /// The effect ends after this many casts.
    int charges = 0;
    eTargetType effectTarget = eTargetType::Self;
    Ref<EffectModel> effect;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
