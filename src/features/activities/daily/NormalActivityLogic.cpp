/*
 * Runs the page of daily activities and its chests. On start it either asks the server for data or
 * draws from what is already there; both ways lead to UpdateUI, which fills the rows and the
 * chests from the templates and the player's data. OnFrame rebuilds only the rows, whenever the
 * minute changes. Chest states are worked out anew by GetChestStages, which also answers
 * GetHaveChestReward, so the red point and the chests follow the same rule.
 */
#include "features/activities/daily/NormalActivityLogic.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Action.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/activities/ActivityEvents.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/daily/NormalActivityScroll.h"
#include "features/common/ActivityUtil.h"
#include "features/guide/GuideManager.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/login/Account.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LivenessChest, Bg, Open, UnOpen, Light, Value)
DESCRIBE_MEMBERS(NormalActivityLogic, m_NameLabel, m_RefreshLabel, m_GetDataRequest, m_GetDataDeltaTime,
                 m_NormalActivityScroll, m_ChestRoot, m_LivenessProgressBar, m_Chests, Join, OnChestClick)

namespace {

constexpr int32_t kChestActivity = 6003;

int32_t GetLiveness() {
    return Dot::Integer("user_prize_data.liveness.curr", GetPlayerData(), 0);
}

std::vector<RewardStageData> GetChestStages() {
    std::vector<RewardStageData> chests;
    for (const auto& stage : EventTemplateManager::Instance().GetTimeLimitActivityStages(kChestActivity)) {
        const bool isTaken =
            Dot::Bool(Format("user_prize_data.liveness_reward.{0}", stage->id), GetPlayerData(), false);
        // Liveness is compared first, so a chest counts as taken only if its threshold is reached.
        // For a stage of 60, a liveness of 45 gives cannot; 60 gives can, or have once the reward
        // is marked as taken.
        const eReceiveState state = GetLiveness() < stage->stage ? eReceiveState::cannot
                                    : isTaken                    ? eReceiveState::have
                                                                 : eReceiveState::can;
        chests.push_back({stage->id, stage->stage, ActivityRules::GetAwards(*stage), state});
    }
    return chests;
}

/// The activity that the tutorial is about to point at; 0 if there is none.
int32_t GetGuidedActivity() {
    // There may be no pending step, so it is tested before its view is read.
    const auto step = GetPendingGuideStep();
    return step && step->view.find("ActivityView") != std::string::npos ? step->GetActivity() : 0;
}

/// The sort order of activities: those with plays left, those without a limit, those with no plays left.
int RankByPlays(const SpecialActivityTemplate& activity) {
    // An activity with times 3 ranks 0 after two fights and 2 after three; with times 0 it has no
    // limit and ranks 1.
    if (activity.times <= 0) return 1;
    return ActivityRules::GetFightTimes(activity.id) < activity.times ? 0 : 2;
}

}  // namespace

void LivenessChest::SetUI(RewardStageData data) {
    StageData = std::move(data);
    Value->SetText(Localizer::GetString("ID_LIVENESS") + ToText(StageData.Stage));
    UpdateReceiveState(StageData.ReceiveState);
}

void LivenessChest::UpdateReceiveState(eReceiveState state) {
    constexpr float kGrey = 95 / 255.f;
    // Kept in StageData too, because OnChestClick passes that to the reward window, which enables
    // its button by this state.
    StageData.ReceiveState = state;
    const Colour colour = state == eReceiveState::cannot ? Colour{kGrey, kGrey, kGrey, 1} : Colour::white;
    if (Bg) Bg->SetColour(colour);
    UnOpen->SetColour(colour);
    SetShown(UnOpen, state != eReceiveState::have);
    Open->SetActive(state == eReceiveState::have);
    Light->SetActive(state == eReceiveState::can);
}

// Needs no page, so the red point can be worked out while none exists.
bool NormalActivityLogic::GetHaveChestReward() {
    return std::ranges::count(GetChestStages(), eReceiveState::can, &RewardStageData::ReceiveState) > 0;
}

