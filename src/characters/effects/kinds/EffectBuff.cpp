/*
 * Changes one of a character's buff counters while the effect lasts. Initialize turns the kind of
 * buff into a counter and a sign and evaluates the number of stacks once. Start then hands counter
 * and stacks to the receiver's ConditionComponent, and Stop passes the same values to end the
 * buff.
 */
#include "characters/effects/kinds/EffectBuff.h"

#include "characters/data/GlobalBuffData.h"
#include "characters/stats/ConditionComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"

namespace game {

DESCRIBE_MEMBERS(EffectBuffModel, buffType, stacksFormula)

/// The counter that a kind of buff changes, and in which direction.
static std::pair<eManagedBuffType, int> CounterAndSign(eEditorBuffType type) {
    // Opposite kinds share a counter and differ in sign: three stacks of Haste are passed on as 3
    // for Speed, two of Slow as -2.
    switch (type) {
        case eEditorBuffType::Strengthen: return {eManagedBuffType::Damage, 1};
        case eEditorBuffType::Weaken: return {eManagedBuffType::Damage, -1};
        case eEditorBuffType::Haste: return {eManagedBuffType::Speed, 1};
        case eEditorBuffType::Slow: return {eManagedBuffType::Speed, -1};
        case eEditorBuffType::Armor: return {eManagedBuffType::Armor, 1};
        case eEditorBuffType::Sunder: return {eManagedBuffType::Armor, -1};
        case eEditorBuffType::Chilled: return {eManagedBuffType::Chilled, -1};
    }
    // A type without a case above is treated like Strengthen.
    return {eManagedBuffType::Damage, 1};
}

class EffectBuff : public FormulaTimedEffect<EffectBuffModel> {
    void Initialize(SceneObject* owner, const EffectModel& model, EffectContext& context) override {
        // Has to come first, because the lines below read the parameters that it sets up.
        FormulaTimedEffect::Initialize(owner, model, context);
        const auto [type, sign] = CounterAndSign(Parameters().buffType);
        counter = type;
        // The limit applies before the sign. With a maximum of 10, a result of 15 becomes 10, and
        // -10 for Slow.
        stacks = sign * EvaluateStacks(Parameters().stacksFormula, GlobalBuffData::Instance().maxBuffStacks);
    }

    void Start() override {
        conditions = Receiver<ConditionComponent>();
        if (conditions) conditions->StartBuff(counter, stacks);
    }

    void Stop() override {
        // Uses the values kept since the start instead of evaluating again, so exactly what was
        // added is taken back.
        if (conditions) conditions->StopBuff(counter, stacks);
    }

    EditorInfo GetEditorInfo() const override {
        EditorInfo info = Effect::GetEditorInfo();
        info["Buff Type"] = ToText(Parameters().buffType);
        // The sign is left out, as the type already tells the direction.
        info["Stacks"] = ToText(std::abs(stacks));
        return info;
    }

    Ref<ConditionComponent> conditions;
    eManagedBuffType counter = eManagedBuffType::Damage;
    int stacks = 0;
};

EffectModelAttribute EffectBuffModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectBuff, ConditionComponent>("Buff Effect", "Applies a managed buff/debuff.",
                                                                    "FF9933");
}

}  // namespace game
