#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "shell/events/GameEvent.h"

#include <array>
#include <string>

namespace game {

/// The player has switched to another position on the attribute screen.
struct BuddySwitchEvent : GameEvent {
    int32_t buddyPos = 0;
};

/// The four team positions with equipment. The first one is the lead hero's.
namespace TeamPositions {

inline constexpr std::array<const char*, 4> kPaths = {"buddyinventory.pos0", "buddyinventory.pos1",
                                                      "buddyinventory.pos2", "buddyinventory.pos3"};
/// The path at which the path of the selected position is stored.
inline constexpr char kSelected[] = "buddyinventory.target";

/// The data of the hero at a position; empty if there is none.
Value GetHero(const std::string& position);

}  // namespace TeamPositions

}  // namespace game
