/*
 * Reduces text to keys and forms possessives.
 */
#include "core/util/StringUtil.h"

#include "engine/base/text/Text.h"

namespace QZ::StringUtil {

std::string SafeKey(std::string_view src) {
    constexpr std::string_view valid = "abcdefghijklmnopqrstuvwxyz0123456789/_";
    std::string key = ToLower(src);
    // Looks at single bytes, so both UTF-8 bytes of "ö" go and "Böss" ends as "bss", without a
    // replacement letter.
    std::erase_if(key, [&](char c) { return valid.find(c) == std::string_view::npos; });
    return key;
}

std::string Possesive(std::string_view value) {
    const bool endsWithS = value.ends_with('s') || value.ends_with('S');
    return std::string(value) + (endsWithS ? "'" : "'s");
}

}  // namespace QZ::StringUtil
