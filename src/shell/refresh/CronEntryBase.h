#pragma once

#include "core/Names.h"

#include <cstdint>
#include <set>
#include <string_view>

namespace game {

/// One field of a schedule, such as its hours: "*", "5", "9-17", or several of these as in "9,21". A step follows a
/// "/": "*/15" takes every fifteenth value, "10/15" does so from 10 on.
class CronEntryBase {
public:
    /// What Next returns after the last value.
    static constexpr int32_t RolledOver = -1;

    /// False if the expression is invalid; the reason is logged.
    bool Initialize(std::string_view expression, int32_t minValue, int32_t maxValue);

    /// The first matching value from start on.
    int32_t Next(int32_t start) const;
    int32_t First() const { return Next(MinValue); }
    bool Contains(int32_t value) const { return Values.contains(value); }

    std::set<int32_t> Values;

private:
    bool AddEntry(std::string_view entry);
    bool AddRange(std::string_view entry, std::string_view range, int32_t step);
    void Add(int32_t first, int32_t last, int32_t step);

    int32_t MinValue = 0;
    int32_t MaxValue = 0;
};

}  // namespace game
