/*
 * Turns the time windows of daily activities into list cells that show whether the player can
 * join. Each window is evaluated once in Init, which resolves the activity, converts the times and
 * stores the flags. Fill later copies that data into a cell and draws it, with ShowTimes and
 * ShowCondition writing the coloured lines. The time flag stays as Init left it, while Fill checks
 * level and alliance again, so an open list picks up a new time only after another Init.
 */
#include "features/activities/daily/NormalActivityScroll.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/ActivityRules.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"

#include <string_view>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NormalActivityScrollItem, m_NameLabel, m_LivenessLabel, m_TimeLabel, m_DateLabel, m_Condition,
                 m_TimesLabel, m_ActivityIcon, m_ActivityButton, m_FinishTip)
DESCRIBE_MEMBERS(NormalActivityScroll)

using Localizer::GetString;

/// Formats a caption and a value, in green if the condition is met, otherwise in red.
static std::string Describe(const std::string& captionId, const std::string& value, bool isMet) {
    // Only the value is coloured, because "[-]" ends the colour. A met condition gives the caption
    // followed by "[00FF00]value[-]".
    return Format("{0} {1}{2}[-]", GetString(captionId), isMet ? "[00FF00]" : "[FF0000]", value);
}

/// Escort and robbery both show the sum of their liveness.
static int32_t GetLiveness(const SpecialActivityTemplate& activity) {
    constexpr int32_t kEscort = 9005, kRobbery = 9006;
    // With a liveness of 10 for 9005 and 15 for 9006, both cells show 25. If the partner isn't in
    // the tables, the activity's own liveness is shown alone.
    if (activity.id != kEscort && activity.id != kRobbery) return activity.liveness;
    const auto other = EventTemplateManager::Instance().GetSpecialActivity(activity.id == kEscort ? kRobbery : kEscort);
    return activity.liveness + (other ? other->liveness : 0);
}

void NormalActivityScrollItemData::Init(const NormalActivityInstanceTemplate& entry, int32_t curweek, int32_t curtime) {
    *this = {.id = entry.id, .activity_id = entry.activity_id, .t = entry.t, .s = entry.s, .e = entry.e};
    // The assignment above has reset the remaining fields to their defaults, so an unknown
    // activity leaves every flag false and the date empty.
    activity = EventTemplateManager::Instance().GetSpecialActivity(activity_id);
    if (!activity) return;
    date = activity->open_time;
    // The codes and the date must be set before IsTimeOk, which reads them from the members. A
    // text that can't be converted counts as 0.
    s_i = ActivityUtil::ToTimeCode(s).value_or(0);
    e_i = ActivityUtil::ToTimeCode(e).value_or(0);
    is_timeok = IsTimeOk(curweek, curtime);
    is_levelok = NormalActivityScrollItem::IsLevelOK(*activity);
    is_allianceok = NormalActivityScrollItem::IsAllianceOK(*activity);
    is_conditionok = is_timeok && is_levelok && is_allianceok;
}

bool NormalActivityScrollItemData::IsTimeOk(int32_t curweek, int32_t curtime) const {
    return ActivityUtil::IsTimeOk(curweek, curtime, t, s_i, e_i, date);
}

bool NormalActivityScrollItem::IsLevelOK(const SpecialActivityTemplate& activity) {
    return BalanceResourceUtil::GetUserLevel() >= activity.level;
}

bool NormalActivityScrollItem::IsAllianceOK(const SpecialActivityTemplate& activity) {
    return !activity.need_alliance || AllianceUtil::IsJoinedAlliance();
}

bool NormalActivityScrollItem::IsFinish(const SpecialActivityTemplate& activity) {
    // The record is looked up by id, as in "user_prize_data.liveness.activity.9005". A missing
    // entry reads as 0, which means not finished.
    return Dot::Integer(Format("user_prize_data.liveness.activity.{0}", activity.id), GetPlayerData(), 0) > 0;
}

void NormalActivityScrollItem::Fill(const NormalActivityScrollItemData& data) {
    Data = data;
    if (!Data.activity) return;
    const SpecialActivityTemplate& activity = *Data.activity;
    // Level and alliance are read afresh here instead of from the stored flags, so a level gained
    // since Init already enables the button.
    m_ActivityButton->SetClickable(Data.is_timeok && IsLevelOK(activity) && IsAllianceOK(activity));
    SetShown(m_ActivityButton, activity.nav_type != eActivityNavType::None);
    m_ActivityIcon->SetSpriteName(activity.icon);
    // The tint follows the time alone. A missing level or alliance disables the button but leaves
    // the icon white.
    m_ActivityIcon->SetColour(Data.is_timeok ? Colour::white : Colour{1, 0, 1, 1});
    m_NameLabel->SetText(activity.display_name);
    m_LivenessLabel->SetText(Localizer::Format("ID_ACTIVITY_LIVENESS", GetLiveness(activity)));
    m_FinishTip->SetActive(IsFinish(activity));
    // An activity with 0 times has no count to show, so the label is hidden although its text is
    // still set.
    SetShown(m_TimesLabel, activity.times > 0);
    m_TimesLabel->SetText(
        Format("{0} {1}/{2}", GetString("ID_TIMES"), ActivityRules::GetFightTimes(activity.id), activity.times));
    ShowTimes();
    ShowCondition(activity);
}

void NormalActivityScrollItem::ShowTimes() {
    std::string hours = Format("{0}-{1}{2}", Data.s, Data.t == 0 ? "" : GetString("ID_DATE_NEXT_DAY"), Data.e);
    // Equal ends mean a full day only if the window runs into the next day: "05:00" to "05:00"
    // with t = 1 is all day, but with t = 0 it stays "05:00-05:00".
    if (Data.t != 0 && Data.s == Data.e) hours = GetString("ID_DATE_ALL_DAY");
    m_TimeLabel->SetText(Describe("ID_ACTIVITY_TIME", hours, Data.is_timeok));
    // Hours and weekdays share one flag, so on a wrong weekday the hours are red too.
    m_DateLabel->SetText(Describe("ID_DATE_PREFIX", ActivityUtil::TransferTime(Data.date), Data.is_timeok));
}

void NormalActivityScrollItem::ShowCondition(const SpecialActivityTemplate& activity) {
    // There is one label for two conditions, and the alliance takes precedence. The level then
    // isn't shown, though Fill still requires it for the button.
    if (activity.need_alliance)
        return m_Condition->SetText(
            Describe("ID_CONDITION_PREFIX", GetString("ID_NORMAL_ACTIVITY_IN_ALLIACE"), IsAllianceOK(activity)));
    m_Condition->SetText(Describe("ID_CONDITION_PREFIX", Format("{0}>={1}", GetString("ID_LEVEL"), activity.level),
                                  IsLevelOK(activity)));
}

}  // namespace game
