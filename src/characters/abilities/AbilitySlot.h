#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The ability slots of a character. The ability in slot n has the index n - 1.
ENUM(eSlotNumber, None = 0, Mobility, Charge, AOE, Ultimate)

constexpr int kAbilitySlots = 4;

}  // namespace game
