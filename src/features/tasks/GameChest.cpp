/*
 * Fills a chest's widgets from a reward stage and switches its look with the receive state.
 */
#include "features/tasks/GameChest.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(GameChest, Bg, Open, UnOpen, Light, Value)

void GameChest::SetUI(RewardStageData stage) {
    StageData = std::move(stage);
    if (Value) Value->SetText(StageData.Stage);
    UpdateReceiveState(StageData.ReceiveState);
}

void GameChest::UpdateReceiveState(eReceiveState state) {
    using enum eReceiveState;
    StageData.ReceiveState = state;
    // Any other value is stored, but the widgets keep the look they had.
    if (state != can && state != cannot && state != have) return;
    UnOpen->SetActive(state != have);
    Open->SetActive(state == have);
    Light->SetActive(state == can);
}

}  // namespace game
