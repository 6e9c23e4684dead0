#pragma once

namespace game {

/// Sits before a client without a display: writes to the terminal what can be read on the screen, and accepts the
/// dialogs that would wait for somebody.
void StandInForPlayer();

/// Makes the next press on the way into the game, if one of the login's screens is waiting: as a guest, into the world
/// that is offered, and with the proposed hero and name where a character must be created.
void PressThroughLogin();

}  // namespace game
