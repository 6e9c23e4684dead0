/*
 * Turns a one-letter slot code into the full equipment type by comparing first letters: "W" gives
 * "Weapon", as WING isn't in the list.
 */
#include "characters/looks/EconomyConstants.h"

#include "core/runtime/Debug.h"

namespace game {

std::string EconomyConstants::AbToEquipmentType(std::string_view simple) {
    using namespace EquipmentType;
    for (const std::string_view slot : {MEDAL, WEAPON, ARMOR, HEAD, BROOCH}) {
        if (slot.substr(0, 1) == simple) return std::string(slot);
    }
    QZ::Debug::LogError("Equipment type not for simple={0}", simple);
    return MEDAL;
}

}  // namespace game
