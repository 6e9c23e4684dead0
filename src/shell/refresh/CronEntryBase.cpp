/*
 * Turns one comma-separated schedule field into a sorted set of the values it matches, and answers
 * lookups from that set. Initialize stores the bounds and hands each trimmed part to AddEntry,
 * which expands it through Add, either directly or by way of AddRange. Until Initialize has run,
 * the set is empty and Next returns RolledOver.
 */
#include "shell/refresh/CronEntryBase.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>

namespace game {

static bool Refuse(std::string_view reason) {
    QZ::Debug::LogError(reason);
    return false;
}

static bool RefuseCharacter(std::string_view entry) {
    return Refuse("Found unexpected character. entry=" + std::string(entry));
}

// Parsing stops at the first bad part. The values of the parts before it stay in the set, so the
// result has to be checked before the set is used.
bool CronEntryBase::Initialize(std::string_view expression, int32_t minValue, int32_t maxValue) {
    MinValue = minValue;
    MaxValue = maxValue;
    Values.clear();
    return std::ranges::all_of(Split(expression, ','), [&](const std::string& part) { return AddEntry(Trim(part)); });
}

// With "9,21", Next(10) gives 21 and Next(22) gives RolledOver.
int32_t CronEntryBase::Next(int32_t start) const {
    const auto next = Values.lower_bound(start);
    return next == Values.end() ? RolledOver : *next;
}

bool CronEntryBase::AddEntry(std::string_view entry) {
    if (entry.empty()) return Refuse("expression is illegal");
    const size_t slash = entry.find('/');
    // Without a slash, find returns npos, and substr then takes the whole entry.
    const std::string_view range = entry.substr(0, slash);
    if (range.empty()) return Refuse("Entry is empty.");
    const bool hasStep = slash != std::string_view::npos;
    const auto step = hasStep ? ParseInt32(entry.substr(slash + 1)) : 1;
    if (!step) return RefuseCharacter(entry);
    if (*step < 1) return Refuse("Interval out of bounds. entry=" + std::string(entry));

    if (range == "*") {
        Add(MinValue, MaxValue, *step);
        return true;
    }
    if (range.find('-') != std::string_view::npos) return AddRange(entry, range, *step);
    const auto value = ParseInt32(range);
    if (!value) return RefuseCharacter(entry);
    if (*value < MinValue) return Refuse("Value is less than minimum expected.");
    if (!hasStep && *value > MaxValue) return Refuse("Value is greater than maximum expected.");
    // With a maximum of 59, "10/15" adds 10, 25, 40 and 55. A plain "5" has the same first and
    // last value, so it adds just 5.
    Add(*value, hasStep ? MaxValue : *value, *step);
    return true;
}

bool CronEntryBase::AddRange(std::string_view entry, std::string_view range, int32_t step) {
    const auto ends = Split(range, '-');
    const auto first = ParseInt32(ends[0]);
    if (!first) return RefuseCharacter(entry);
    if (*first < MinValue) return Refuse("Minimum value less than expected.");
    const auto last = ParseInt32(ends[1]);
    if (!last) return RefuseCharacter(entry);
    if (*last > MaxValue) return Refuse("Maximum value greater than expected.");
    // Together with the two bound checks above, this keeps both ends between MinValue and
    // MaxValue.
    if (*last < *first) return Refuse("Maximum value less than minimum value.");
    Add(*first, *last, step);
    return true;
}

void CronEntryBase::Add(int32_t first, int32_t last, int32_t step) {
    // The counter has 64 bits because a large step could push a 32-bit one past its limit before
    // the loop ends. Values that overlapping parts share are kept once by the set.
    for (int64_t value = first; value <= last; value += step) Values.insert(static_cast<int32_t>(value));
}

}  // namespace game
