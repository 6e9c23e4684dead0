/*
 * Decides whether an activity is open by comparing the local weekday and time with its windows.
 * The lookup by id collects the activity's weekdays and hours from EventTemplateManager, and the
 * longer IsTimeOk judges one window at a time from plain numbers.
 */
#include "gamedata/templates/progress/ActivityTimes.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Text.h"
#include "gamedata/templates/progress/EventTemplateManager.h"

#include <algorithm>

namespace game::ActivityUtil {

using namespace QZ;

std::optional<int32_t> ToTimeCode(std::string_view time) {
    return ParseInt32(Replace(time, ":", ""));
}

int32_t GetTimeCodeNow() {
    // Hours times 100 leaves two digits for the minutes, so codes sort like times: 9:05 is 905,
    // before 2105.
    const TimeSpan time = Time::LocalTimeOfDay();
    return time.Hours() * 100 + time.Minutes();
}

bool IsTimeOk(int32_t activity_id) {
    const EventTemplateManager& events = EventTemplateManager::Instance();
    const auto activity = events.GetSpecialActivity(activity_id);
    if (!activity) {
        Debug::LogError("SpecialActivityTemplate =null  activity_id={0}", activity_id);
        return false;
    }
    const int32_t weekday = Time::LocalWeek();
    const int32_t now = GetTimeCodeNow();
    return std::ranges::any_of(events.GetNormalActivityInstanceTemplates(activity_id), [&](const auto& window) {
        const auto start = ToTimeCode(window->s);
        const auto end = ToTimeCode(window->e);
        // A window with an unreadable time counts as closed; the others still count.
        return start && end && IsTimeOk(weekday, now, window->t, *start, *end, activity->open_time);
    });
}

bool IsTimeOk(int32_t curweek, int32_t curtime, int32_t t, int32_t s, int32_t e, std::string_view week) {
    // Weekdays have one digit, so searching the text is enough.
    const auto isListed = [&](int32_t day) { return week.find(ToText(day)) != std::string_view::npos; };
    if (t == 0) return s <= curtime && curtime <= e && isListed(curweek);
    if (s <= curtime && curtime <= 2359 && isListed(curweek)) return true;
    // After midnight the window belongs to the day it began. With s = 2200 and e = 130, Sunday at
    // 01:00 (day 0) is open if Saturday (6) is listed.
    const int32_t yesterday = curweek == 0 ? 6 : curweek - 1;
    return 0 <= curtime && curtime <= e && isListed(yesterday);
}

}  // namespace game::ActivityUtil
