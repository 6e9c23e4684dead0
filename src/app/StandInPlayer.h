#pragma once

namespace game {

/// Replaces the player of a client without a display: prints the texts on the screen, and accepts all dialogs.
void StandInForPlayer();

/// If a login screen is open, makes the next step: logs in as a guest, enters the selected world, or creates a
/// character with the default hero and a random name.
void PressThroughLogin();

}  // namespace game
