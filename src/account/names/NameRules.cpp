/*
 * Checks a name code point by code point and refuses it at the first one outside the permitted
 * ranges.
 */
#include "account/names/NameRules.h"

#include "engine/base/text/Utf16.h"

namespace game {

bool IsNormalName(std::string_view name) {
    for (const char32_t c : engine::CodePoints(name)) {
        const bool isLatin = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
        // Ideographs beyond U+9FA5 are refused.
        const bool isChinese = c >= 0x4E00 && c <= 0x9FA5;
        if (!isLatin && !isChinese) return false;
    }
    return !name.empty();
}

}  // namespace game
