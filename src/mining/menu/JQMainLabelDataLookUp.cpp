#include "mining/menu/JQMainLabelDataLookUp.h"

#include "engine/base/Describe.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(JQMainLabelDataLookUp)

std::string JQMainLabelDataLookUp::ApplyNumFormat(const std::string& text) const {
    // A float would round large balances up, and so show money that the player doesn't have.
    const auto number = UseNumFormat ? ParseDouble(text) : std::nullopt;
    return number ? ToText(std::floor(*number)) : text;
}

}  // namespace game
