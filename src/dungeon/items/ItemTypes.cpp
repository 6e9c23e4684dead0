/*
 * Maps a rarity to two sets of colours and to the sprite name of its icon frame. In the three
 * switches, Common, Invalid and values outside the enum reach the white default, so a new rarity
 * shows as white until it has a case in each.
 */
#include "dungeon/items/ItemTypes.h"

#include "shell/settings/GameVars.h"

namespace game {

engine::Colour GameUtils::GetRarityColor(eItemRarity rarity) {
    switch (rarity) {
        case eItemRarity::Magic: return GameVars::NatureColor;
        case eItemRarity::Rare: return GameVars::IceColor;
        case eItemRarity::Epic: return GameVars::VoidColor;
        case eItemRarity::Legendary: return GameVars::FireColor;
        default: return engine::Colour::white;
    }
}

namespace eItemRarityExtensions {

engine::Colour GetColor(eItemRarity rarity) {
    switch (rarity) {
        // Channels run from 0 to 1. The float divisor matters: with integers, 134 / 255 would be
        // 0.
        case eItemRarity::Magic: return {134 / 255.0f, 193 / 255.0f, 48 / 255.0f};
        case eItemRarity::Rare: return {40 / 255.0f, 122 / 255.0f, 244 / 255.0f};
        case eItemRarity::Epic: return {146 / 255.0f, 91 / 255.0f, 255 / 255.0f};
        case eItemRarity::Legendary: return {255 / 255.0f, 104 / 255.0f, 13 / 255.0f};
        default: return engine::Colour::white;
    }
}

std::string_view GetFrameName(eItemRarity rarity) {
    switch (rarity) {
        case eItemRarity::Magic: return "Frame_ItemGreen";
        case eItemRarity::Rare: return "Frame_ItemBlue";
        case eItemRarity::Epic: return "Frame_ItemPurple";
        case eItemRarity::Legendary: return "Frame_ItemOrange";
        default: return "Frame_ItemWhite";
    }
}

}  // namespace eItemRarityExtensions

}  // namespace game