std::vector<NormalActivityScrollItemData> NormalActivityLogic::GetRows() {
    std::vector<NormalActivityScrollItemData> rows;
    for (const auto& entry : EventTemplateManager::Instance().GetNormalActivityInstances()) {
        NormalActivityScrollItemData row;
        row.Init(*entry, Time::LocalWeek(), ActivityUtil::GetTimeCodeNow());
        // Rows without an activity must go, because the sort below dereferences it.
        if (row.activity) rows.push_back(std::move(row));
    }
    const int32_t guided = GetGuidedActivity();
    std::ranges::stable_sort(rows, {}, [guided](const NormalActivityScrollItemData& row) {
        // False sorts before true, so the guided activity leads, even if it can't be joined now.
        // Then come those whose condition is met, then the rank by plays, then s_i. The sort is
        // stable, so full ties keep the order of the templates.
        return std::tuple(row.activity_id != guided, !row.is_conditionok, RankByPlays(*row.activity), row.s_i);
    });
    return rows;
}

void NormalActivityLogic::OnCreated() {
    m_LivenessProgressBar->SetValue(0);
    // Hidden until UpdateChest knows whether there are any stages.
    m_ChestRoot->SetActive(false);
    m_GetDataRequest->onResponse.Add(this, &NormalActivityLogic::OnRequestData);
}

void NormalActivityLogic::OnStarted() {
    // Static and kept per account, so that reopening the page doesn't start the count again.
    static Global<int32_t> LastGetDataTime(Lifetime::Account);
    if (ActivityRules::TakeFetchTurn(*LastGetDataTime, m_GetDataDeltaTime)) RequestData();
    else UpdateUI();
}

// shownTime starts at -1, which is no time of day, so the first frame fills the rows even while a
// fetch is still under way.
void NormalActivityLogic::OnFrame() {
    // Activities open and close at full minutes, and the open ones come first.
    if (shownTime != ActivityUtil::GetTimeCodeNow()) ShowRows();
}

void NormalActivityLogic::ShowRows() {
    shownTime = ActivityUtil::GetTimeCodeNow();
    m_NormalActivityScroll->SetDataItems(GetRows());
}

void NormalActivityLogic::RequestData() {
    m_GetDataRequest->SendWith({});
}

void NormalActivityLogic::OnRequestData(Lumox::Response& response) {
    m_GetDataRequest->CheckResponse(response);
    // If the server refused, the data from the login is still shown.
    if (!response.fatal && !response.dropped) UpdateUI();
}

void NormalActivityLogic::UpdateUI() {
    m_NameLabel->SetText(Localizer::GetString("ID_ACTIVITY_NORMAL_NAME"));
    m_RefreshLabel->SetText(Localizer::GetString("ID_ACTIVITY_REFESH") + "5:00");
    ShowRows();
    UpdateChest();
}

void NormalActivityLogic::UpdateChest() {
    const std::vector<RewardStageData> stages = GetChestStages();
    for (size_t i = 0; i < m_Chests.size(); ++i) {
        // The label's parent is switched, which hides the whole chest when there are more chests
        // than stages.
        m_Chests[i].Value->GetSceneObject().GetParent()->SetActive(i < stages.size());
        if (i < stages.size()) m_Chests[i].SetUI(stages[i]);
    }
    // The last stage's threshold is the full bar, so the stages have to come in ascending order.
    // With a last stage of 120, a liveness of 45 fills 0.375 of it.
    const int32_t full = stages.empty() ? 0 : stages.back().Stage;
    m_LivenessProgressBar->SetValue(full > 0 ? float(GetLiveness()) / float(full) : 0);
    m_ChestRoot->SetActive(!stages.empty());
}

void NormalActivityLogic::Join(NormalActivityScrollItem* row) {
    const auto activity = row->Data.activity;
    if (!activity) return;
    // Checked again at the click, as the window may have closed since the rows were built.
    if (!row->Data.IsTimeOk(Time::LocalWeek(), ActivityUtil::GetTimeCodeNow()))
        return ShowMessage(ActivityRules::kActivityHasEnded);
    // The screen closes only if the navigation reports success; ActivityController receives the
    // event.
    if (ActivityUtil::Navigate(activity->nav_type, activity->nav_parameter, activity->id))
        OnActivityPageEvent::Raise(OnActivityPageEvent::eActivityPageState::Close);
}

void NormalActivityLogic::OnChestClick(int index) {
    // Holds the index, not a reference to the chest, and runs only after the server has confirmed
    // the claim.
    const Action<> onClaimed{this, [this, index] { m_Chests[index].UpdateReceiveState(eReceiveState::have); }};
    // Chests open in any state; for one that can't be claimed, the window merely shows the
    // contents with its button disabled.
    GlobalMenuManager::Instance()->Open("ActivityRewardUI", Table{{"data", Value::Of(m_Chests.at(index).StageData)},
                                                                  {"callback", Value::Of(onClaimed)}});
}

}  // namespace game
