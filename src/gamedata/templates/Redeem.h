#pragma once

#include <cstdint>
#include <string>

namespace game {

/// Something that an encounter drops: its type, its id and how many.
struct Redeem {
    std::string t;
    std::string n;
    int32_t q = 0;
};

}  // namespace game
