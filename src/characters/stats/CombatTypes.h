#pragma once

#include "core/Names.h"
#include "engine/base/Colour.h"
#include "engine/base/Enum.h"

namespace game {

/// The element of an attack or of a character.
ENUM(eDamageType, Neutral = 0, Fire, Ice, Nature, Arcane, Void)
ENUM(eTeamId, Player = 0, Enemy, Destructible, Interactable)
ENUM(eResourceType, Health = 0, Mana = 1, TempHealth = 4, Energy = 5)
/// What has started a chain of effects.
ENUM(eEffectChainType, Ability = 0, AutoAttack, Other)

namespace DamageTypeEnumExtensions {

/// Fire beats nature, nature ice and ice fire, and each is weak the other way round. Arcane and void beat each other.
float GetAttackMultiplier(eDamageType attack, eDamageType defender);
Colour GetColor(eDamageType type);
/// The colour as a prefix for rich text, such as "[EC6F06]".
std::string GetColorTag(eDamageType type);
std::string GetIconName(eDamageType type);

}  // namespace DamageTypeEnumExtensions

namespace TeamEnumExtensions {

/// Interactable objects are nobody's enemies and everybody's allies.
inline bool IsEnemy(eTeamId ours, eTeamId theirs) {
    return ours != theirs && ours != eTeamId::Interactable && theirs != eTeamId::Interactable;
}
inline bool IsAlly(eTeamId ours, eTeamId theirs) {
    return !IsEnemy(ours, theirs);
}

}  // namespace TeamEnumExtensions

}  // namespace game
