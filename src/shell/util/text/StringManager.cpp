/*
 * Copies a description piece by piece, each ending at a ">", and swaps a valid placeholder at the
 * end of a piece for a number from the impact templates. GetValue decides what is valid; whatever
 * it rejects is copied unchanged.
 */
#include "shell/util/text/StringManager.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "gamedata/templates/heroes/ImpactTemplateManager.h"

#include <optional>

namespace game::StringManager {

/// The value for the text between two angle brackets; empty if it isn't a placeholder.
static std::optional<std::string> GetValue(std::string_view text, int32_t skillLevel) {
    // The percent sign has to go before the comma: "7,2,%" becomes "7,2," and then "7,2". That way
    // "7,2%" and "7,2," are accepted too.
    const bool isPercentage = text.ends_with('%');
    if (isPercentage) text.remove_suffix(1);
    if (text.ends_with(',')) text.remove_suffix(1);
    const auto numbers = Split(text, ',');
    if (numbers.size() != 2) return {};
    const auto id = ParseInt32(numbers[0]);
    const auto parameter = ParseInt32(numbers[1]);
    if (!id || !parameter) return {};

    const auto impact = ImpactTemplateManager::Instance().GetTemplate(*id);
    if (!impact || *parameter < 1 || *parameter > static_cast<int32_t>(impact->Param.size())) return {};
    const size_t i = *parameter - 1;
    // Level 1 gives the plain parameter, and each further level adds one upgrade: 10 with an
    // upgrade of 2 is 14 at level 3.
    const float value = impact->Param[i] + impact->Upgrade[i] * static_cast<float>(skillLevel - 1);
    return isPercentage ? ToText(value * 100) + "%" : ToText(value);
}

std::string ChangeDescription(std::string_view description, int32_t skillLevel) {
    std::string text;
    for (size_t end = description.find('>'); end != std::string_view::npos; end = description.find('>')) {
        const std::string_view part = description.substr(0, end + 1);
        description.remove_prefix(part.size());
        // Takes the last "<" before the ">", so a lone "<" earlier in the sentence stays text.
        const size_t start = part.rfind('<');
        const auto value = start == std::string_view::npos
                               ? std::nullopt
                               : GetValue(part.substr(start + 1, end - start - 1), skillLevel);
        if (value) text.append(part.substr(0, start)).append(*value);
        else text += part;
    }
    // What follows the last ">" has no complete placeholder, so "<7,1" at the end is kept.
    return text.append(description);
}

}  // namespace game::StringManager
