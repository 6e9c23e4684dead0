/*
 * Shows m_Rating at the end of the first frame, whatever IsWon says, and calls
 * onShownAnimCompleted after m_ContinueCanClickDelay more seconds.
 */
#include "features/battle/results/RobRatingDialogYQ.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(RobRatingDialogYQ, m_Rating, m_ContinueCanClickDelay)

void RobRatingDialogYQ::OnEnabled() {
    GetSceneObject().SetLocalScale(Vec3(1));
    m_Rating->SetActive(false);
    StartTask(DoShownVictoryAnimation());
}

Task RobRatingDialogYQ::DoShownVictoryAnimation() {
    co_await EndOfFrame();
    m_Rating->SetActive(true);
    co_await Seconds(m_ContinueCanClickDelay);
    onShownAnimCompleted();
}

}  // namespace game
