/*
 * Shows the Saturday and Sunday gifts and claims the one whose day it is. GetStage maps a weekday
 * to a stage of the activity, and the slots, the buttons and the claim all rely on it. A click
 * marks the gift as claimed before the request is sent and takes the mark back if the claim fails.
 * The rewards are filled in once at the start, while the buttons are also refreshed whenever the
 * page is enabled.
 */
#include "features/welfare/WeekendAwardController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/welfare/WelfareManager.h"
#include "features/welfare/WelfareStages.h"
#include "features/welfare/screens/WelfareController.h"
#include "shell/util/values/Awards.h"

#include <optional>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WeekendAwardController, SatAward, SatBtn, SatBtnLabel, SundayAward, SundayBtn, SundayBtnLabel,
                 OnSatReceiveClick, OnSundayReceiveClick)

static constexpr int kSaturday = 6;
static constexpr int kSunday = 0;

/// Empty on weekdays, and if the table has no reward for the day.
static std::optional<RewardStageData> GetStage(int weekday) {
    if (weekday != kSaturday && weekday != kSunday) return {};
    const std::vector<RewardStageData> stages = ReadWelfareStages(WeekendAwardController::ActivityId);
    // The position in the table decides, not the stage number: the first stage is Saturday's, the
    // second Sunday's.
    const size_t index = weekday == kSaturday ? 0 : 1;
    // A result therefore has at least one award, which lets callers use Awards.front().
    if (index >= stages.size() || stages[index].Awards.empty()) return {};
    return stages[index];
}

static void ShowReward(UIShowItem& slot, int weekday) {
    const auto stage = GetStage(weekday);
    slot.GetSceneObject().SetActive(stage.has_value());
    if (!stage) return;
    if (stage->Awards.size() > 1)
        Debug::LogError("satData.reward_items.Count > 1 || sundayData.reward_items.Count > 1");
    slot.SetItemData(stage->Awards.front());
}

static void ShowButton(Button& button, Label& label, int weekday) {
    // GetReceiveable looks at today's stage, so its answer counts only for the button of today. On
    // Sunday, Saturday's button shows the text for a day that hasn't come, even if its gift was
    // claimed.
    const bool isToday = Time::LocalWeek() == weekday && GetStage(weekday);
    const bool isClaimable = isToday && WeekendAwardController::GetReceiveable();
    const char* todaysText = isClaimable ? "ID_RECEIVE_AWARD" : "ID_BUTTON_LABEL_HAD_PULL";
    label.SetText(Localizer::GetString(isToday ? todaysText : "ID_TIME_NO_ARRIVAL"));
    button.SetClickable(isClaimable);
}

bool WeekendAwardController::GetReceiveState(int32_t id) {
    return GetPrizeFlag("weekend_reward." + ToText(id));
}

bool WeekendAwardController::GetReceiveable() {
    const auto stage = GetStage(Time::LocalWeek());
    return stage && !GetReceiveState(stage->Id);
}

void WeekendAwardController::OnStarted() {
    ShowReward(*SatAward, kSaturday);
    ShowReward(*SundayAward, kSunday);
}

void WeekendAwardController::UpdateButtons() {
    ShowButton(*SatBtn, *SatBtnLabel, kSaturday);
    ShowButton(*SundayBtn, *SundayBtnLabel, kSunday);
}

void WeekendAwardController::OnSatReceiveClick() {
    OnReceive(kSaturday);
}

void WeekendAwardController::OnSundayReceiveClick() {
    OnReceive(kSunday);
}

void WeekendAwardController::OnReceive(int weekday) {
    const auto stage = GetStage(weekday);
    if (!stage) return;
    const std::string flag = "weekend_reward." + ToText(stage->Id);
    // UpdateButtons reads this flag, so setting it first disables the button while the claim is
    // under way.
    SetPrizeFlag(flag);
    UpdateButtons();
    // The flag and the reward are copied because the answer may come after the page is gone. The
    // flag is still corrected then; only the button update needs the page.
    const auto onAnswer = [page = Ref(this), flag, reward = stage->Awards.front()](bool success) {
        if (success) GameUtils::ShowAwardMsg(reward);
        else SetPrizeFlag(flag, false);
        if (page) page->UpdateButtons();
        WelfareController::RefreshRedPoints();
    };
    WelfareManager::Instance().ReceiveWeekendAward(stage->Id, onAnswer);
}

}  // namespace game
