#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/stats/ProcManager.h"

namespace game {

/// Whom a proc casts on: the caster of the proc, or one of the two that its event names.
ENUM(eProcTargetType, Self = 0, ProcSource, ProcTarget)

/// Casts an effect whenever something happens to the character that carries it. The effect's formulas can read the
/// event's amount as "ProcAmount".
class EffectProcModel : public EffectModel {
    DESCRIBE(EffectProcModel, EffectModel)
public:
    using eTargetType = eProcTargetType;
    static constexpr int kUnlimited = -1;

    eProcType procEvent = eProcType::AttackHit;
    /// It ends after so many casts.
    int charges = 0;
    eTargetType effectTarget = eTargetType::Self;
    Ref<EffectModel> effect;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
