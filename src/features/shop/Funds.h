#pragma once

#include "content/JSON.h"
#include "core/Names.h"
#include "engine/frame/Task.h"

#include <string>

namespace engine {
class Label;
}

namespace game::Funds {

/// True if the player can afford the price. Otherwise, shows what is missing, and offers to buy diamonds or gold.
bool Check(const std::string& currency, int32_t price);
/// Shows the price, in red if the player can't afford it.
void ShowPrice(engine::Label& label, const std::string& currency, int32_t price);

}  // namespace game::Funds
