#pragma once

#include "core/util/Symbols.h"

#include <string>

/// The codes of each language for servers, files and cultures, and the device's own language.
namespace QZ::Localizer {

/// The languages that a player can choose.
inline constexpr Language SupportLanguage[] = {Language::English, Language::ChineseSimplified, Language::Thai,
                                               Language::Malay};

inline std::string GetLanguageCode(Language locale) {
    return Symbols::GetCode(locale);
}
/// The server's code, which also names folders and bundled files: "zh-CN".
inline std::string GetLumoxLanguageCode(Language locale) {
    return Symbols::GetLumoxCode(locale);
}
/// The language of made-up names for characters.
std::string GetLumoxNameCode(Language locale);

Country GetDefaultCountry(Language locale);
std::string GetCountryCode(Country country);
/// "en-US", or "" for a language that follows no country's customs.
std::string GetCultureCode(Language locale);

/// The device's language, or the other one when the game can't take it over.
Language GetSystemDefaultLanguage(Language defaultLocale);
/// Malay when the device speaks it, else Unknown.
Language GetLanguageByAndroid();

}  // namespace QZ::Localizer
