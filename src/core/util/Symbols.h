#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <string>
#include <string_view>
#include <utility>

namespace QZ {

ENUM(Language, Unknown = 0, English, French, Italian, German, Spanish, Portuguese, Russian, Korean, ChineseSimplified,
     ChineseTraditional, Japanese, Turkish, Thai, ThaiEnglish, Malay)

ENUM(Country, Unknown = 0, Argentina, Bolivia, Brazil, Canada, Chile, China, Colombia, CostaRica, DominicanRepublic,
     Ecuador, ElSalvador, France, Germany, Guatemala, Honduras, HongKong, Italy, Japan, Korea, Mexico, Nicaragua,
     Panama, Paraguay, Peru, Portugal, Russia, Spain, Taiwan, Turkey, Uruguay, USA, Venezuela, Thailand, Malaysia)

/// The names of languages and countries in addresses, requests and settings.
namespace Symbols {

inline constexpr std::pair<std::string_view, Language> LanguageCode[] = {
    {"en", Language::English},
    {"fr", Language::French},
    {"it", Language::Italian},
    {"de", Language::German},
    {"es", Language::Spanish},
    {"pt", Language::Portuguese},
    {"ru", Language::Russian},
    {"ko", Language::Korean},
    {"zh-Hans", Language::ChineseSimplified},
    {"zh-Hant", Language::ChineseTraditional},
    {"ja", Language::Japanese},
    {"tr", Language::Turkish},
    {"th-TH", Language::Thai},
    {"en-TH", Language::ThaiEnglish},
    {"ms", Language::Malay},
};

inline constexpr std::pair<std::string_view, Country> CountryCode[] = {
    {"AR", Country::Argentina}, {"BO", Country::Bolivia},    {"BR", Country::Brazil},
    {"CA", Country::Canada},    {"CL", Country::Chile},      {"CN", Country::China},
    {"CO", Country::Colombia},  {"CR", Country::CostaRica},  {"DO", Country::DominicanRepublic},
    {"EC", Country::Ecuador},   {"SV", Country::ElSalvador}, {"FR", Country::France},
    {"DE", Country::Germany},   {"GT", Country::Guatemala},  {"HN", Country::Honduras},
    {"HK", Country::HongKong},  {"IT", Country::Italy},      {"JP", Country::Japan},
    {"KR", Country::Korea},     {"MX", Country::Mexico},     {"NI", Country::Nicaragua},
    {"PA", Country::Panama},    {"PY", Country::Paraguay},   {"PT", Country::Portugal},
    {"PE", Country::Peru},      {"RU", Country::Russia},     {"ES", Country::Spain},
    {"TR", Country::Turkey},    {"TW", Country::Taiwan},     {"UY", Country::Uruguay},
    {"US", Country::USA},       {"VE", Country::Venezuela},  {"TH", Country::Thailand},
    {"MY", Country::Malaysia},
};

/// The languages that a player can choose, each in its own words.
inline constexpr std::pair<Language, std::string_view> LanguageStr[] = {
    {Language::English, "English"},
    {Language::ChineseSimplified, "简体中文"},
    {Language::Thai, "ไทย"},
    {Language::Malay, "Bahasa Melayu"},
};

/// The language's code, or its name in lower case when it has none.
std::string GetCode(Language language);
/// The same as the server names it, which is what its texts and pictures are called, too: "zh-CN".
std::string GetLumoxCode(Language language);

}  // namespace Symbols
}  // namespace QZ
