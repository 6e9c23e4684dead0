#pragma once

#include "characters/effects/kinds/EffectCondition.h"
#include "characters/effects/kinds/EffectResourceChange.h"

namespace game {

/// Burns, bleeds or poisons a character, at the rate that GlobalBuffData gives the type. Further casts of the same
/// owner add their stacks to the running effect and restart its time.
class EffectDoTModel : public FormulaTimedModel {
    DESCRIBE(EffectDoTModel, FormulaTimedModel)
public:
    eDoTType dotType = eDoTType::Burn;
    LinkedEffectValueModel stacksFormula;

    EffectModelAttribute GetAttribute() const override;
    /// The model that deals the damage; null if the buff data lacks the type.
    const EffectModel* GetTickModel() const;

private:
    mutable EffectResourceChangeModel tickModel;
};

class EffectDoT : public FormulaTimedEffect<EffectDoTModel> {
public:
    using eType = eDoTType;

    eType Type() const { return Parameters().dotType; }
    int Stacks() const { return stacks; }
    bool IsDoTActive() const { return isDoTActive; }
    EditorInfo GetEditorInfo() const override;

private:
    void Start() override;
    void Stop() override;
    void Reset() override;
    void SetStacks(int count);
    void Absorb(const EffectDoT& newer);

    int stacks = 0;
    bool isDoTActive = false;
    EffectHandle underlyingResourceEffect;
};

}  // namespace game
