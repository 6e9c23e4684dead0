#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"

namespace game {

/// The element of an attack or of a character.
ENUM(eDamageType, Neutral = 0, Fire, Ice, Nature, Arcane, Void)
ENUM(eTeamId, Player = 0, Enemy, Destructible, Interactable)
ENUM(eResourceType, Health = 0, Mana = 1, TempHealth = 4, Energy = 5)
/// The source of a chain of effects.
ENUM(eEffectChainType, Ability = 0, AutoAttack, Other)

namespace DamageTypeEnumExtensions {

/// Fire is strong against nature, nature against ice and ice against fire, and each is weak in the other direction.
/// Arcane and void are strong against each other.
float GetAttackMultiplier(eDamageType attack, eDamageType defender);
Colour GetColor(eDamageType type);
/// The colour as a prefix for rich text, such as "[EC6F06]".
std::string GetColorTag(eDamageType type);
std::string GetIconName(eDamageType type);

}  // namespace DamageTypeEnumExtensions

namespace TeamEnumExtensions {

/// Interactable objects are allies of all teams.
inline bool IsEnemy(eTeamId ours, eTeamId theirs) {
    return ours != theirs && ours != eTeamId::Interactable && theirs != eTeamId::Interactable;
}
inline bool IsAlly(eTeamId ours, eTeamId theirs) {
    return !IsEnemy(ours, theirs);
}

}  // namespace TeamEnumExtensions

}  // namespace game
