#pragma once

#include <string>

namespace game {

/// What a label's template says about the values for which the label is hidden.
struct HidingRules {
    bool DisableWhenNull = false;
    bool EnableWhenNull = false;
    /// Hides the label if the text is DisableValue, or with DisableByNotEqual if it isn't.
    bool DisableByValue = false;
    bool DisableByNotEqual = false;
    std::string DisableValue;

protected:
    bool Hides(const std::string& text) const {
        if (text.empty() ? DisableWhenNull : EnableWhenNull) return true;
        return DisableByValue && (text == DisableValue) != DisableByNotEqual;
    }
};

}  // namespace game
