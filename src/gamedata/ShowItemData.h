#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// Something that the player gets, as screens show it.
struct ShowItemData {
    /// Its kind: "gaminventory" for an item of the bag, "res" for a resource, "hero" and so on.
    std::string type;
    /// Which one of that kind it is.
    std::string id;
    double count = 0;
    /// The player already has this hero, and gets something else instead.
    bool convert = false;
    /// The bonus factor, which is shown beside the item unless it is 1.
    float multiple = 1;

    /// Takes type, id and count from an entry of a reward: {"type": "res", "data": "gold", "quantity": 5}. Without a
    /// type, they have short names: {"t": "res", "n": "gold", "q": 5}.
    void SetData(const Value& entry);
};

}  // namespace game
