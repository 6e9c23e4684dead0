/*
 * Turns numbers, durations and moments into text for the player, and compares texts for sorting.
 * Numbers are first formatted with "," and "." and then get the marks of a language in a second
 * step. Durations and passed times walk through tables of units, which hold the ids of the texts,
 * so the wording itself comes from the translations. The current language is read at each call, so
 * a change of language takes effect at once.
 */
#include "content/texts/Formats.h"

#include "content/texts/Languages.h"
#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <map>
#include <memory>
#include <unicode/ucol.h>

namespace QZ::Localizer {

namespace {

constexpr int kMinute = 60;
constexpr int kHour = 60 * kMinute;
constexpr int kDay = 24 * kHour;

struct Unit {
    int seconds;
    const char* singular;
    const char* plural;

    /// The text for a number of these units.
    std::string Name(int count) const { return Format(count == 1 ? singular : plural, count); }
};

// The longest unit has to come first, as FormatDuration passes on to the next unit only what the
// one before left over.
constexpr Unit kDurations[] = {
    {kDay, "ID_LUMOX_DURATION_FORMAT_DAY", "ID_LUMOX_DURATION_FORMAT_DAYS"},
    {kHour, "ID_LUMOX_DURATION_FORMAT_HOUR", "ID_LUMOX_DURATION_FORMAT_HOURS"},
    {kMinute, "ID_LUMOX_DURATION_FORMAT_MINUTE", "ID_LUMOX_DURATION_FORMAT_MINUTES"},
    {1, "ID_LUMOX_DURATION_FORMAT_SECOND", "ID_LUMOX_DURATION_FORMAT_SECONDS"},
};

// The first unit that fits is taken, so the order must be from long to short. The last one, of a
// single second, makes sure that there is a match.
constexpr Unit kPassedTimes[] = {
    {30 * kDay, "ID_LUMOX_PASSED_TIME_FORMAT_MONTH", "ID_LUMOX_PASSED_TIME_FORMAT_MONTHES"},
    {7 * kDay, "ID_LUMOX_PASSED_TIME_FORMAT_WEEK", "ID_LUMOX_PASSED_TIME_FORMAT_WEEKS"},
    {kDay, "ID_LUMOX_PASSED_TIME_FORMAT_DAY", "ID_LUMOX_PASSED_TIME_FORMAT_DAYS"},
    {kHour, "ID_LUMOX_PASSED_TIME_FORMAT_HOUR", "ID_LUMOX_PASSED_TIME_FORMAT_HOURS"},
    {kMinute, "ID_LUMOX_PASSED_TIME_FORMAT_MINUTE", "ID_LUMOX_PASSED_TIME_FORMAT_MINUTES"},
    {1, "ID_LUMOX_PASSED_TIME_FORMAT_SECOND", "ID_LUMOX_PASSED_TIME_FORMAT_SECONDS"},
};

/// What stands between groups of digits and before decimals.
struct Marks {
    std::string_view group = ",";
    std::string_view decimals = ".";
};

Marks GetMarks(Language language) {
    switch (language) {
        case Language::French:
        // The no-break space keeps a number from being split at the end of a line.
        case Language::Russian: return {"\u00A0", ","};
        case Language::Italian:
        case Language::German:
        case Language::Spanish:
        case Language::Portuguese:
        case Language::Turkish: return {".", ","};
        default: return {};
    }
}

/// Replaces the "," and "." of a formatted number by the language's own marks.
std::string SetMarks(std::string_view number, const Marks& marks) {
    // Goes through the number once, since two replacements in a row would also change the marks
    // just set. In German "1,234.50" becomes "1.234,50".
    std::string text;
    for (const char c : number) {
        if (c == ',') text += marks.group;
        else if (c == '.') text += marks.decimals;
        else text += c;
    }
    return text;
}

std::string TwoDigits(int number) {
    return engine::Format("{0:D2}", number);
}

struct CloseCollator {
    void operator()(UCollator* collator) const { ucol_close(collator); }
};
using Collator = std::unique_ptr<UCollator, CloseCollator>;

/// The rules of sorting in a language. They take a while to load.
const UCollator* GetCollator(Language language) {
    // Each collator is kept after its first use. If opening one fails, null is stored and the next
    // call tries again.
    static Global<std::map<Language, Collator>> collators;
    Collator& collator = (*collators)[language];
    UErrorCode status = U_ZERO_ERROR;
    if (!collator) collator.reset(ucol_open(GetCultureCode(language).c_str(), &status));
    return collator.get();
}

}  // namespace

std::string FormatNumber(int64_t value) {
    // The groups are set apart by a space in every language, unlike in the overload for float.
    return SetMarks(engine::FormatNumber(value, "N0"), {.group = " "});
}

std::string FormatNumber(float value, bool removeDecimals) {
    const std::string number = engine::FormatNumber(value, "N");
    // The decimals are cut off while the mark is still ".", as it may be a "," afterwards.
    // Rounding comes first: 1.999 becomes "2.00" and then "2", but 1.99 becomes "1".
    return SetMarks(removeDecimals ? number.substr(0, number.find('.')) : number, GetMarks(Current()));
}

std::string FormatDuration(int seconds, bool showSeconds) {
    const bool hasSeconds = showSeconds || seconds < kMinute;
    std::string text;
    int rest = seconds;
    for (const Unit& unit : kDurations) {
        // For 93,930 seconds the rest goes from 7,530 after 1 day to 330 after 2 hours and 30
        // after 5 minutes. These 30 are dropped unless showSeconds is set. With 0 or less no unit
        // fits, and the text stays empty.
        if (rest < unit.seconds || (unit.seconds == 1 && !hasSeconds)) continue;
        text += unit.Name(rest / unit.seconds);
        rest %= unit.seconds;
    }
    // No space is added between the units here, so it has to come from the texts, and the outer
    // ones are trimmed.
    return std::string(Trim(text));
}

std::string FormatPassedDuration(int64_t timestamp) {
    // At least 1, so that a moment that is just now or in the future reads as one second ago, and
    // find_if below always finds a unit.
    const int64_t passed = std::max<int64_t>(DateTime::UtcNow().ToUnixSeconds() - timestamp, 1);
    if (passed >= 60 * kDay) {
        return DateTime::FromUnixSeconds(static_cast<double>(timestamp)).ToLocal().Format("yyyy-MM-dd");
    }
    const auto* unit = std::ranges::find_if(kPassedTimes, [&](const Unit& unit) { return passed >= unit.seconds; });
    // Rounds down: 10 days are 1 week, and 59 days are 1 month.
    return unit->Name(static_cast<int>(passed / unit->seconds));
}

std::string FormatTime(int totalSeconds, bool showSeconds) {
    const int hours = totalSeconds / kHour;
    const int minutes = totalSeconds % kHour / kMinute;
    // The minutes get two digits only behind hours: 3,725 seconds give "1:02", but 125 give "2".
    // Without the seconds the time is rounded down, so 59 gives "0".
    std::string text = hours > 0 ? ToText(hours) + ":" + TwoDigits(minutes) : ToText(minutes);
    if (showSeconds) text += ":" + TwoDigits(totalSeconds % kMinute);
    return text;
}

std::string AddTail(const std::string& value, const std::string& tailId) {
    const std::string tail = GetString(tailId);
    // Format takes the id and not the text that was just looked up.
    return tail.find("{0}") == tail.npos ? value + tail : Format(tailId, value);
}

int Compare(std::string_view a, std::string_view b) {
    UErrorCode status = U_ZERO_ERROR;
    // The lengths are passed along, so the views needn't end with a zero byte.
    return ucol_strcollUTF8(GetCollator(Current()), a.data(), static_cast<int32_t>(a.size()), b.data(),
                            static_cast<int32_t>(b.size()), &status);
}

}  // namespace QZ::Localizer
