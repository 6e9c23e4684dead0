#pragma once

#include "engine/base/Enum.h"

namespace game {

ENUM(eCondition, Stun = 0, Root, Fear, Silence, Immune, Interrupt, Frozen)
/// The counters of a character: a buff and the debuff that cancels it share one.
ENUM(eManagedBuffType, Damage = 0, Speed, Armor, Chilled)
/// The buffs and debuffs as data names them.
ENUM(eEditorBuffType, Strengthen = 0, Weaken, Haste, Slow, Armor, Sunder, Chilled)
/// The kinds of damage over time.
ENUM(eDoTType, Burn = 0, Bleed, Poison)

}  // namespace game
