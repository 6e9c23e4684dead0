#pragma once

namespace game {

/// True from the end of a session until its screens are gone. There are no player's data then, and what the screens
/// still write is dropped: it would wait there for the next player.
bool& IsBetweenSessions();

}  // namespace game
