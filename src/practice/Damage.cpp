/*
 * Walks a value recursively and, with the given probability for each field, swaps it for one of a
 * fixed set of odd values. The Apply overloads call each other: the one for a field replaces it
 * whole or descends into the table or list that it holds. Every draw comes from one generator, so
 * a seed repeats its damage only for the same data and the same order of calls.
 */
#include "practice/Damage.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

// Nested lists and tables count too: one address deep inside makes the whole container hold one.
bool HoldsAddress(const Value& data) {
    if (const auto* text = data.As<std::string>())
        return text->find("://") != text->npos || text->find("127.0.0.1") != text->npos;
    if (const auto* list = data.As<List>()) return std::ranges::any_of(*list, HoldsAddress);
    const auto* table = data.As<Table>();
    return table && std::ranges::any_of(*table, HoldsAddress, &Table::Entry::value);
}

/// Parsed again for each use, since lists and tables are shared by reference. Null means that the field is missing.
constexpr std::string_view kReplacements =
    R"([null, 0, -1, -0.5, 2147483647, -2147483648, 9223372036854775807, 9e14, 1e300,
    true, "", "x", "4000000000", "-1", "1,2,3", "[url=", [], [null], [1, 2], ["x"], {}, {"0": 1}, {"x": {}}])";

void Damage::Apply(Value& field) {
    const bool isStruck = random.Range(0.0f, 1.0f) < probability;
    // A struck container with an address is kept, but its children still get their own draws.
    if (isStruck && !HoldsAddress(field)) {
        const List replacements = QZ::Dot::Array("", QZ::JSON::Parse(kReplacements));
        field = replacements[random.Range(0, int(replacements.Size()))];
    } else if (auto* table = field.As<Table>()) {
        Apply(*table);
    } else if (auto* list = field.As<List>()) {
        Apply(*list);
    }
}

void Damage::Apply(List& items) {
    for (Value& item : items.Items()) Apply(item);
}

void Damage::Apply(Table& data) {
    // The names are copied first, since removing a field would disturb a loop over the table
    // itself.
    std::vector<std::string> names;
    for (const auto& [name, field] : data) names.push_back(name);
    for (const std::string& name : names) {
        Value& field = *data.Find(name);
        Apply(field);
        // Some servers send null, and others omit the field.
        if (!field && random.Range(0, 2) == 0) data.Remove(name);
    }
}

}  // namespace practice
