#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace game::ActivityUtil {

// Scheduled activities. Weekdays are 0 (Sunday) to 6; a list of weekdays is a text like "1,3,5".

/// True if the activity is open now, in the player's time zone.
bool IsTimeOk(int32_t activity_id);
/// Times are numbers like 2105 for 21:05. The start `s` and the end `e` are inclusive. If `t` isn't 0, the window ends
/// on the next day.
bool IsTimeOk(int32_t curweek, int32_t curtime, int32_t t, int32_t s, int32_t e, std::string_view week);
/// Converts "21:05" to 2105; empty if the text isn't a time.
std::optional<int32_t> ToTimeCode(std::string_view time);
int32_t GetTimeCodeNow();

}  // namespace game::ActivityUtil
