/*
 * Keeps a stored sum in step with two bound values. Each update, whichever path it came from,
 * rereads both values, lets Add() choose between a new sum, removal and no change, and writes the
 * outcome to the data cache, where other widgets can bind to it.
 */
#include "playerdata/widgets/progress/UIAttributesDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/text/Numbers.h"

namespace game {

DESCRIBE_MEMBERS(UIAttributesDataLookup, StorePath, NullWhenAdditionNull, Clamp01)

/// Adds two numbers or their texts; none counts as 0.
static std::optional<float> AddNumbers(const Value& a, const Value& b) {
    // Going through the text lets 10 and "10" count alike.
    const auto numberA = ParseFloat(a.ToText());
    const auto numberB = b ? ParseFloat(b.ToText()) : 0;
    return numberA && numberB ? std::optional(*numberA + *numberB) : std::nullopt;
}

void UIAttributesDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    RestoreAttributes();
}

void UIAttributesDataLookup::RestoreAttributes() {
    const Value base = GetBoundData<Value>(0);
    // Without a base there is only something to do if an older sum is stored.
    if (!base && !GetLookupData<Value>(StorePath)) return;
    if (const auto sum = Add(base, GetBoundData<Value>(1))) DataLookupsCache::Instance().CacheData(StorePath, *sum);
}

std::optional<Value> UIAttributesDataLookup::Add(const Value& base, const Value& bonus) const {
    if (!base || (NullWhenAdditionNull && !bonus)) return Value();
    auto* attributes = base.As<Table>();
    if (!attributes) {
        // A base that isn't a number removes the sum, while an unreadable bonus below keeps the
        // old one.
        if (!ParseFloat(base.ToText())) return Value();
        const auto sum = AddNumbers(base, bonus);
        return sum ? std::optional(Value(Clamp01 ? engine::Clamp01(*sum) : *sum)) : std::nullopt;
    }
    // A bonus that isn't a table counts as none, so the base entries are listed unchanged.
    auto* additions = bonus.As<Table>();
    List sums;
    for (const auto& [name, value] : *attributes) {
        const auto sum = AddNumbers(value, additions ? (*additions)[name] : Value());
        // One unreadable entry gives up the whole list, so no partial sum is stored.
        if (!sum) return std::nullopt;
        sums.Add(Table{{"name", name}, {"value", *sum}});
    }
    return sums;
}

}  // namespace game
