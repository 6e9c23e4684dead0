/*
 * Builds a weekly timetable from the activity templates and writes it into labels that already
 * exist. GetStartTimes groups the activities by start time, ActivityNames spreads one group over
 * the days, and ShowUI fills the rows and marks today's column. The data counts weekdays from
 * Sunday but the columns start on Monday, so ActivityNames and HighlightToday both convert.
 */
#include "features/activities/daily/ActivityWeekCalendarController.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/progress/EventTemplateManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ActivityWeekCalendarController, Lines, TitleLabels, CurrentLight)

using ActivityStartTime = ActivityWeekCalendarController::ActivityStartTime;

constexpr int kDaysInWeek = 7;

// Splits the code into hours and minutes: 2105 gives 21 * 60 + 5 = 1265. A text that is no time is
// logged and counts as 0, which sorts its row to the top.
static int32_t ParseMinutes(const std::string& time) {
    const auto code = ActivityUtil::ToTimeCode(time);
    if (!code) Debug::LogError("activity.s.Split error ={0}", time);
    return code ? *code / 100 * 60 + *code % 100 : 0;
}

std::array<std::string, 7> ActivityStartTime::ActivityNames() const {
    std::array<std::string, kDaysInWeek> cells;
    for (const int32_t id : m_ActivityIds) {
        const auto activity = EventTemplateManager::Instance().GetSpecialActivity(id);
        if (!activity) continue;
        for (int weekday = 0; weekday < kDaysInWeek; ++weekday) {
            // Searching for the digit is enough, because weekdays have only one.
            if (activity->open_time.find(ToText(weekday)) == std::string::npos) continue;
            // Sunday, 0, goes to (0 + 6) % 7 = 6, the last cell; Monday, 1, goes to 0.
            std::string& cell = cells[(weekday + kDaysInWeek - 1) % kDaysInWeek];
            cell += (cell.empty() ? "" : "\n") + activity->display_name;
        }
    }
    return cells;
}

std::vector<ActivityStartTime> ActivityWeekCalendarController::GetStartTimes() {
    std::vector<ActivityStartTime> rows;
    for (const auto& instance : EventTemplateManager::Instance().GetNormalActivityInstances()) {
        if (instance->t == 1) continue;
        auto row = std::ranges::find(rows, instance->s, &ActivityStartTime::StartTimeStr);
        // Inserting may move the rows in memory, so the iterator is replaced by the one that
        // insert returns.
        if (row == rows.end()) row = rows.insert(row, {ParseMinutes(instance->s), instance->s, {}});
        row->m_ActivityIds.push_back(instance->activity_id);
    }
    std::ranges::stable_sort(rows, {}, &ActivityStartTime::StartTime);
    return rows;
}

void ActivityWeekCalendarController::ShowUI(const std::vector<ActivityStartTime>& startTimes) {
    ShowFirst(Lines, std::ssize(startTimes));
    // Start times beyond the number of Lines are not shown.
    for (size_t i = 0; i < std::min(Lines.size(), startTimes.size()); ++i) SetLine(*Lines[i], startTimes[i]);
    HighlightToday();
}

void ActivityWeekCalendarController::SetLine(const SceneObject& line, const ActivityStartTime& startTime) {
    const std::vector<Label*> labels = line.GetAllBelow<Label>(Search::All);
    const auto names = startTime.ActivityNames();
    labels.at(0)->SetText(startTime.StartTimeStr);
    for (size_t day = 0; day < names.size(); ++day) labels.at(day + 1)->SetText(names[day]);
}

// The previous title gets its normal colour back from the new one, so that has to happen before
// the new one turns yellow.
void ActivityWeekCalendarController::HighlightToday() {
    // Index 0 is the title of the time column, so Sunday becomes 7.
    Label& title = *TitleLabels.at(Time::LocalWeek() == 0 ? kDaysInWeek : Time::LocalWeek());
    if (&title == highlighted.Get()) return;
    // The screen may have been open since yesterday.
    if (highlighted) highlighted->SetColour(title.GetColour());
    highlighted = &title;
    title.SetColour(GameColorValue::Yellow_Color);
    CurrentLight->SetParent(title.GetSceneObject().GetParent(), false);
}

}  // namespace game
