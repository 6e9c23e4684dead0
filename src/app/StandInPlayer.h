#pragma once

namespace game {

/// Sits before a client without a display: writes to the terminal what can be read on the screen, and accepts the
/// dialogs that would wait for somebody.
void StandInForPlayer();

}  // namespace game
