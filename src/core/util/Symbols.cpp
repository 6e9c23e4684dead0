/*
 * Finds a language's code in the table, and gives the two kinds of Chinese other codes for the
 * server.
 */
#include "core/util/Symbols.h"

#include "engine/base/text/Text.h"

std::string QZ::Symbols::GetCode(Language language) {
    for (auto& [code, other] : LanguageCode) {
        if (other == language) return std::string(code);
    }
    // Unknown has no entry in the table and ends up here.
    return ToLower(ToText(language));
}

std::string QZ::Symbols::GetLumoxCode(Language language) {
    if (language == Language::ChineseSimplified) return "zh-CN";
    if (language == Language::ChineseTraditional) return "zh-TW";
    return GetCode(language);
}
