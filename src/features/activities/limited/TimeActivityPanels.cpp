/*
 * Holds the screen for one time-limited activity and the logic of its page types. SetActivity
 * gives a page its id and calls UpdateUI, which combines the activity's template with the player's
 * entry under tl_acs. Joining checks the end time and then navigates away. On the exchange page a
 * claim runs from the row through the request to the reply, which announces the rewards and
 * refreshes the page; changes in the observed data refresh it too.
 */
#include "features/activities/limited/TimeActivityPanels.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/ActivityEvents.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/limited/TimeActivityStageRows.h"
#include "features/common/ActivityUtil.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/textures/DialogueTextureCmp.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TimeActivityItemController)
DESCRIBE_MEMBERS(TimeActivityTypeLogic, m_ActivityId, m_EndTimeLabel, OnRuleButtonClick)
DESCRIBE_MEMBERS(TimeActivityDoubleTypeLogic, m_NumLabel, m_Texture, m_HeadIconName, m_RewardStringFormat,
                 OnJoinButtonClick)
DESCRIBE_MEMBERS(TimeActivityMessageTypeLogic, m_TitleLabel, m_Param1Label, m_Param2Label, m_Texture, m_HeadIconName,
                 m_ShowItems)
DESCRIBE_MEMBERS(TimeActivityExchangeTypeLogic, m_TitleLabel, m_CurrentValueLabel, m_TotalValueLabel, m_Scroll,
                 m_ServerRequest, OnJoinButtonClick, OnGetRewardClick)
DESCRIBE_MEMBERS(TimeActivityExchangeDataLookup, m_TimeActivityExchangeTypeLogic)

using PageState = OnActivityPageEvent::eActivityPageState;

Task TimeActivityItemController::OnAddToStack() {
    // The back key only calls OnCancelButtonClick on screens that have a back button.
    if (!backButton) backButton = &SceneObject::Create("Back", &GetSceneObject()).Add<Button>();
    co_await Super::OnAddToStack();
}

void TimeActivityItemController::OnCancelButtonClick() {
    Super::OnCancelButtonClick();
    OnActivityPageEvent::Raise(PageState::Close);
}

void TimeActivityTypeLogic::SetActivity(int32_t id) {
    // An id already set on the page wins: if it holds 12, SetActivity(30) keeps 12. UpdateUI runs
    // in either case.
    if (m_ActivityId == 0) m_ActivityId = id;
    UpdateUI();
}

// Returns a copy, with default fields if the id is unknown, so callers need no null check and can
// alter the texts without touching the shared template.
TimeLimitActivityTemplate TimeActivityTypeLogic::GetActivity() const {
    const auto activity = EventTemplateManager::Instance().GetTimeLimitActivity(m_ActivityId);
    return activity ? *activity : TimeLimitActivityTemplate();
}

const Value& TimeActivityTypeLogic::GetEntry() const {
    return Dot::Find(Format("tl_acs.{0}", m_ActivityId), GetPlayerData());
}

void TimeActivityTypeLogic::ShowEndTime(const std::string& prefix) {
    const int32_t end = Dot::Integer("e", GetEntry(), 0);
    // An end of 0 means that the entry or its "e" is missing; the label then keeps its text.
    if (m_EndTimeLabel && end != 0)
        m_EndTimeLabel->SetText(prefix + Time::FromPosixTime(end).ToLocal().Format("yyyy-MM-dd HH:mm:ss"));
}

bool TimeActivityTypeLogic::Join() {
    // The activity counts as ended from the exact second of its end. A missing entry gives 0 and
    // so counts as ended too, which leads to a refresh of the activities instead of navigation.
    if (Time::Now() >= Dot::Integer("e", GetEntry(), 0)) {
        AskToConfirm(ActivityRules::kActivityHasEnded, {},
                     [] { EventManager::Raise(RefreshTimeLimitActivityEvent{}); });
        return false;
    }
    const TimeLimitActivityTemplate activity = GetActivity();
    ActivityUtil::Navigate(activity.nav_type, activity.nav_parameter, m_ActivityId);
    return true;
}

void TimeActivityTypeLogic::OnRuleButtonClick() {
    // Here parameter2 names the rules text, while the message page shows the same field in a
    // label. Activities without it open nothing.
    const std::string rulesId = GetActivity().parameter2;
    if (!rulesId.empty()) OpenGuarded("RuleUIView", TimeActivityDoubleTypeLogic::GetLocalizeString(rulesId));
}

std::string TimeActivityDoubleTypeLogic::GetLocalizeString(const std::string& text) {
    // Lets the data hold either a text id or the finished text: "ID_RULES" is looked up, "Double
    // gold" is returned unchanged.
    return text.starts_with("ID_") ? Localizer::GetString(text) : text;
}

