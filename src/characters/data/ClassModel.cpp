/*
 * Gives a class value its text and, during a dungeon, preloads what a class model refers to: its
 * mobility and monster abilities, its passives, and its spawn and death effects.
 */
#include "characters/data/ClassModel.h"

#include "characters/abilities/AbilityModel.h"
#include "characters/effects/EffectModel.h"
#include "engine/base/Describe.h"
#include "shell/events/GameStateEvents.h"

namespace game {

DESCRIBE_MEMBERS(ClassModel, className, abilityResourceType, defaultMobilityAbility, monsterAbilities, passives,
                 onSpawnEffect, onDeathEffect, abilitiesExpanded, passivesExpanded)

std::string ClassEnumExtensions::ToString(eClass characterClass) {
    // Values from CodeEnd (5) upwards become their number, so Invalid gives "2147483647".
    return characterClass < eClass::CodeEnd ? ToText(characterClass) : std::to_string(int32_t(characterClass));
}

void ClassModel::Preload() {
    if (GetGameState() != eGameState::Dungeon) return;
    // Single references and list entries may both be null, so each is tested before use.
    const auto preload = [](const auto& model) {
        if (model) model->Preload();
    };
    if (defaultMobilityAbility) defaultMobilityAbility->PreloadEffects();
    for (const auto& ability : monsterAbilities) {
        if (ability) ability->PreloadEffects();
    }
    preload(onDeathEffect);
    preload(onSpawnEffect);
    std::ranges::for_each(passives, preload);
}

}  // namespace game
