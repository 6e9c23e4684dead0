/*
 * Drives the three red points of a tabbed activity screen. Gaining focus recomputes all three, and
 * an OnActivityPageEvent recomputes a single one or closes the screen, so the pages need no
 * reference to it. Whether a point shows is asked of the activities' own code each time; nothing
 * is remembered here.
 */
#include "features/activities/ActivityController.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "features/activities/ActivityEvents.h"
#include "features/activities/daily/NormalActivityLogic.h"
#include "features/activities/limited/GrowPlanController.h"
#include "features/common/ActivityUtil.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(ActivityController, TimeLimitRedPoint, GrowPlanRedPoint, NormalRedPoint, m_Cube)

void ActivityController::OnCreated() {
    Super::OnCreated();
    EventManager::AddListener(this, &ActivityController::OnActivityPageEventFunc);
}

void ActivityController::OnFocus() {
    Super::OnFocus();
    // Rewards can be claimed in a window above this screen, so the points are computed again on
    // each focus and not just once in OnCreated.
    UpdateLimitActivityRedPoint();
    UpdateGrowPlanRedPoint();
    UpdateNormalActivityRedPoint();
    m_Cube->SetActive(true);
}

void ActivityController::OnBlur() {
    Super::OnBlur();
    m_Cube->SetActive(false);
}

Task ActivityController::OnRemoveFromStack() {
    // The wait comes first, so that the object still exists while the base class takes the screen
    // off the stack.
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void ActivityController::OnActivityPageEventFunc(const OnActivityPageEvent& evt) {
    using State = OnActivityPageEvent::eActivityPageState;
    switch (evt.state) {
        case State::Close: return Close();
        case State::UpdateLimitActivityRedPoint: return UpdateLimitActivityRedPoint();
        case State::UpdateGlowPlanRedPoint: return UpdateGrowPlanRedPoint();
        case State::UpdateNormalRedPoint: return UpdateNormalActivityRedPoint();
    }
}

void ActivityController::UpdateLimitActivityRedPoint() {
    TimeLimitRedPoint->SetActive(ActivityUtil::HasActivityCanGetReward());
}

void ActivityController::UpdateGrowPlanRedPoint() {
    GrowPlanRedPoint->SetActive(GrowPlanController::GetRedpointEnabled());
}

void ActivityController::UpdateNormalActivityRedPoint() {
    NormalRedPoint->SetActive(NormalActivityLogic::GetHaveChestReward());
}

}  // namespace game
