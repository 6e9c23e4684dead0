#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <compare>
#include <concepts>
#include <cstdint>
#include <string>

namespace QZ::Lumox {

/// The id of a user, a character or any other object on the server. Replies hold it as a number or as a text.
class Id {
public:
    static const Id Null;
    /// The player's id when there is no server.
    static const Id Offline;

    constexpr Id() = default;
    constexpr Id(std::integral auto value) : value(value) {}
    /// Null for anything but a whole number.
    Id(const engine::Value& value);

    int64_t Value() const { return value; }
    bool Valid() const { return value != 0; }
    std::string ToString() const;

    auto operator<=>(const Id&) const = default;

private:
    int64_t value = 0;
};

inline constexpr Id Id::Null{0};
inline constexpr Id Id::Offline{-1};

}  // namespace QZ::Lumox

template <>
struct std::hash<QZ::Lumox::Id> {
    size_t operator()(const QZ::Lumox::Id& id) const { return std::hash<int64_t>()(id.Value()); }
};
