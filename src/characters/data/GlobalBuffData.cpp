/*
 * Answers which buff, damage over time or visual belongs to a gameplay state, by searching the
 * lists of one shared asset. Buffs are first mapped from their kind and the sign of their stacks
 * to the type under which the asset lists them. Visuals of buffs and damage over time also depend
 * on a flag that preloading sets.
 */
#include "characters/data/GlobalBuffData.h"

#include "characters/data/GlobalAsset.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(GlobalBuffDataElement, type, vfxModel, affectedStats, stats, amountPerStack, isExpanded)
DESCRIBE_MEMBERS(GlobalConditionDataElement, condition, vfxModel, isExpanded)
DESCRIBE_MEMBERS(GlobalDoTDataElement, type, prefabs, vfxModel, interval, hpAmount, elementalType, isExpanded)
DESCRIBE_MEMBERS(GlobalBuffData, maxBuffStacks, maxDoTStacks, buffData, conditionData, dotData, playerPassive)

template <class Element, class Key>
static const Element* FindElement(const std::vector<Element>& elements, Key Element::* field, Key key) {
    // With duplicate entries the first one counts. The result points into the vector, so it is
    // valid only until the vector changes.
    const auto found = std::ranges::find(elements, key, field);
    return found == elements.end() ? nullptr : &*found;
}

template <class Element>
static EffectModel* VisualOf(const Element* element) {
    return element ? element->vfxModel.Get() : nullptr;
}

template <class Element>
static void PreloadVisuals(const std::vector<Element>& elements) {
    for (const Element& element : elements) {
        if (element.vfxModel) element.vfxModel->Preload();
    }
}

// Chilled has a single form, so the sign doesn't matter for it. The return after the switch serves
// values outside the listed cases.
static eEditorBuffType SignedKind(eManagedBuffType type, bool strengthens) {
    switch (type) {
        case eManagedBuffType::Damage: return strengthens ? eEditorBuffType::Strengthen : eEditorBuffType::Weaken;
        case eManagedBuffType::Speed: return strengthens ? eEditorBuffType::Haste : eEditorBuffType::Slow;
        case eManagedBuffType::Armor: return strengthens ? eEditorBuffType::Armor : eEditorBuffType::Sunder;
        case eManagedBuffType::Chilled: return eEditorBuffType::Chilled;
    }
    return eEditorBuffType::Strengthen;
}

GlobalBuffData& GlobalBuffData::Instance() {
    return GetGlobalAsset<GlobalBuffData>();
}

void GlobalBuffData::Preload() {
    PreloadVisuals(buffData);
    PreloadVisuals(conditionData);
    PreloadVisuals(dotData);
    isPreloaded = true;
}

const GlobalBuffDataElement* GlobalBuffData::GetBuffData(eManagedBuffType type, int stacks) const {
    // Zero stacks fall on the debuff side: Speed with 2 stacks finds Haste, with 0 or -1 it finds
    // Slow.
    return FindElement(buffData, &GlobalBuffDataElement::type, SignedKind(type, stacks >= 1));
}

const GlobalDoTDataElement* GlobalBuffData::GetDoTData(eDoTType type) const {
    return FindElement(dotData, &GlobalDoTDataElement::type, type);
}

EffectModel* GlobalBuffData::GetVFXModelForBuff(eManagedBuffType type, int stacks) const {
    // Zero stacks must be excluded here, since the lookup itself would return the debuff for them.
    return isPreloaded && stacks != 0 ? VisualOf(GetBuffData(type, stacks)) : nullptr;
}

EffectModel* GlobalBuffData::GetVFXModelForDoT(eDoTType type, int stacks) const {
    return isPreloaded && stacks != 0 ? VisualOf(GetDoTData(type)) : nullptr;
}

EffectModel* GlobalBuffData::GetVFXModelForCondition(eCondition condition) const {
    // Unlike the two lookups above, this one doesn't wait for Preload.
    return VisualOf(FindElement(conditionData, &GlobalConditionDataElement::condition, condition));
}

}  // namespace game
