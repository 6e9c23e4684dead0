/*
 * Runs one shared LoadingBar for timed actions and keeps it over a locator in the world.
 * StartActionProgress stores the locator and the caller's callback, then gives the bar Finish as
 * its own callback. When the bar reaches 100, Finish hides it and runs the caller's callback. The
 * static calls reach the component through the instance that OnCreated sets.
 */
#include "ui/common/progress/UIActionProgressBarManager.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"

namespace game {

DESCRIBE_MEMBERS(UIActionProgressBarManager, m_ProgressBar)

static Global<Ref<UIActionProgressBarManager>> instance;

void UIActionProgressBarManager::OnCreated() {
    *instance = this;
    GetSceneObject().SetActive(false);
}

void UIActionProgressBarManager::StartActionProgress(SceneObject* locator, int current, int next_weight, float time,
                                                     const QZ::Action<>& callback) {
    UIActionProgressBarManager* manager = instance->Get();
    if (!manager) return;
    manager->m_locator = locator;
    manager->m_FinishCallBack = callback;
    // Placed before it is shown, so that it doesn't appear at the last action's place.
    manager->FollowLocator();
    // Shown first: the bar may finish within the call.
    manager->GetSceneObject().SetActive(true);
    manager->m_ProgressBar->SetProgress(current, next_weight, time, {manager, &UIActionProgressBarManager::Finish});
}

void UIActionProgressBarManager::StopActionProgress() {
    UIActionProgressBarManager* manager = instance->Get();
    if (!manager) return;
    manager->m_locator = nullptr;
    manager->m_FinishCallBack = {};
    manager->GetSceneObject().SetActive(false);
}

void UIActionProgressBarManager::Finish() {
    // The callback may start the next action.
    const QZ::Action<> callback = m_FinishCallBack;
    // Must come before the callback, or it would hide the bar and clear the callback of an action
    // started there. It also empties m_FinishCallBack, hence the copy above.
    StopActionProgress();
    callback();
}

void UIActionProgressBarManager::FollowLocator() {
    const Camera* camera = Camera::GetMain();
    const auto* root = GetSceneObject().GetInParents<UIRoot>();
    // If one of these is lacking, the bar keeps its last position.
    if (!m_locator || !camera || !root) return;
    // Viewport coordinates run from 0 to 1, the root's from its centre: (0.75, 0.5) on a screen of
    // 1000 by 600 becomes (250, 0).
    const Vec2 fromCentre = Vec2(camera->WorldToViewport(m_locator->GetPosition())) - 0.5f;
    m_ProgressBar->GetSceneObject().SetLocalPosition(Vec3(fromCentre * root->GetScreenSize(), 1200));
}

}  // namespace game
