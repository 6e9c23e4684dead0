/*
 * Fills the rewards list once the screen is on the stack, and destroys the screen when it leaves.
 */
#include "features/battle/rewards/BlitzResultController.h"

#include "engine/base/Describe.h"
#include "features/battle/rewards/CampaignRewardsList.h"
#include "features/guide/GuideManager.h"

namespace game {

DESCRIBE_MEMBERS(BlitzResultController, m_CampaignRewardsList, OnCancel)

Task BlitzResultController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // The screen may have been closed during the wait above.
    if (IsOpen()) StartTask(m_CampaignRewardsList->SetRewards());
}

void BlitzResultController::OnCancel() {
    // Stopped before clearing, so that SetRewards can't add to the emptied list.
    StopTasks();
    m_CampaignRewardsList->Clear();
    Close();
}

void BlitzResultController::ExcuteGuideStep() {
    GuideManager::Instance().Excute(GetSceneObject());
}

Task BlitzResultController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

}  // namespace game
