#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Casts all its effects at once. Those that last end with the group, unless the group is instant.
class EffectGroupModel : public EffectModel {
    DESCRIBE(EffectGroupModel, EffectModel)
public:
    std::vector<Ref<EffectModel>> effects;

    EffectModelAttribute GetAttribute() const override;
};

/// Casts each effect when the previous one has ended, at most one per frame. The sequence ends if an effect rejects the
/// target.
class EffectSequenceModel : public EffectModel {
    DESCRIBE(EffectSequenceModel, EffectModel)
public:
    std::vector<Ref<EffectModel>> effects;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"inheritDuration", "duration"}; }
    void SetRequiredParameterValues() override { duration = -1; }
};

/// A pause in a sequence.
class EffectWaitModel : public EffectModel {
    DESCRIBE(EffectWaitModel, EffectModel)
public:
    /// Waits for a random time up to the duration.
    bool isRandomDuration = false;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"targetType"}; }
};

}  // namespace game
