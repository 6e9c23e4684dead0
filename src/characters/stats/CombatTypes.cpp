/*
 * Rates one element against another and gives each its colour, rich-text tag and icon name.
 * Everything comes from one small table searched by FindElement, and a type without a row, such as
 * Neutral, gets the default of the function that asked.
 */
#include "characters/stats/CombatTypes.h"

#include "characters/data/GlobalBalanceData.h"

namespace game {

namespace {

struct Element {
    eDamageType type;
    eDamageType beats;
    std::string_view colour;
    std::string_view icon;
};

// Weakness has no column: it is found by asking whether the defender beats the attack. The colours
// must stay readable as hex, because GetColor dereferences the parsed result without a check.
constexpr Element kElements[] = {
    {eDamageType::Fire, eDamageType::Nature, "EC6F06", "Fire"},
    {eDamageType::Ice, eDamageType::Fire, "7EC4FF", "Ice"},
    {eDamageType::Nature, eDamageType::Ice, "A5DB3E", "Nature"},
    {eDamageType::Arcane, eDamageType::Void, "FFF439", "Electric"},
    {eDamageType::Void, eDamageType::Arcane, "A971F9", "Void"},
};

const Element* FindElement(eDamageType type) {
    for (const Element& element : kElements) {
        if (element.type == type) return &element;
    }
    return nullptr;
}

bool Beats(eDamageType first, eDamageType second) {
    const Element* element = FindElement(first);
    return element && element->beats == second;
}

}  // namespace

float DamageTypeEnumExtensions::GetAttackMultiplier(eDamageType attack, eDamageType defender) {
    // The strong case must come first. Arcane and Void beat each other, so both directions stop
    // here and never reach the weak case. Nature against Fire fails here and is weak on the next
    // line; Fire against Fire gives 1.
    if (Beats(attack, defender)) return GlobalBalanceData::Instance().elementalStrongMultiplier;
    if (Beats(defender, attack)) return GlobalBalanceData::Instance().elementalWeakMultiplier;
    return 1;
}

Colour DamageTypeEnumExtensions::GetColor(eDamageType type) {
    const Element* element = FindElement(type);
    return element ? *Colour::FromHex(element->colour) : Colour::white;
}

std::string DamageTypeEnumExtensions::GetColorTag(eDamageType type) {
    if (type == eDamageType::Neutral) return "[FFFFFF]";
    const Element* element = FindElement(type);
    return element ? "[" + std::string(element->colour) + "]" : "";
}

std::string DamageTypeEnumExtensions::GetIconName(eDamageType type) {
    if (type == eDamageType::Neutral) return "";
    const Element* element = FindElement(type);
    return "Icon_Element_" + std::string(element ? element->icon : "");
}

}  // namespace game
