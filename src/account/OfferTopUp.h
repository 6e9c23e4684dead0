#pragma once

namespace game {

/// Tells the player that diamonds are lacking, and opens the top-up screen on OK.
void OfferTopUp();
/// Opens it at once.
void OpenTopUp();

}  // namespace game
