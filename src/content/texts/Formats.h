#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// Formats numbers and times, and compares texts for sorting, by the rules of the player's language.
namespace QZ::Localizer {

/// "1 234 567"
std::string FormatNumber(int64_t value);
/// "1,234.56" as the current language writes it, or "1,234": the number is rounded to two decimals, which are cut off.
std::string FormatNumber(float value, bool removeDecimals);
inline std::string ToTFS(int64_t value) {
    return FormatNumber(value);
}

/// "1 day 2 hours 5 minutes". Units that are 0 are left out, and seconds are only shown with showSeconds or for less
/// than a minute. "" for 0.
std::string FormatDuration(int seconds, bool showSeconds);
/// "3 days ago", or the date of what is longer ago than two months. The moment is in seconds since 1970, universal
/// time.
std::string FormatPassedDuration(int64_t timestamp);
/// "1:02:05", "2:05", or without the seconds "1:02" and "2".
std::string FormatTime(int totalSeconds, bool showSeconds);

/// The value with a text behind it, such as "Kaida Shard" for " Shard". If a text has a "{0}", the value stands there,
/// since some languages need another order.
std::string AddTail(const std::string& value, const std::string& tailId);

/// Below 0 when the first text stands before the other one in a sorted list of the current language, above 0 when it
/// stands behind.
int Compare(std::string_view a, std::string_view b);

}  // namespace QZ::Localizer
