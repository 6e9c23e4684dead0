/*
 * Fills the page of seven login gifts and claims them. Show joins the activity's stages, the login
 * day count and the claimed flags, and hands one stage to each item. A tap in an item sends that
 * stage's id through WelfareManager; success sets the flag that GetReceiveState reads, failure
 * restores the button. GetReceiveable works from the same count and flags without an open page.
 */
#include "features/welfare/SevendayAwardController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/ActivityRules.h"
#include "features/welfare/WelfareManager.h"
#include "features/welfare/WelfareStages.h"
#include "features/welfare/screens/WelfareController.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/util/values/Awards.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SevendayAwardItem, Items, Btn, BtnLabel, DayOrderLabel, OnReceiveBtnClick)
DESCRIBE_MEMBERS(SevendayAwardController, Items, ScrollView)

static constexpr int32_t kDays = 7;
static constexpr int32_t kDaysInView = 4;

void SevendayAwardItem::SetUI(const RewardStageData& data) {
    StageDta = data;
    UIShowItem::Fill(Items, data.Awards);
    DayOrderLabel->SetText(Localizer::Format("ID_WELFARE_DAY", data.Stage));
    ActivityRules::SetReceiveBtnState(*Btn, *BtnLabel, data.ReceiveState);
}

void SevendayAwardItem::OnReceiveBtnClick() {
    // Only the button changes here. StageDta keeps its old state, so the copy in the callback can
    // restore the button if the claim fails.
    ActivityRules::SetReceiveBtnState(*Btn, *BtnLabel, eReceiveState::have);
    // The callback has no owner, since the flag must be set even if the screen was closed in the meantime.
    WelfareManager::Instance().ReceiveSevendayAward(StageDta.Id, [item = Ref(this), stage = StageDta](bool success) {
        if (!success) {
            if (item) item->SetUI(stage);
            return;
        }
        // The manager merges the reply after this callback, so without this line GetReceiveState
        // could still return false during the refresh below.
        SetPrizeFlag("sevenday_reward." + ToText(stage.Id));
        GameUtils::ShowAwardMsg(stage.Awards);
        WelfareController::RefreshRedPoints();
    });
}

int32_t SevendayAwardController::LoginDayCount() {
    int32_t days = 0;
    if (!DataLookupsCache::Instance().SearchDataByID("user_prize_data.daily_login.login_day_count", days))
        Debug::LogWarning("SearchDataByID sevenday login_day_count fail");
    return days;
}

bool SevendayAwardController::GetReceiveState(int32_t day) {
    // Stage ids must be the activity id plus two digits for the day. Day 2 gives 600102, the same
    // key that the click handler builds from stage.Id.
    return GetPrizeFlag(Format("sevenday_reward.{0}{1:D2}", ActivityId, day));
}

bool SevendayAwardController::GetReceiveable() {
    const int32_t days = std::min(LoginDayCount(), kDays);
    for (int32_t day = 1; day <= days; ++day) {
        if (!GetReceiveState(day)) return true;
    }
    return false;
}

void SevendayAwardController::OnStarted() {
    Show();
    ScrollView->ResetPosition();
    if (LoginDayCount() > kDaysInView) ScrollView->SetDragAmount(0, 1);
}

void SevendayAwardController::Show() {
    const std::vector<RewardStageData> stages = ReadWelfareStages(ActivityId);
    const int32_t loginDays = LoginDayCount();
    for (int32_t day = 1; day <= std::ssize(Items); ++day) {
        const auto found = std::ranges::find(stages, day, &RewardStageData::Stage);
        // A day that the table lacks still gets a stage with its number, so its label is set
        // although it has no awards.
        RewardStageData stage = found == stages.end() ? RewardStageData{.Stage = day} : *found;
        if (!stage.Awards.empty() && day <= loginDays)
            stage.ReceiveState = GetReceiveState(day) ? eReceiveState::have : eReceiveState::can;
        Items[day - 1]->SetUI(stage);
    }
}

}  // namespace game
