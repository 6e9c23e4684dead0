#pragma once

namespace game {

/// True from the end of a session until its screens are destroyed. The player's data is empty then, and writes of those
/// screens are dropped, so that the next player doesn't get them.
bool& IsBetweenSessions();

}  // namespace game
