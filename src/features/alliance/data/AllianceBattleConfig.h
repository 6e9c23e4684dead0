#pragma once

#include "engine/base/system/DateTime.h"
#include "features/alliance/data/Nodes.h"

#include <optional>

namespace game {

/// The weekly schedule of the race battle, evaluated with the server's clock in the device's time zone. In each battle
/// window, members first enter the field; then the owner changes the formation; then the battle starts.
class AllianceBattleConfig : public UniformNode {
public:
    /// A time in the schedule. Month, Day and Week (0 is Sunday) are -1 for any.
    struct BattleTimeDefine {
        int32_t Hour = 0;
        int32_t Minute = 0;
        int32_t Second = 0;
        int32_t Month = -1;
        int32_t Day = -1;
        int32_t Week = -1;

        TimeSpan DayTs() const { return TimeSpan::FromSeconds(Hour * 3600.0 + Minute * 60.0 + Second); }
        bool IsAtCurDay() const;
    };

    /// A window in the schedule, including both ends.
    struct BattleTime {
        BattleTimeDefine Start;
        BattleTimeDefine End;

        bool GetIsMeetTime() const;
        bool GetIsAtCurDay() const { return Start.IsAtCurDay() || End.IsAtCurDay(); }
        bool GetIsSameDay() const;
        // Both are true if today is after the first and before the last day.
        bool GetIsAtWeekRegoin() const;
        bool GetIsAtDayRegoin() const;
        bool GetIsAtEnterTime(TimeSpan prepare) const;
        bool GetIsAtAdjustFormationTime(TimeSpan prepare, TimeSpan battle) const;
        TimeSpan GetStartBattleTimeSpan() const { return Start.DayTs(); }
    };

    struct CountDown {
        /// In the form "00:02:30".
        std::string text;
        bool isAdjustFormation = false;
        bool isStartBattle = false;
    };

    // The times of day that the countdown uses.
    TimeSpan StartTimeSpan;
    TimeSpan StartAdjustFormationTimeSpan;
    TimeSpan StartBattleTimeSpan;
    TimeSpan TargetTime;
    bool HasInitCountDown = false;
    bool IsStartBattle = false;

    // The time from a window's start to the end of the entry phase, and to the start of the battle.
    TimeSpan PrepareTimeTs;
    TimeSpan BattleTimeTs;
    /// The window in which alliances can apply.
    std::optional<BattleTime> DrawTime;
    int32_t ApplyNeedLiveness = 0;
    std::vector<BattleTime> QualifiersTimes;
    /// Quarter-final, semi-final and final.
    std::vector<BattleTime> FinalTimes;
    std::optional<BattleTime> DrawToEndTime;

    bool GetIsAtDrawTime() const { return DrawTime && DrawTime->GetIsMeetTime(); }
    bool GetIsAtDrawToEndRegoin() const { return DrawToEndTime && DrawToEndTime->GetIsMeetTime(); }
    bool GetIsAtQualifiersTime() const { return std::ranges::any_of(QualifiersTimes, &BattleTime::GetIsMeetTime); }
    bool GetIsAtFinalTime() const { return std::ranges::any_of(FinalTimes, &BattleTime::GetIsMeetTime); }
    bool GetIsAtQualifiersDay() const { return std::ranges::any_of(QualifiersTimes, &BattleTime::GetIsAtCurDay); }
    bool GetIsAtFinalDay() const { return std::ranges::any_of(FinalTimes, &BattleTime::GetIsAtCurDay); }
    bool GetIsAtEnterFieldTime() const;
    bool GetIsAtAdjustFieldTime() const;
    bool GetIsBattleOver() const;

    /// The localised name of the current round of the finals; empty outside the finals.
    std::string GetFinalStepName() const;
    /// Null if there is no battle window now.
    const BattleTime* GetCurBattleTime() const;
    /// Null if there are no qualifiers.
    const BattleTimeDefine* GetFirstBattleStartTime() const;

    void InitCountDownTime();
    CountDown GetCountDownStr();

    /// Parses "second minute hour day month weekday". Empty if fields are missing.
    static std::optional<BattleTimeDefine> CronToDateTimeDefine(const std::string& str);

    void OnUpdate(const Value& obj) override;
    void CleanUp() override {}
};

}  // namespace game
