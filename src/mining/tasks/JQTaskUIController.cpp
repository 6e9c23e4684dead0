/*
 * Shows the banked boost time both as a number of hours and as a partly filled bar. Both are
 * worked out afresh from the player data when the screen joins the stack and on each
 * ActivateBuffEvent.
 */
#include "mining/tasks/JQTaskUIController.h"

#include "characters/control/ControlEvents.h"
#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "mining/MineUtil.h"
#include "shell/events/EventManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(JQTaskUIController, GainBarUIGrid, GainTimeLabel, MaxTimes, OnActivateGainBtnClick)

int32_t JQTaskUIController::GetBankedHours() {
    return MineUtil::Read<int32_t>("player.buffPool.duration") / MineUtil::kSecondsPerHour;
}

Task JQTaskUIController::OnAddToStack() {
    EventManager::AddListener<ActivateBuffEvent>({this, [this](auto&) { UpdateBuffTime(); }});
    UpdateBuffTime();
    co_await Super::OnAddToStack();
}

void JQTaskUIController::UpdateBuffTime() {
    const int32_t hours = GetBankedHours();
    GainTimeLabel->SetText(QZ::Localizer::Format("ID_Task_Keep_Time", hours));
    // Dividing as float keeps the fraction that integer division would lose: with MaxTimes 7 and
    // ten segments, 3 hours give about 4.3, so 4 segments are shown.
    const int32_t filled = MineUtil::Truncate(float(hours) / float(MaxTimes) * float(GainBarUIGrid.size()));
    ShowFirst(GainBarUIGrid, filled);
}

void JQTaskUIController::OnActivateGainBtnClick() {
    GlobalMenuManager::Instance()->Open("JQActivateGainUI");
}

}  // namespace game
