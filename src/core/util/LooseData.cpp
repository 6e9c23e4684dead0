/*
 * Converts loosely typed lists into tables and number arrays, and has small checks for floats and
 * JSON-like text. Names and numbers are read through the text of a value, so 2 and "2" count
 * alike.
 */
#include "core/util/LooseData.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <stdexcept>

namespace QZ::Util {

Table FromList(const List& list) {
    if (list.Size() % 2 != 0) throw std::invalid_argument("List must be even length!");
    Table table;
    for (size_t i = 0; i < list.Size(); i += 2) {
        const std::string name = list[i].ToText();
        // Checked before Set, so that a repeated name is reported and no value is silently chosen.
        if (table.Contains(name)) throw std::invalid_argument("\"" + name + "\" stands twice in the list");
        table.Set(name, list[i + 1]);
    }
    return table;
}

template <class T>
static std::vector<T> GetNumbers(const List& data, std::optional<T> (*parse)(std::string_view)) {
    std::vector<T> numbers;
    for (const Value& value : data) {
        if (const auto number = parse(value.ToText())) numbers.push_back(*number);
    }
    return numbers;
}

std::vector<int32_t> GetIntArray(const List& data) {
    return GetNumbers(data, ParseInt32);
}

std::vector<float> GetFloatArray(const List& data) {
    return GetNumbers(data, ParseFloat);
}

bool FloatEquals(float a, float b, float epsilon) {
    // False when either number is NaN, and also for two equal infinities, whose difference is NaN.
    return std::abs(a - b) <= epsilon;
}

bool IsJson(std::string_view inputStr) {
    const std::string_view text = Trim(inputStr);
    // Looks only at the two ends: "[oops]" passes, "{]" doesn't.
    return (text.starts_with('{') && text.ends_with('}')) || (text.starts_with('[') && text.ends_with(']'));
}

}  // namespace QZ::Util
