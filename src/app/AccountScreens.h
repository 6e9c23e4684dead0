#pragma once

namespace game {

/// Makes the player's choices at a login, as long as the client has no screens for them: he enters the usual world.
void StandInForAccountScreens();

}  // namespace game