void TimeActivityDoubleTypeLogic::UpdateUI() {
    m_Texture->SetSpriteName(m_HeadIconName);
    // The format has a placeholder for parameter1: "x{0}" with 2 gives "x2".
    if (m_NumLabel) m_NumLabel->SetText(Format(GetLocalizeString(m_RewardStringFormat), GetActivity().parameter1));
    ShowEndTime();
}

void TimeActivityDoubleTypeLogic::OnJoinButtonClick() {
    // The page closes only if Join has navigated; for an ended activity it stays open under the
    // message.
    if (Join()) OnActivityPageEvent::Raise(PageState::Close);
}

void TimeActivityMessageTypeLogic::UpdateUI() {
    TimeLimitActivityTemplate activity = GetActivity();
    // The titles mark a line break with a slash and an n. Each pass replaces these two characters
    // with one, so the loop ends.
    for (size_t at; (at = activity.title.find("/n")) != std::string::npos;) activity.title.replace(at, 2, "\n");
    m_Texture->SetSpriteName(m_HeadIconName);
    if (m_TitleLabel) m_TitleLabel->SetText(activity.title);
    if (m_Param1Label) m_Param1Label->SetText(activity.parameter1);
    if (m_Param2Label) m_Param2Label->SetText(activity.parameter2);
    ShowEndTime();

    if (m_ShowItems.empty()) return;
    const auto stages = EventTemplateManager::Instance().GetTimeLimitActivityStages(m_ActivityId);
    // Only the first stage's awards are shown. Without stages an empty list is still passed on, so
    // that the items are filled from it rather than left as they were.
    UIShowItem::Fill(m_ShowItems, stages.empty() ? std::vector<ShowItemData>() : ActivityRules::GetAwards(*stages[0]));
}

void TimeActivityExchangeTypeLogic::UpdateUI() {
    // OnLookupUpdate can call this before SetActivity has supplied an id.
    if (m_ActivityId == 0) return;
    const int32_t current = Dot::Integer("current", GetEntry(), 0), total = Dot::Integer("total", GetEntry(), 0);
    if (m_CurrentValueLabel) m_CurrentValueLabel->SetText(current);
    if (m_TotalValueLabel) m_TotalValueLabel->SetText(total);
    m_TitleLabel->SetText(GetActivity().title);
    ShowEndTime(Localizer::GetString("ID_ACTIVITY_END_PREFIX"));
    m_Scroll->ShowStages(m_ActivityId, Dot::Find("stages", GetEntry()), current, total);
    // Raised on each refresh, so a claim updates the red point without an event of its own.
    OnActivityPageEvent::Raise(PageState::UpdateLimitActivityRedPoint);
}

void TimeActivityExchangeTypeLogic::OnGetRewardClick(TimeActivityExchangeTypeScrollItem* row) {
    // Kept until the reply, because the row may show another stage by then. A row without a stage
    // sends nothing.
    claimedStage = row->Data.stage_template;
    if (!claimedStage) return;
    m_ServerRequest->onResponse = {this, &TimeActivityExchangeTypeLogic::OnGetReward};
    m_ServerRequest->SendWith({m_ActivityId, claimedStage->id});
}

void TimeActivityExchangeTypeLogic::OnGetReward(Lumox::Response& response) {
    if (!response.sucessful) return ShowFailure(response);
    // A successful reply without a table ends here, with neither messages nor a refresh.
    if (!response.result.As<Table>()) return;
    for (const ItemStruct& item : claimedStage->reward_items) ShowOneItemMessage(item.id, item.quantity, item.type);
    UpdateUI();
    IgnoreSecondTap(0.3f);
}

// Chooses the message by type, and for "res" by id: 500 of "gold" shows kGotGold with 500. Heroes
// and hero shards share one message. An unknown resource is logged, while other types are passed
// over silently.
void TimeActivityExchangeTypeLogic::ShowOneItemMessage(const std::string& id, int32_t count, const std::string& type) {
    constexpr int32_t kGotItem = 901032, kGotGold = 901033, kGotDiamonds = 901034, kGotHero = 902035, kGotExp = 902041;
    if (type == "gaminventory" || type == "hero" || type == "heroshard") {
        return ShowMessage(type == "gaminventory" ? kGotItem : kGotHero,
                           {{"0", GameItemUtil::GetNameWithColor(id, type)}, {"1", count}});
    }
    if (type != "res") return;
    if (id == "hc") ShowMessage(kGotDiamonds, {{"0", count}});
    else if (id == "gold") ShowMessage(kGotGold, {{"0", count}});
    else if (id == "exp") ShowMessage(kGotExp, {{"0", count}});
    else Debug::LogWarning("Message Not Support for {0}", id);
}

void TimeActivityExchangeDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    // An empty value is ignored, so the page keeps its last state when the data is removed.
    if (value) m_TimeActivityExchangeTypeLogic->UpdateUI();
}

}  // namespace game
