#pragma once

#include <cstdint>

namespace game {

/// Tells the player that diamonds are lacking, and opens the top-up screen on OK.
void OfferTopUp();
/// The same with another message of a box with two buttons.
void OfferTopUp(int32_t message);
/// Opens it at once.
void OpenTopUp();

/// Tells the player that gold is lacking, and opens the gold shop on OK.
void OfferGold();

}  // namespace game
