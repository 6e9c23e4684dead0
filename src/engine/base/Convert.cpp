#include "engine/base/Convert.h"

#include "engine/base/Describe.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <cmath>

namespace engine {

bool WholeNumberFrom(const Value& value, int64_t& number) {
    if (auto* text = value.As<std::string>()) {
        auto parsed = ParseInt64(*text);
        if (parsed) number = *parsed;
        return parsed.has_value();
    }
    if (auto* whole = value.As<int64_t>()) return number = *whole, true;
    constexpr double kBeyondInt64 = 9223372036854775808.0;
    double exact = value.ToNumber(std::nan(""));
    if (exact != std::trunc(exact) || std::abs(exact) >= kBeyondInt64) return false;
    number = static_cast<int64_t>(exact);
    return true;
}

bool NumberFrom(const Value& value, double& number) {
    if (auto* text = value.As<std::string>()) {
        auto parsed = ParseDouble(*text);
        if (parsed) number = *parsed;
        return parsed.has_value();
    }
    if (value.IsNumber()) number = value.ToNumber();
    return value.IsNumber();
}

bool NumbersFrom(const Value& value, std::span<float> numbers) {
    auto* list = value.As<List>();
    if (!list || list->Size() != numbers.size()) return false;
    if (!std::ranges::all_of(*list, &Value::IsNumber)) return false;
    for (size_t i = 0; i < numbers.size(); ++i) numbers[i] = static_cast<float>((*list)[i].ToNumber());
    return true;
}

bool Convert<bool>::FromValue(const Value& value, bool& result) {
    if (auto* same = value.As<bool>()) return result = *same, true;
    auto parsed = ParseBool(value.ToText());
    if (parsed) result = *parsed;
    return parsed.has_value();
}

Value CopyValue(const Value& value, const CopyMap& copies) {
    if (auto object = value.AsRef<Object>()) return copies.Find(object.Get());
    if (auto* list = value.As<List>()) {
        List copy;
        for (const Value& item : *list) copy.Add(CopyValue(item, copies));
        return copy;
    }
    if (auto* table = value.As<Table>()) {
        Table copy;
        for (const auto& [name, item] : *table) copy.Set(name, CopyValue(item, copies));
        return copy;
    }
    return value;
}

void AllowPeerMethods(Class& description, std::string_view names) {
    while (!names.empty()) {
        size_t end = std::min(names.find(','), names.size());
        auto method = std::ranges::find(description.methods, Trim(names.substr(0, end)), &Method::name);
        if (method != description.methods.end()) method->forPeers = true;
        names.remove_prefix(std::min(end + 1, names.size()));
    }
}

}  // namespace engine
