/*
 * Turns an activity's settings into text, navigation and state. Weekday lists become localized
 * text, navigation parameters are checked and then open a screen or start a walk, and time-limited
 * activities combine the player's data with their templates. Nothing is kept between calls, so the
 * results follow the current data and clock. Navigation parameters that can't be used are logged
 * and otherwise ignored, while a multiplier that can't be read counts as 1.
 */
#include "features/common/ActivityUtil.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Text.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "shell/hooks/SceneHooks.h"

#include <algorithm>

namespace game::ActivityUtil {

using namespace QZ;

static constexpr int kDaysAWeek = 7;

// Looks for the first pair of neighbours that aren't consecutive days. Sunday is 0 and follows 6,
// so "5,6,0" is a run, while "1,3" isn't, because 2 was expected after 1.
static bool IsUnbrokenRun(const std::vector<std::string>& days) {
    const auto isGap = [](const std::string& day, const std::string& next) {
        const int64_t number = ParseInt32(day).value_or(0);
        return ParseInt32(next).value_or(0) != (number == 6 ? 0 : number + 1);
    };
    return std::ranges::adjacent_find(days, isGap) == days.end();
}

std::string TransferTime(std::string_view time) {
    const auto days = Split(time, ',');
    // Tested before the run, or "0,1,2,3,4,5,6" would read as Sunday to Saturday. Only the number
    // of entries counts, so their order doesn't matter.
    if (days.size() == kDaysAWeek) return Localizer::GetString("ID_EVERYDAY");
    // A single day has no gap either, so without the test of the size "3" would become a range
    // from Wednesday to Wednesday.
    if (days.size() > 1 && IsUnbrokenRun(days))
        return Localizer::Format("ID_DATE_TO_DATE", IntToWeekDay(days.front()), IntToWeekDay(days.back()));

    const std::string separator = Localizer::GetString("ID_WEEK_SEPARATOR");
    std::string text = Localizer::GetString("ID_WEEK_PREFIX");
    for (size_t i = 0; i < days.size(); ++i) text += (i == 0 ? "" : separator) + IntToWeekDay(days[i]);
    return text;
}

std::string IntToWeekDay(std::string_view weekday) {
    if (weekday == "0") return Localizer::GetString("ID_SUNDAY");
    // The comparison is by text, in which "10" also lies between "1" and "6", so the length must
    // be tested too.
    if (weekday.size() == 1 && weekday >= "1" && weekday <= "6")
        // "ID_1" is the figure 1.
        return Localizer::GetString("ID_WEEKDAY_" + std::string(weekday));
    Debug::LogError("No weekday for {0}", weekday);
    return "";
}

// True means only that the type is known. A bad parameter is logged by the called function and
// still gives true.
bool Navigate(eActivityNavType type, const std::string& parameter, int32_t activityId) {
    switch (type) {
        case eActivityNavType::FunctionId: FunctionOpen(parameter, activityId); return true;
        case eActivityNavType::NpcFind: NpcFind(parameter, activityId); return true;
        default: return false;
    }
}

void FunctionOpen(std::string_view parameter, int32_t activityid) {
    const auto id = ParseInt32(parameter);
    if (!id) return Debug::LogError("Activity NavParameter xxxxid (int)  is illegal {0}", activityid);
    const auto function = FuncTemplateManager::Instance().GetFunc(*id);
    if (!function) return Debug::LogError("Activity NavParameter xxxxid (int)  is illegal func {0}", activityid);
    // An empty parameter is passed as no value at all, and not as an empty text.
    FuncTemplateManager::OpenFunc(function->id, function->parameter.empty() ? Value() : Value(function->parameter));
}

void NpcFind(std::string_view parameter, int32_t activityid) {
    if (parameter.empty())
        return Debug::LogError("Activity NavParameter (xxxscene;xxxlocator)  is illegal {0}", activityid);
    const auto parts = Split(parameter, ';');
    // Exactly one semicolon is allowed: "mine;gate" has two parts, but "mine" and "mine;gate;left"
    // are refused.
    if (parts.size() != 2)
        return Debug::LogError("Activity NavParameter (xxxscene;xxxlocator) is illegal {0}", activityid);
    GetSceneHooks().travelToNpc(parts[0], parts[1]);
}

bool HasActivityCanGetReward() {
    return std::ranges::any_of(Dot::Object("tl_acs", GetPlayerData()), [](const Table::Entry& activity) {
        // Entries whose name isn't a number are skipped.
        const auto id = ParseInt32(activity.name);
        return id && ActivityCanGetReward(*id, activity.value);
    });
}

bool ActivityCanGetReward(int32_t activityid, const Value& activitydata) {
    // Activities with these ids only multiply rewards, so they have nothing to claim.
    const bool onlyMultiplies = activityid >= 1000 && activityid <= 1999;
    if (!activitydata.As<Table>() || onlyMultiplies) return false;
    const int32_t current = Dot::Integer("current", activitydata, 0);
    const auto isClaimable = [&](const auto& stage) {
        // A stage must be reached and claimed fewer than num times. With current 10, stage 10 and
        // num 2, it is claimable after 0 or 1 claims but not after 2. A missing count reads as 0.
        return current >= stage->stage && Dot::Integer("stages." + ToText(stage->id), activitydata, 0) < stage->num;
    };
    return std::ranges::any_of(EventTemplateManager::Instance().GetTimeLimitActivityStages(activityid), isClaimable);
}

bool IsTimeLimitActivityOpen(int32_t activityid) {
    const Table activity = Dot::Object("tl_acs." + ToText(activityid), GetPlayerData());
    const int32_t now = Time::Now();
    // The start belongs to the period and the end doesn't. For an unknown activity both are 0, so
    // it is closed.
    return Dot::Long("s", activity, 0) <= now && now < Dot::Long("e", activity, 0);
}

float GetTimeLimitActivityMul(int32_t activityid) {
    if (!IsTimeLimitActivityOpen(activityid)) return 1;
    const auto activity = EventTemplateManager::Instance().GetTimeLimitActivity(activityid);
    const auto percent = activity ? ParseInt32(activity->parameter1) : std::nullopt;
    // The parameter is a percentage: "150" gives 1.5. Dividing by a float keeps the fraction.
    return percent ? *percent / 100.f : 1;
}

}  // namespace game::ActivityUtil
