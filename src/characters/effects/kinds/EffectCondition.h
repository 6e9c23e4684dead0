#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/stats/ConditionTypes.h"
#include "engine/base/maths/Clamp.h"

namespace game {

/// Base of the kinds that run on a character's ConditionComponent for as long as a formula says.
class FormulaTimedModel : public EffectModel {
    DESCRIBE(FormulaTimedModel, EffectModel)
public:
    /// Evaluated once, when the effect is cast.
    LinkedEffectValueModel durationFormula;

    ParameterNames GetIgnoredParameters() const override { return {"duration"}; }
    void SetRequiredParameterValues() override { duration = -1; }
};

template <std::derived_from<FormulaTimedModel> ModelType>
class FormulaTimedEffect : public EffectOf<ModelType> {
public:
    void Initialize(SceneObject* owner, const EffectModel& model, EffectContext& context) override {
        Effect::Initialize(owner, model, context);
        this->Duration = this->Evaluate(this->Parameters().durationFormula);
    }

protected:
    /// The formula's result as a whole number of stacks, up to the maximum. 0 if the formula has no valid result.
    int EvaluateStacks(const LinkedEffectValueModel& formula, int maximum) const {
        // Leaves room for the sum of all buffs of a character.
        constexpr int kLeast = -1'000'000;
        return std::min(std::max(ClampToInt32(double(this->Evaluate(formula))), kLeast), maximum);
    }
};

/// Stuns, roots, silences or protects a character.
class EffectConditionModel : public FormulaTimedModel {
    DESCRIBE(EffectConditionModel, FormulaTimedModel)
public:
    eCondition condition = eCondition::Stun;

    EffectModelAttribute GetAttribute() const override;
};

class EffectCondition : public FormulaTimedEffect<EffectConditionModel> {
public:
    eCondition Condition() const { return Parameters().condition; }
    EditorInfo GetEditorInfo() const override;

private:
    void Start() override { UpdateFlags(); }
    void Stop() override { UpdateFlags(); }
    void UpdateFlags();
};

}  // namespace game
