#pragma once

#include "core/Names.h"

#include <string>

namespace engine {
class Label;
}

namespace game::Funds {

/// True if the player can afford the price. Otherwise, shows what is missing, and offers to buy diamonds or, if
/// offersGold is set, gold.
bool Check(const std::string& currency, int32_t price, bool offersGold = true);
/// Shows the price, in red if the player can't afford it.
void ShowPrice(engine::Label& label, const std::string& currency, int32_t price);

}  // namespace game::Funds
