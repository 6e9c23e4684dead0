#pragma once

#include <cstdint>
#include <string>

namespace game {

/// An item that an encounter drops, with its type, id and count.
struct Redeem {
    std::string t;
    std::string n;
    int32_t q = 0;
};

}  // namespace game
