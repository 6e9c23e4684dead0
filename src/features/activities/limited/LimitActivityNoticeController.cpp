/*
 * Collects the notices of the player's time-limited activities and shows them in a list. Pop
 * decides whether to open the screen and passes the notices and the close callback as menu data,
 * which SetMenuData unpacks. Closing stores the player's choice to hide the notice and then runs
 * the callback, so a caller can continue its own sequence whether or not the screen appeared.
 */
#include "features/activities/limited/LimitActivityNoticeController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/device/Settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ActivityNoticeCellController, TitleLabel, TimeLabel, ContentLabel, AwardTitleLabel, Items)
DESCRIBE_MEMBERS(ActivityNoticeDynamicScroll)
DESCRIBE_MEMBERS(LimitActivityNoticeController, Scroll, CloseNoticeBtn, OnCloseHintBtnClick)

namespace {

constexpr char kLastCheckKey[] = "ActivityNotice.TimeSpan";
// A missing value counts as 1, so the notice is enabled until the player hides it.
constexpr char kEnabledKey[] = "ActivityNotice.Enabled";

// Month, day and time are passed separately so that the translated text sets their order. 5 March,
// 9:07 local time gives "03", "05" and " 09:07".
std::string FormatDate(int32_t seconds) {
    const DateTime date = Time::FromPosixTime(seconds).ToLocal();
    return Localizer::Format("ID_TIME_FORMAT", date.Format("MM"), date.Format("dd"), date.Format(" HH:mm"));
}

std::vector<ActivityNoticeData> CollectNotices() {
    using namespace GameColorValue;
    std::vector<ActivityNoticeData> notices;
    for (const auto& [key, entry] : Dot::Object("tl_acs", GetPlayerData())) {
        // The keys of tl_acs are activity ids. A key that isn't a number becomes 0, and entries
        // without a template or a notice text are skipped.
        const auto activity = EventTemplateManager::Instance().GetTimeLimitActivity(ParseInt32(key).value_or(0));
        if (!activity || activity->notice_content.empty()) continue;
        notices.push_back({
            .SortOrder = Dot::Integer("sort_order", entry, 0),
            .Title = activity->title,
            .Time =
                Format("{0} - {1}", FormatDate(Dot::Integer("s", entry, 0)), FormatDate(Dot::Integer("e", entry, 0))),
            .Content = GetFormatColorStr(Yellow_Str, Localizer::GetString("ID_ACITVITY_CONTENT")) +
                       GetFormatColorStr(Yellow_Light_Str, activity->notice_content),
            .Awards = activity->awards,
        });
    }
    // The highest sort order comes first, and equal ones keep their order: 3, 7, 3 becomes 7,
    // first 3, second 3.
    std::ranges::stable_sort(notices, std::greater(), &ActivityNoticeData::SortOrder);
    return notices;
}

}  // namespace

void ActivityNoticeCellController::Fill(const ActivityNoticeData& data) {
    TitleLabel->SetText(data.Title);
    TimeLabel->SetText(data.Time);
    ContentLabel->SetText(data.Content);
    SetShown(AwardTitleLabel, !data.Awards.empty());
    UIShowItem::Fill(Items, data.Awards);
}

bool LimitActivityNoticeController::ActivityNoticeEnabled() {
    // The old time must be read before it is overwritten. Calendar dates are compared, not 24
    // hours: a check at 23:59 and the next at 00:01 are on different days. The first check of a
    // day gives true whatever kEnabledKey holds.
    const int32_t lastCheck = GetSettings().GetInt(kLastCheckKey, -1);
    GetSettings().SetInt(kLastCheckKey, Time::Now());
    const bool isNewDay = lastCheck < 0 || Time::FromPosixTime(lastCheck).ToLocal().Date() < Time::LocalNow().Date();
    return isNewDay || GetSettings().GetInt(kEnabledKey, 1) > 0;
}

void LimitActivityNoticeController::Pop(const Action<>& closeCallback) {
    if (!ActivityNoticeEnabled()) return closeCallback();
    const std::vector<ActivityNoticeData> notices = CollectNotices();
    if (notices.empty()) return closeCallback();
    GlobalMenuManager::Instance()->Open(
        "LimitActivityNoticeUI", Table{{"datas", Value::Of(notices)}, {"closeCallback", Value::Of(closeCallback)}},
        true);
}

void LimitActivityNoticeController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // The types must match exactly what Pop wrapped. If a value is missing, the list or the
    // callback stays as it was.
    if (const auto* notices = Dot::Find("datas", param).As<std::vector<ActivityNoticeData>>())
        Scroll->SetDataItems(*notices);
    if (const auto* callback = Dot::Find("closeCallback", param).As<Action<>>()) m_CloseCallback = *callback;
}

void LimitActivityNoticeController::OnCloseHintBtnClick() {
    // Changes only the mark on the screen; the setting is written when the notice is closed.
    m_ActivityNoticeEnabled = !m_ActivityNoticeEnabled;
    CloseNoticeBtn->SetActive(!m_ActivityNoticeEnabled);
}

void LimitActivityNoticeController::OnCancelButtonClick() {
    if (!m_ActivityNoticeEnabled) GetSettings().SetInt(kEnabledKey, 0);
    // Taken out of the member first, so that the callback runs only once even if cancel is called
    // again, and doesn't depend on the controller after the base class has closed it.
    const Action<> callback = std::exchange(m_CloseCallback, {});
    Super::OnCancelButtonClick();
    callback();
}

Task LimitActivityNoticeController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

}  // namespace game
