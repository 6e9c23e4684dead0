#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>

namespace game::ActivityUtil {

// Scheduled activities. Weekdays count from 0 for Sunday, and lists of them read "1,3,5".

/// True while the activity is inside one of its windows, in the player's time zone.
bool IsTimeOk(int32_t activity_id);
/// Times are codes, 2105 for 21:05; both ends count. With `t` other than 0 the window ends on the next day.
bool IsTimeOk(int32_t curweek, int32_t curtime, int32_t t, int32_t s, int32_t e, std::string_view week);
/// The code of "21:05"; nothing for a text that is no time.
std::optional<int32_t> ToTimeCode(std::string_view time);
int32_t GetTimeCodeNow();

/// A list of weekdays as the player reads it.
std::string TransferTime(std::string_view time);
std::string IntToWeekDay(std::string_view weekday);

// The two ways to an activity. The id is only for the log.
/// The parameter is a function's id.
void FunctionOpen(std::string_view parameter, int32_t activityid);
/// The parameter is "scene;locator".
void NpcFind(std::string_view parameter, int32_t activityid);

// Time-limited activities, which stand in the player's data under "tl_acs".

bool HasActivityCanGetReward();
bool ActivityCanGetReward(int32_t activityid, const Value& activitydata);
bool IsTimeLimitActivityOpen(int32_t activityid);
/// What the activity multiplies rewards with; 1 while it doesn't run.
float GetTimeLimitActivityMul(int32_t activityid);

}  // namespace game::ActivityUtil
