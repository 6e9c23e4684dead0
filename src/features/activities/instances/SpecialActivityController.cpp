/*
 * Runs the screen of a special activity, from choosing the activity to filling its level cells.
 * SetMenuData passes an id to the SpecialActivityLogic on the same scene object, and OnAddToStack
 * then calls UpdateUI, so the id has to be set first. UpdateUI works out whether the activity is
 * open and how many fights are left, and hands both to the labels and to each level cell. The
 * chosen id also lives in the player's data until the player cancels, which lets the screen
 * restore itself.
 */
#include "features/activities/instances/SpecialActivityController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Widget.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/instances/SpecialActivityItem.h"
#include "features/common/ActivityUtil.h"
#include "features/guide/GuideManager.h"
#include "gamedata/BattleType.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterConstants.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <limits>
#include <optional>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SpecialActivityLogic, bgTexture, m_ActivityTimeLabel, m_ActivityNumLabel, m_ActivityNameLabel,
                 m_ActivityDescLabel, itemList, scrollView)
DESCRIBE_MEMBERS(SpecialActivityController)

constexpr char kViewName[] = "SpecialActivity";
// SetActivityId writes this entry, SetMenuData reads it when there is no parameter, and
// OnCancelButtonClick clears it.
constexpr char kShownActivityPath[] = "special_activity.curActivityId";

int32_t SpecialActivityLogic::GetFightTimes(int32_t activityId) {
    return ActivityRules::GetFightTimes(activityId);
}

void SpecialActivityLogic::SetActivityId(int32_t id) {
    m_ActivityId = id;
    DataLookupsCache::Instance().CacheData(kShownActivityPath, id);
}

void SpecialActivityLogic::UpdateUI() {
    const auto activity = EventTemplateManager::Instance().GetSpecialActivity(m_ActivityId);
    if (!activity) return;
    m_ActivityNameLabel->SetText(activity->display_name);
    m_ActivityDescLabel->SetText(activity->desc);
    // The windows must be parsed before IsAllTimeOk and ShowAvailability, which both read
    // m_TimeCondition.
    ParseStartTime(activity->start_end_time);

    const bool isOpen = IsAllTimeOk(activity->open_time);
    // An activity with 0 times has no limit. The largest integer stands for that, so the later
    // check for fewer than one remaining fight never blocks it.
    const int32_t leftTimes =
        activity->times != 0 ? activity->times - GetFightTimes(m_ActivityId) : std::numeric_limits<int32_t>::max();
    ShowAvailability(*activity, isOpen, leftTimes);
    ShowLevels(*activity, isOpen, leftTimes);

    using BuddyAttributesManager::AttributeColor, BuddyAttributesManager::eRaceAttribute;
    // For other battle types the background keeps its colour.
    if (activity->battle_type == eBattleType::ExpSpringBattle) bgTexture->SetColour(AttributeColor(eRaceAttribute(1)));
    if (activity->battle_type == eBattleType::TreasuryBattle) bgTexture->SetColour(AttributeColor(eRaceAttribute(4)));
}

// An empty or illegal text leaves m_TimeCondition untouched. On a new component that is the empty
// list, which counts as open.
void SpecialActivityLogic::ParseStartTime(const std::string& text) {
    if (text.empty()) return;
    const Value windows = JSON::ParseOrNone(text, "an activity's times");
    if (windows.As<List>()) m_TimeCondition = *windows.As<List>();
    else Debug::LogError("Time Condition is illegal {0}", text);
}

// One matching window is enough. The windows differ in their hours, but the same weekdays apply to
// all of them. A start or end that gives no time code is taken as 0.
bool SpecialActivityLogic::IsAllTimeOk(const std::string& weekdays) const {
    const auto isInside = [&](const Value& window) {
        const auto read = [&](const char* name) {
            return ActivityUtil::ToTimeCode(Dot::String(name, window, "0")).value_or(0);
        };
        return ActivityUtil::IsTimeOk(Time::LocalWeek(), ActivityUtil::GetTimeCodeNow(), Dot::Integer("t", window, 0),
                                      read("s"), read("e"), weekdays);
    };
    return m_TimeCondition.Empty() || std::ranges::any_of(m_TimeCondition, isInside);
}

