/*
 * Works out the war's stage by comparing the clock with the stage ends of the current week; Tick
 * stores it in one value that all instances share, so TimeNow needs no instance.
 */
#include "features/legion/war/ZVLegionWarTimeLine.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVLegionWarTimeLine)

static Global<LegionWarTimeLine> currentStage;

LegionWarTimeLine ZVLegionWarTimeLine::TimeNow() {
    return *currentStage;
}

DateTime ZVLegionWarTimeLine::GetWeekFirstDayMon() {
    const DateTime now = Time::LocalNow();
    // Counts back to Monday: Sunday is 0 and gives (0 + 6) % 7 = 6 days, Monday is 1 and gives 0.
    return now.Date() - TimeSpan::FromDays((now.DayOfWeek() + 6) % 7);
}

int64_t ZVLegionWarTimeLine::TimeNowBeginTime() const {
    const auto stage = static_cast<size_t>(TimeNow());
    return stage < LegionWarTimeStamps.size() ? LegionWarTimeStamps[stage] : 0;
}

void ZVLegionWarTimeLine::Tick() {
    lastTick = Time::Now();
    const DateTime monday = GetWeekFirstDayMon();
    LegionWarTimeStamps.clear();
    for (const ZVLegionWarTime& time : TestLegionRankData::LegionWarTimes()) {
        // Day 0 is Monday: day 2 at 20:30:00 gives ((48 + 20) * 60 + 30) * 60 = 246600 seconds.
        const int32_t seconds = ((time.day * 24 + time.hour) * 60 + time.minute) * 60 + time.second;
        LegionWarTimeStamps.push_back((monday + TimeSpan::FromSeconds(seconds)).ToUtc().ToUnixSeconds());
    }
    // Takes the first end still ahead, so a stage is over at the very second of its end. After the
    // last one, the index equals the table's size.
    const auto next = std::ranges::find_if(LegionWarTimeStamps, [this](int64_t end) { return lastTick < end; });
    *currentStage = static_cast<LegionWarTimeLine>(next - LegionWarTimeStamps.begin());
}

void ZVLegionWarTimeLine::OnFrame() {
    if (Time::Now() != lastTick) Tick();
}

}  // namespace game
