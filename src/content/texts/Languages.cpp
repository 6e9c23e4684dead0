/*
 * Derives country, name and culture codes from a language, and a language from the device's
 * locale. Culture codes build on the country functions, while the two device functions look just
 * at the start of the locale.
 */
#include "content/texts/Languages.h"

#include "engine/base/text/Text.h"
#include "engine/device/Machine.h"

namespace QZ::Localizer {

std::string GetLumoxNameCode(Language locale) {
    const bool isChinese = locale == Language::ChineseSimplified || locale == Language::ChineseTraditional;
    return isChinese ? "zh-CN" : "en";
}

Country GetDefaultCountry(Language locale) {
    switch (locale) {
        case Language::English: return Country::USA;
        case Language::French: return Country::France;
        case Language::Italian: return Country::Italy;
        case Language::German: return Country::Germany;
        case Language::Spanish: return Country::Spain;
        case Language::Portuguese: return Country::Portugal;
        case Language::Russian: return Country::Russia;
        case Language::Korean: return Country::Korea;
        case Language::ChineseSimplified: return Country::China;
        case Language::ChineseTraditional: return Country::Taiwan;
        case Language::Japanese: return Country::Japan;
        case Language::Turkish: return Country::Turkey;
        case Language::Thai: return Country::Thailand;
        case Language::Malay: return Country::Malaysia;
        default: return Country::Unknown;
    }
}

std::string GetCountryCode(Country country) {
    // The table goes first. A country that it lacks gets its enum name in capitals, as Unknown
    // gives "UNKNOWN".
    for (const auto& [code, known] : Symbols::CountryCode) {
        if (known == country) return std::string(code);
    }
    return ToUpper(ToText(country));
}

std::string GetCultureCode(Language locale) {
    const Country country = GetDefaultCountry(locale);
    // Malay is excluded by name, since it does have a default country and would otherwise get a
    // culture.
    if (country == Country::Unknown || locale == Language::Malay) return "";
    // The cut to two letters keeps a region in the language code from appearing twice: "zh-CN"
    // becomes "zh", then "zh-CN" again.
    return GetLanguageCode(locale).substr(0, 2) + "-" + GetCountryCode(country);
}

Language GetSystemDefaultLanguage(Language defaultLocale) {
    // An empty locale gives an empty text here and so ends at the default. "zh_TW" is cut to "zh"
    // and becomes Simplified.
    const std::string language = GetMachine().locale.substr(0, 2);
    if (language == "zh") return Language::ChineseSimplified;
    if (language == "en") return Language::English;
    if (language == "th") return Language::Thai;
    return defaultLocale;
}

Language GetLanguageByAndroid() {
    return GetMachine().locale.starts_with("ms") ? Language::Malay : Language::Unknown;
}

}  // namespace QZ::Localizer