void SpecialActivityLogic::ShowAvailability(const SpecialActivityTemplate& activity, bool isOpen, int32_t leftTimes) {
    SetShown(m_ActivityNumLabel, isOpen);
    SetShown(m_ActivityTimeLabel, !isOpen);
    // Without a limit the text is empty, because leftTimes then holds only the placeholder
    // maximum.
    m_ActivityNumLabel->SetText(
        activity.times != 0 ? Localizer::GetString("ID_SPECIAL_ACTIVITY_LEFT_NUM") + ToText(leftTimes) : "");
    if (isOpen) return;
    // Element 0 exists here: an empty list counts as open, so the method has already returned.
    // Only the first window's start is announced, even if there are several.
    const std::string opening =
        ActivityUtil::TransferTime(activity.open_time) + " " + Dot::String("s", m_TimeCondition[0], "0:00");
    m_ActivityTimeLabel->SetText(Localizer::Format("ID_SPECIAL_ACTIVITY_TIME", opening));
}

void SpecialActivityLogic::ShowLevels(const SpecialActivityTemplate& activity, bool isOpen, int32_t leftTimes) {
    std::vector<SpecialActivityScrollItemData> levels;
    // An index is kept rather than a pointer, because push_back can move the elements.
    std::optional<size_t> hardest;
    for (const auto& level : EventTemplateManager::Instance().GetSpecialActivityLevels(m_ActivityId)) {
        levels.push_back({.id = level->id,
                          .activityid = level->activity_id,
                          .icon = level->icon,
                          .difficulty = level->difficulty,
                          .level = level->level,
                          .istimeok = isOpen,
                          .islevelok = BalanceResourceUtil::GetUserLevel() >= level->level,
                          .battleType = activity.battle_type,
                          .leftTimes = leftTimes});
        // The comparison is strict, so the first of several open levels with the same difficulty
        // wins. The index is valid because the level has just been added.
        if (levels.back().IsOpen() && (!hardest || level->difficulty > levels[*hardest].difficulty))
            hardest = levels.size() - 1;
    }
    // The mark is set after the loop, once the winner is final, and before the cells copy their
    // data below.
    if (hardest) levels[*hardest].isShowFx = true;

    // The number of cells is fixed. Surplus cells are hidden, and levels beyond the last cell
    // aren't shown.
    for (size_t i = 0; i < itemList.size(); ++i) {
        SetShown(itemList[i], i < levels.size());
        if (i < levels.size()) itemList[i]->SetItemData(levels[i]);
    }

    constexpr size_t kItemsInView = 3;
    scrollView->ResetPosition();
    // An empty optional compares less than any number, so nothing is scrolled if no level is open.
    // Otherwise index 3 of 5 levels gives 3 / 4 = 0.75. The divisor can't be 0, since an index of
    // 3 needs at least four levels.
    if (hardest >= kItemsInView) scrollView->SetDragAmount(float(*hardest) / float(levels.size() - 1), 0, false);
}

void SpecialActivityController::SetMenuData(const Value& param) {
    // A parameter that isn't a number becomes 0 and is ignored below, so it neither changes the
    // current activity nor overwrites the stored id.
    const int32_t id =
        param ? ParseInt32(param.ToText()).value_or(0) : Dot::Integer(kShownActivityPath, GetPlayerData(), 0);
    if (id >= 1) GetSceneObject().Get<SpecialActivityLogic>()->SetActivityId(id);
}

Task SpecialActivityController::OnAddToStack() {
    // The view is registered and filled before the base class is awaited, so the content is in
    // place when the base class adds the screen.
    GlobalMenuManager::PushCache(kViewName);
    GetSceneObject().Get<SpecialActivityLogic>()->UpdateUI();
    co_await Super::OnAddToStack();
}

Task SpecialActivityController::OnRemoveFromStack() {
    // The base class must finish its removal before the object destroys itself.
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void SpecialActivityController::OnCancelButtonClick() {
    // Only cancelling forgets the activity and the cached view. Other ways of leaving, such as
    // into a battle, keep both for the return.
    DataLookupsCache::Instance().CacheData(kShownActivityPath, Value());
    GlobalMenuManager::RemoveCache(kViewName);
    Close();
}

void SpecialActivityController::ExcuteGuideStep() {
    GuideManager::Instance().Excute(GetSceneObject());
}

}  // namespace game
