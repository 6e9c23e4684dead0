#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "gamedata/templates/progress/ActivityTimes.h"
#include "gamedata/templates/progress/EventTemplates.h"

#include <cstdint>
#include <string>

namespace game::ActivityUtil {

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
