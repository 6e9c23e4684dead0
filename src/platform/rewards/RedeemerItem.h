#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::Lumox {

/// One reward with its quantity. The type is its kind ("res", "hero"), and the data its name or id within that kind.
struct RedeemerItem {
    RedeemerItem() = default;
    RedeemerItem(std::string type, std::string data, int32_t quantity)
        : Type(std::move(type)), Data(std::move(data)), Quantity(quantity) {}
    /// From a table of the server, or with the short names "t", "n" and "q" of the game's static data.
    explicit RedeemerItem(const Value& data);

    std::string Type;
    std::string Data;
    int32_t Quantity = 0;

    bool IsValid() const { return Quantity >= 1 && !Type.empty(); }
    /// Doesn't compare the quantities.
    bool IsSameItem(const RedeemerItem& candidate) const { return Type == candidate.Type && Data == candidate.Data; }
    std::string ToString() const;

    bool operator==(const RedeemerItem&) const = default;

    /// The items of the list at the path, invalid ones included.
    static std::vector<RedeemerItem> ParseAll(std::string_view path, const Value& data);
};

}  // namespace QZ::Lumox
