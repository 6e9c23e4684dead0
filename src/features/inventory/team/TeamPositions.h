#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "shell/events/GameEvent.h"

#include <array>
#include <string>

namespace game {

/// The player has stepped to another position on the attribute screen.
struct BuddySwitchEvent : GameEvent {
    int32_t buddyPos = 0;
};

/// The four places of the team that wear equipment; the first is the lead hero's.
namespace TeamPositions {

inline constexpr std::array<const char*, 4> kPaths = {"buddyinventory.pos0", "buddyinventory.pos1",
                                                      "buddyinventory.pos2", "buddyinventory.pos3"};
/// Where the path of the selected one stands.
inline constexpr char kSelected[] = "buddyinventory.target";

/// The table of the hero at a position; none when it is empty.
Value GetHero(const std::string& position);

}  // namespace TeamPositions

}  // namespace game
