#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "gamedata/templates/progress/EventTemplates.h"

#include <cstdint>
#include <string>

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

/// Formats a list of weekdays for the player, as "every day" or a range where possible.
std::string TransferTime(std::string_view time);
std::string IntToWeekDay(std::string_view weekday);

// These open the place where an activity is played. The activity's id is only used in error messages.
/// False for an unknown navigation type.
bool Navigate(eActivityNavType type, const std::string& parameter, int32_t activityId);
/// The parameter is the id of a function, whose screen is opened.
void FunctionOpen(std::string_view parameter, int32_t activityid);
/// Walks to an NPC. The parameter is "scene;locator".
void NpcFind(std::string_view parameter, int32_t activityid);

// Time-limited activities, which are stored under "tl_acs" in the player's data.

bool HasActivityCanGetReward();
bool ActivityCanGetReward(int32_t activityid, const Value& activitydata);
bool IsTimeLimitActivityOpen(int32_t activityid);
/// The activity's reward multiplier; 1 while it isn't open.
float GetTimeLimitActivityMul(int32_t activityid);

}  // namespace game::ActivityUtil
