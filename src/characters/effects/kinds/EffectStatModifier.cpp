/*
 * Puts a modifier on one of the receiver's stats in Start and takes the same one off in Stop. The
 * effect keeps the shared pointer that it gave to the stat, because Stop needs it to name the
 * modifier to remove.
 */
#include "characters/effects/kinds/EffectStatModifier.h"

#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"

namespace game {

DESCRIBE_MEMBERS(EffectStatModifierModel, affectedStat, combinationType, modifierFormula)

class EffectStatModifier : public EffectOf<EffectStatModifierModel> {
    void Start() override {
        const auto& model = Parameters();
        stats = Receiver<StatsComponent>();
        Stat* stat = stats ? stats->GetStat(model.affectedStat) : nullptr;
        if (!stat) return;
        modifier = std::make_shared<StatModifier>(StatModifier{"Stat Modifier Effect", model.affectedStat,
                                                               Evaluate(model.modifierFormula), model.combinationType});
        stat->AddModifier(modifier);
    }

    void Stop() override {
        // Start sets modifier only if it found the stat, so an empty one means there is nothing to
        // take back.
        if (modifier && stats) stats->GetStat(modifier->AffectedStat)->RemoveModifier(modifier);
    }

    void Reset() override {
        Effect::Reset();
        // Otherwise a run whose Start finds no stat would still hold the last run's modifier, and
        // Stop would act on it.
        modifier.reset();
    }

    EditorInfo GetEditorInfo() const override {
        EditorInfo info = Effect::GetEditorInfo();
        // Evaluated anew, so it can differ from the value that Start put on the stat; 0.15 shows
        // as 15%.
        info["Modifier"] = ToText(Evaluate(Parameters().modifierFormula) * 100) + "%";
        return info;
    }

    Ref<StatsComponent> stats;
    std::shared_ptr<StatModifier> modifier;
};

EffectModelAttribute EffectStatModifierModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectStatModifier, StatsComponent>("Stat Modifier Effect",
                                                                        "Changes one stat on an entity.", "8AFF14");
}

}  // namespace game
