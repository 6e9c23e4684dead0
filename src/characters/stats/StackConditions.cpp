/*
 * Turns the stack counts of buffs and of damage over time into stat modifiers and a visual effect.
 * A buff adds one modifier per stat to the character when it is constructed and later only
 * rewrites the shared modifier's value, which the stat reads on its next evaluation.
 */
#include "characters/stats/StackConditions.h"

#include "characters/data/CharacterModel.h"
#include "characters/data/GlobalBuffData.h"
#include "characters/stats/StatsComponent.h"
#include "core/runtime/Debug.h"

namespace game {

void StackVisual::Show(const StatsComponent& character, int stacks, const EffectModel* model) {
    if (stacks == shownStacks) return;
    shownStacks = stacks;
    // The exchange empties the member before Remove runs, and the old effect goes even if no new
    // one follows.
    if (const EffectHandle old = std::exchange(effect, nullptr)) old->Remove();
    SceneObject* object = &character.GetSceneObject();
    if (!model || object->IsDoomed()) return;

    const ContextHandle context = EffectContext::Create();
    context->Initialize(object, object);
    if (const CharacterModel* body = character.GetCharacterModel())
        context->SetValue("CharacterRadius", body->CharacterRadiusNormalized());
    effect = model->CreateAndCast(object, object, *context);
}

/// Damage reduction is a percentage itself, so buffs add to it.
static bool IsAdditive(eStatType stat) {
    return stat == eStatType::DamageReduction;
}

// A negative maximum becomes 0, because std::clamp in EffectiveStacks needs a lower bound that
// isn't above the upper one.
BuffCondition::BuffCondition(eBuffType type, StatsComponent& character)
    : type(type), character(&character), maxStacks(std::max(0, GlobalBuffData::Instance().maxBuffStacks)) {
    // The modifiers come from the data for 1 stack, so UpdateValues skips a stat that is listed
    // for other counts only.
    const GlobalBuffDataElement* data = GlobalBuffData::Instance().GetBuffData(type, 1);
    if (!data) return;
    for (const eStatType statType : data->stats) {
        Stat* stat = character.GetStat(statType);
        if (!stat) {
            QZ::Debug::LogError("Buff failed to find stat: {0}", statType);
            continue;
        }
        const auto combination = IsAdditive(statType) ? eCombinationType::Add : eCombinationType::PlusPercent;
        modifiers[statType] =
            std::make_shared<StatModifier>(StatModifier{"Buff/Debuff " + ToText(type), statType, 0, combination});
        stat->AddModifier(modifiers[statType]);
    }
}

int BuffCondition::EffectiveStacks() const {
    return std::clamp(stacks, -maxStacks, maxStacks);
}

void BuffCondition::StartBuff(int count) {
    // The raw count isn't limited: with a maximum of 5, stopping 2 of 7 stacks leaves the full
    // effect of 5.
    stacks += count;
    UpdateValues();
}

void BuffCondition::UpdateValues() {
    const int effective = EffectiveStacks();
    const GlobalBuffData& buffs = GlobalBuffData::Instance();
    // The debuff may list fewer stats than the buff, so the bonuses are reset first.
    for (auto& [stat, modifier] : modifiers) modifier->Value = 0;
    if (const GlobalBuffDataElement* data = buffs.GetBuffData(type, effective)) {
        for (size_t i = 0; i < data->stats.size() && i < data->amountPerStack.size(); ++i) {
            const auto found = modifiers.find(data->stats[i]);
            if (found == modifiers.end()) continue;
            const float amount = data->amountPerStack[i] * static_cast<float>(effective);
            // At 5 per stack, 3 stacks give 15, which is stored as 0.15 for a PlusPercent modifier
            // but as 15 for damage reduction.
            found->second->Value = IsAdditive(data->stats[i]) ? amount : amount / 100;
        }
    }
    if (character) visual.Show(*character, effective, buffs.GetVFXModelForBuff(type, effective));
}

DoTCondition::DoTCondition(eDoTType type, StatsComponent& character) : type(type), character(&character) {}

void DoTCondition::SetStacks(int stacks) {
    if (character) visual.Show(*character, stacks, GlobalBuffData::Instance().GetVFXModelForDoT(type, stacks));
}

}  // namespace game
