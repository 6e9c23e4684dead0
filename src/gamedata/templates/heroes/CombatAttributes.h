/*
 * Holds attribute bonuses sparsely: only attributes that were set have an entry, and Get reads the
 * others as 0.
 */
#pragma once

#include "gamedata/templates/heroes/CharacterConstants.h"

namespace game {

/// Bonuses to a character's combat attributes.
struct CombatAttributes {
    OrderedMap<CharacterConstants::eCombatAttribute, int32_t> mAttributes;

    // An attribute set to 0 and one never set look the same here; only mAttributes tells them
    // apart.
    int32_t Get(CharacterConstants::eCombatAttribute attribute) const {
        const int32_t* value = mAttributes.Find(attribute);
        return value ? *value : 0;
    }
    void Set(CharacterConstants::eCombatAttribute attribute, int32_t value) { mAttributes.Set(attribute, value); }
};

}  // namespace game
