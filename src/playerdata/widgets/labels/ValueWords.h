#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

struct TextLibEntry {
    DESCRIBE_RECORD(TextLibEntry)

    std::string TextKey;
    std::string TextValue;
};

/// What a label's template says about the text for a value. Labels are derived from it, so that templates set its
/// fields on the label.
struct ValueWords {
    // How a value is shown: the first of these that is on holds.

    /// By the texts in TextLib. Other values are shown as DefaultStringData or, if that is empty, as they are.
    bool IsValueTriggered = false;
    std::vector<TextLibEntry> TextLib;
    std::string DefaultStringData;
    /// 0.25 as "25%".
    bool isPercentage = false;
    /// Multiplies the value by the number at MultipliedDataPath.
    bool isMultiplied = false;
    std::string MultipliedDataPath;

    /// Shows DefaultValue if the text is empty.
    bool DefaultValueWhenNull = false;
    std::string DefaultValue;

protected:
    /// The value's text in TextLib, or null.
    const std::string* FindText(const std::string& value) const;
    /// The text for a value that FindText doesn't find, with the digits of a float or of a double. Nothing if the value
    /// should be a number and isn't.
    template <class Number>
    std::optional<std::string> WordValue(const std::string& value) const;
    std::string ReplaceEmpty(const std::string& text) const;
};

}  // namespace game
