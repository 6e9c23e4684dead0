#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"

#include <string_view>

namespace game {

ENUM(eItemRarity, Invalid = -1, Common = 0, Magic, Rare, Epic, Legendary, EndValue)

ENUM(eItemType, BarbarianWeapon = 101, PaladinWeapon, SorcererWeapon, RogueWeapon, SorcererArmor = 201, RogueArmor,
     BarbarianArmor, PaladinArmor, Consumable = 1001, Quest)

/// The classes that can use something, as bits with the values of eClass.
ENUM(eClassSet, Enemy = 1, Barbarian = 2, Sorcerer = 4)

namespace eItemRarityExtensions {

/// White for an invalid rarity.
engine::Colour GetColor(eItemRarity rarity);
/// The sprite that frames an item's icon.
std::string_view GetFrameName(eItemRarity rarity);

}  // namespace eItemRarityExtensions

namespace GameUtils {
/// The same in the brighter colours of GameVars.
engine::Colour GetRarityColor(eItemRarity rarity);
}  // namespace GameUtils

}  // namespace game
