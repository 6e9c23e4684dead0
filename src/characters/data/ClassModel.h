#pragma once

#include "characters/data/BaseDataModel.h"
#include "characters/stats/CombatTypes.h"

namespace game {

class AbilityModel;
class EffectModel;

ENUM(eClass, Enemy = 1, Barbarian = 2, Sorcerer = 4, CodeEnd = 5, Invalid = 2147483647)

namespace ClassEnumExtensions {
/// The name of the class's character model; the number for an invalid class.
std::string ToString(eClass characterClass);
}  // namespace ClassEnumExtensions

/// The common data of all characters of a class: abilities, passives, and the effects of their spawn and death.
class ClassModel : public BaseDataModel {
    DESCRIBE(ClassModel, BaseDataModel)
public:
    std::string className = "New Class";
    /// The resource that its abilities cost.
    eResourceType abilityResourceType = eResourceType::Energy;
    /// Used in the mobility slot unless a spirit replaces it.
    Ref<AbilityModel> defaultMobilityAbility;
    std::vector<Ref<AbilityModel>> monsterAbilities;
    /// Cast on the character when its stats are initialized.
    std::vector<Ref<EffectModel>> passives;
    Ref<EffectModel> onSpawnEffect;
    Ref<EffectModel> onDeathEffect;
    bool abilitiesExpanded = false;
    bool passivesExpanded = false;

    const std::string& GetName() const override { return className; }
    /// Does nothing outside a dungeon.
    void Preload() override;
};

}  // namespace game
