/*
 * Turns the server's cron-like schedule into time windows and tells from them which phase of the
 * battle it is now. OnUpdate parses the draw, qualifier and final windows; the phase checks look
 * up the open battle window and measure entry and formation change from its start. The countdown
 * copies that window's times once and then works from the copies, so a new schedule reaches it
 * only through another InitCountDownTime.
 */
#include "features/alliance/data/AllianceBattleConfig.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "features/alliance/data/Reading.h"

#include <ranges>

namespace game {

using namespace QZ;

namespace {

using BattleTime = AllianceBattleConfig::BattleTime;

/// Entering starts a few seconds after the window, so that the server has opened the field by then.
constexpr int kEntryDelaySeconds = 4;

// Unlike the date fields, clock fields have no value for "any": text that isn't a number is logged
// and becomes 0.
int32_t ParseClockField(const std::string& field, std::string_view name) {
    const auto number = ParseInt32(field);
    if (!number) Debug::LogWarning("timeDefine.{0}={1}", name, field);
    return number.value_or(0);
}

std::optional<BattleTime> ParseWindow(const Value& startText, const Value& endText) {
    if (!startText || !endText) return std::nullopt;
    const auto start = AllianceBattleConfig::CronToDateTimeDefine(startText.ToText());
    const auto end = AllianceBattleConfig::CronToDateTimeDefine(endText.ToText());
    if (!start || !end) return std::nullopt;
    // The window is kept, but GetIsAtDayRegoin rejects different months, so by date it is met only
    // on its first and last day.
    if (start->Month != end->Month) Debug::LogWarning("start.Month != end.Month");
    return BattleTime{*start, *end};
}

std::vector<BattleTime> ParseWindows(const Table& cron, const std::string& stage) {
    const List starts = Dot::Array(stage + "_start", cron);
    const List ends = Dot::Array(stage + "_end", cron);
    if (starts.Size() != ends.Size()) Debug::LogWarning("{0}StartArr.Count != {0}EndArr.Count", stage);
    std::vector<BattleTime> windows;
    for (size_t i = 0; i < starts.Size(); ++i) {
        const auto window = ParseWindow(starts[i], ends[i]);
        if (!window) continue;
        if (window->Start.Week != window->End.Week) Debug::LogWarning("startDefine.Week != endDefine.Week");
        windows.push_back(*window);
    }
    return windows;
}

std::string FormatClock(TimeSpan span) {
    return Format("{0:00}:{1:00}:{2:00}", span.Hours(), span.Minutes(), span.Seconds());
}

}  // namespace

bool AllianceBattleConfig::BattleTimeDefine::IsAtCurDay() const {
    if (Month < 0 && Day < 0 && Week < 0) return true;
    // The date or the weekday is enough. Unset fields are -1, which today's values never equal, so
    // they can't match by accident.
    return (Time::LocalMonth() == Month && Time::LocalDay() == Day) || Time::LocalWeek() == Week;
}

bool BattleTime::GetIsMeetTime() const {
    if (GetIsSameDay()) return GetIsAtCurDay() && Time::LocalInRange(Start.DayTs(), End.DayTs());
    // Over several days, the clock matters only on the outer ones. Friday 20:00 to Monday 10:00 is
    // met on Friday from 20:00, on Monday until 10:00, and all of Saturday and Sunday.
    if (Start.IsAtCurDay() && Time::LocalTimeOfDay() >= Start.DayTs()) return true;
    if (End.IsAtCurDay() && Time::LocalTimeOfDay() <= End.DayTs()) return true;
    return GetIsAtWeekRegoin() || GetIsAtDayRegoin();
}

// A day of the month takes precedence over the weekday. With neither, the window repeats daily and
// counts as one day.
bool BattleTime::GetIsSameDay() const {
    if (Start.Day >= 0) return End.Day == Start.Day;
    return Start.Week < 0 || End.Week == Start.Week;
}

bool BattleTime::GetIsAtWeekRegoin() const {
    if (Start.Week < 0 || End.Week < 0) return false;
    const int today = Time::LocalWeek();
    // Friday (5) to Monday (1) wraps: Saturday passes as 6 > 5 and Sunday as 0 < 1, so one
    // comparison is enough.
    const bool wrapsAround = End.Week < Start.Week;
    return wrapsAround ? today > Start.Week || today < End.Week : today > Start.Week && today < End.Week;
}

bool BattleTime::GetIsAtDayRegoin() const {
    return Start.Month == End.Month && Start.Day < Time::LocalDay() && Time::LocalDay() < End.Day;
}

bool BattleTime::GetIsAtEnterTime(TimeSpan prepare) const {
    // The delay shortens the entry phase: with a start at 20:00:00 and 120 seconds to prepare, it
    // runs from 20:00:04 to 20:02:00.
    const TimeSpan opening = Start.DayTs() + TimeSpan::FromSeconds(kEntryDelaySeconds);
    return GetIsAtCurDay() && Time::LocalInRange(opening, Start.DayTs() + prepare);
}

bool BattleTime::GetIsAtAdjustFormationTime(TimeSpan prepare, TimeSpan battle) const {
    return GetIsAtCurDay() && Time::LocalInRange(Start.DayTs() + prepare, Start.DayTs() + battle);
}

bool AllianceBattleConfig::GetIsAtEnterFieldTime() const {
    const BattleTime* window = GetCurBattleTime();
    return window && window->GetIsAtEnterTime(PrepareTimeTs);
}

bool AllianceBattleConfig::GetIsAtAdjustFieldTime() const {
    const BattleTime* window = GetCurBattleTime();
    return window && window->GetIsAtAdjustFormationTime(PrepareTimeTs, BattleTimeTs);
}

bool AllianceBattleConfig::GetIsBattleOver() const {
    const BattleTime* window = GetCurBattleTime();
    // The end's seconds are dropped. With an end at 20:30:59, the battle is over after 20:30:00,
    // although the window stays current until 20:30:59.
    return !window || Time::LocalTimeOfDay() > window->End.DayTs() - TimeSpan::FromSeconds(window->End.Second);
}

std::string AllianceBattleConfig::GetFinalStepName() const {
    static constexpr const char* kStepNames[] = {"ID_QUARTER_BATTLE", "ID_HALF_BATTLE", "ID_ALLIANCE_FINAL"};
    const auto window = std::ranges::find_if(FinalTimes, &BattleTime::GetIsMeetTime);
    if (window == FinalTimes.end()) return "";
    // The position in FinalTimes selects the round, so the windows must be in playing order. A
    // fourth one has no name.
    if (const auto step = window - FinalTimes.begin(); step < std::ssize(kStepNames))
        return Localizer::GetString(kStepNames[step]);
    Debug::LogWarning("alliancebattle stepName is empty");
    return "";
}

// Qualifiers take precedence if both stages are open. The result points into the vectors, so don't
// keep it past OnUpdate, which replaces them.
const BattleTime* AllianceBattleConfig::GetCurBattleTime() const {
    for (const auto* stage : {&QualifiersTimes, &FinalTimes}) {
        const auto window = std::ranges::find_if(*stage, &BattleTime::GetIsMeetTime);
        if (window != stage->end()) return &*window;
    }
    return nullptr;
}

const AllianceBattleConfig::BattleTimeDefine* AllianceBattleConfig::GetFirstBattleStartTime() const {
    return QualifiersTimes.empty() ? nullptr : &QualifiersTimes.front().Start;
}

void AllianceBattleConfig::InitCountDownTime() {
    const BattleTime* window = GetCurBattleTime();
    // HasInitCountDown isn't set here, so the next GetCountDownStr tries again.
    if (!window) return Debug::LogWarning("InitCountDownTime fail");
    HasInitCountDown = true;
    IsStartBattle = false;
    StartTimeSpan = window->GetStartBattleTimeSpan();
    StartAdjustFormationTimeSpan = StartTimeSpan + PrepareTimeTs;
    StartBattleTimeSpan = StartTimeSpan + BattleTimeTs;
    TargetTime = StartAdjustFormationTimeSpan;
}

// With a start at 20:00:00, 120 seconds to prepare and 300 to the battle, the target is 20:02:00
// and then 20:05:00. At 20:03:30 the text is "00:01:30"; after 20:05:00 it stays at zero.
AllianceBattleConfig::CountDown AllianceBattleConfig::GetCountDownStr() {
    if (!HasInitCountDown) InitCountDownTime();
    const TimeSpan now = Time::LocalTimeOfDay();
    const bool isAdjustFormation = now > StartAdjustFormationTimeSpan;
    if (isAdjustFormation) TargetTime = StartBattleTimeSpan;
    if (now <= StartBattleTimeSpan) return {FormatClock(TargetTime - now), isAdjustFormation, false};
    IsStartBattle = true;
    return {FormatClock({}), isAdjustFormation, true};
}

std::optional<AllianceBattleConfig::BattleTimeDefine> AllianceBattleConfig::CronToDateTimeDefine(
    const std::string& str) {
    constexpr size_t kFieldCount = 6;
    std::vector<std::string> fields;
    for (const auto field : std::views::split(str, ' ')) fields.emplace_back(field.begin(), field.end());
    if (fields.size() != kFieldCount) Debug::LogWarning("cronTable Str Length!=6");
    if (fields.size() < kFieldCount) return std::nullopt;

    // For example, "0 30 20 * * 6" gives 20:30:00 with Week 6, and -1 for Month and Day. Fields
    // after the sixth are ignored.
    const BattleTimeDefine define{.Hour = ParseClockField(fields[2], "Hour"),
                                  .Minute = ParseClockField(fields[1], "Minute"),
                                  .Second = ParseClockField(fields[0], "Second"),
                                  .Month = ParseInt32(fields[4]).value_or(-1),
                                  .Day = ParseInt32(fields[3]).value_or(-1),
                                  .Week = ParseInt32(fields[5]).value_or(-1)};
    if (define.Month > 0 && define.Day > 0 && define.Week >= 0)
        Debug::LogWarning("timeDefine.Month > 0 && timeDefine.Day > 0 && timeDefine.Week s={0}", str);
    return define;
}

void AllianceBattleConfig::OnUpdate(const Value& obj) {
    PrepareTimeTs = TimeSpan::FromSeconds(Dot::Integer("battle_interval.prepare", obj, 0));
    BattleTimeTs = TimeSpan::FromSeconds(Dot::Integer("battle_interval.battle", obj, 0));
    ReadField(obj, "needLiveness", ApplyNeedLiveness);

    const Table cron = Dot::Object("cron_interval", obj);
    DrawTime = ParseWindow(cron["draw_start"], cron["draw_end"]);
    if (DrawTime && DrawTime->Start.Day != DrawTime->End.Day)
        Debug::LogWarning("draw_startDefine.Day != draw_endDefine.Day");
    QualifiersTimes = ParseWindows(cron, "qualifiers");
    FinalTimes = ParseWindows(cron, "final");
    // Needs both results from above: it spans from the start of the draw to the end of the last
    // final.
    if (DrawTime && !FinalTimes.empty()) DrawToEndTime = BattleTime{DrawTime->Start, FinalTimes.back().End};
}

}  // namespace game
