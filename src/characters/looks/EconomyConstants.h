#pragma once

#include <string>
#include <string_view>

/// The constants by which the server's data classifies items.
namespace game::EconomyConstants {

namespace System {
inline constexpr const char* EQUIPMENT = "Equipment";
inline constexpr const char* GEM = "Gem";
inline constexpr const char* GENERIC = "Generic";
inline constexpr const char* LUCKSTONE = "LuckStone";
inline constexpr const char* SCROLL = "Scroll";
inline constexpr const char* POTION = "Potion";
inline constexpr const char* CHESTS = "Chests";
inline constexpr const char* DARU = "Daru";
inline constexpr const char* KYANITE = "Kyanite";
inline constexpr const char* SOCKET_RODS = "Chisel";
}  // namespace System

namespace Quality {
inline constexpr const char* HALLOWS = "6";
inline constexpr const char* LEGENDARY = "5";
inline constexpr const char* EPIC = "4";
inline constexpr const char* UNCOMMON = "3";
inline constexpr const char* COMMON = "2";
inline constexpr const char* POOR = "1";
}  // namespace Quality

namespace EquipmentType {
inline constexpr const char* MEDAL = "Medal";
inline constexpr const char* WEAPON = "Weapon";
inline constexpr const char* ARMOR = "Armor";
inline constexpr const char* HEAD = "Head";
inline constexpr const char* BROOCH = "Brooch";
inline constexpr const char* WING = "Wing";
}  // namespace EquipmentType

/// The equipment slot for a letter in the data of a shared scene. Logs an error and returns "Medal" for an unknown
/// letter.
std::string AbToEquipmentType(std::string_view simple);

}  // namespace game::EconomyConstants
