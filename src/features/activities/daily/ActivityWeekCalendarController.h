#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class Label;
}  // namespace engine

namespace game {

/// A timetable of the daily activities: a row for each start time, and a column for each day from Monday on.
class ActivityWeekCalendarController : public Component {
    DESCRIBE(ActivityWeekCalendarController, Component)
public:
    struct ActivityStartTime {
        /// Minutes since midnight.
        int32_t StartTime = 0;
        std::string StartTimeStr;
        std::vector<int32_t> m_ActivityIds;

        /// From Monday to Sunday.
        std::array<std::string, 7> ActivityNames() const;
    };

    /// The rows of the timetable. Each has eight labels: the time and the seven days.
    std::vector<Ref<SceneObject>> Lines;
    /// The empty title of the time column, then Monday to Sunday. Each label is a child of its column's header.
    std::vector<Ref<Label>> TitleLabels;
    Ref<SceneObject> CurrentLight;

    /// Sorted by time. Activities that run past midnight are left out.
    static std::vector<ActivityStartTime> GetStartTimes();

    void ShowUI(const std::vector<ActivityStartTime>& startTimes);
    void OnEnabled() override { ShowUI(GetStartTimes()); }

private:
    static void SetLine(const SceneObject& line, const ActivityStartTime& startTime);
    void HighlightToday();

    Ref<Label> highlighted;
};

}  // namespace game
