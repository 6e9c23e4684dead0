/*
 * Turns a data value into the words that a template sets for it. The caller tries FindText first,
 * then WordValue for a value without an entry, and lastly ReplaceEmpty on the result.
 */
#include "playerdata/widgets/labels/ValueWords.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "playerdata/widgets/DataLookup.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(TextLibEntry, TextKey, TextValue)

const std::string* ValueWords::FindText(const std::string& value) const {
    if (!IsValueTriggered) return nullptr;
    const auto entry = std::ranges::find(TextLib, value, &TextLibEntry::TextKey);
    // An entry with an empty text counts as none, so the value falls back to DefaultStringData.
    return entry == TextLib.end() || entry->TextValue.empty() ? nullptr : &entry->TextValue;
}

template <class Number>
std::optional<std::string> ValueWords::WordValue(const std::string& value) const {
    if (IsValueTriggered) return DefaultStringData.empty() ? value : DefaultStringData;
    const bool isScaled = isPercentage || (isMultiplied && !MultipliedDataPath.empty());
    // An empty value passes unparsed, so that ReplaceEmpty can put DefaultValue in its place.
    if (!isScaled || value.empty()) return value;

    Number number;
    if (!Convert<Number>::FromValue(value, number)) return std::nullopt;
    if (isPercentage) return ToText(number * 100) + "%";
    return ToText(number * DataLookup::GetLookupData<Number>(MultipliedDataPath));
}

// The template is defined in this file, so each number type that other files use must be
// instantiated here.
template std::optional<std::string> ValueWords::WordValue<float>(const std::string&) const;
template std::optional<std::string> ValueWords::WordValue<double>(const std::string&) const;

std::string ValueWords::ReplaceEmpty(const std::string& text) const {
    return text.empty() && DefaultValueWhenNull ? DefaultValue : text;
}

}  // namespace game
