/*
 * Keeps one spinner screen for all who wait, by counting them: the first Show places it and the
 * last Hide closes it. The screen starts invisible and fades in only after its delay, so quick
 * answers show nothing.
 */
#include "ui/framework/screens/LoadingSpinner.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/widgets/UITweenActivator.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UILoadingSpinner, delayTime)

namespace {

struct Spinner {
    int users = 0;
    Ref<UILoadingSpinner> screen;

    void Close() {
        users = 0;
        // Emptied before closing, so a Show during the fade-out places a new screen.
        UILoadingSpinner* closed = std::exchange(screen, nullptr).Get();
        if (!closed) return;
        // Behind a loading screen it only waits in the queue, and has nothing to fade out.
        const bool isOpen = UIStack::Instance() && UIStack::Instance()->IsStacked(*closed);
        if (isOpen) UIStack::Close(*closed);
        else engine::Destroy(&closed->GetSceneObject());
    }
};
Global<Spinner> spinner;

constexpr int kFadeGroup = 1;

}  // namespace

void LoadingSpinner::Show() {
    auto* ui = UIHierarchyHelper::Instance();
    // The user is counted even if nothing can be placed, so that the matching Hide still fits.
    if (spinner->users++ > 0 || spinner->screen || !ui) return;
    SceneObject* placed =
        ui->LoadAndPlace("UI/GlobalUI_Elements/UI_LoadingSpinner", eUIType::NewPanel, ScreenSide::Center, true);
    spinner->screen = placed->Get<UILoadingSpinner>();
}

void LoadingSpinner::Hide() {
    if (spinner->users == 0) return Debug::LogWarning("LoadingSpinner Hide too many times");
    if (--spinner->users == 0) spinner->Close();
}

void LoadingSpinner::Destroy() {
    if (spinner->users > 0) spinner->Close();
}

Task UILoadingSpinner::OnAddToStack() {
    UITweenActivator(GetSceneObject(), kFadeGroup, true).ResetToBeginning();
    fadeIn = StartTask(FadeInWithDelay());
    co_await Super::OnAddToStack();
}

Task UILoadingSpinner::FadeInWithDelay() {
    co_await Seconds(delayTime);
    UITweenActivator(GetSceneObject(), kFadeGroup, true).PlayForward();
    hasStarted = true;
}

Task UILoadingSpinner::OnRemoveFromStack() {
    // Otherwise a delay that runs out now would start the fade in again while the screen closes.
    fadeIn.Stop();
    UITweenActivator fade(GetSceneObject(), kFadeGroup, true);
    // Before the delay is over the tweens still stand at their beginning, and there is nothing to
    // reverse.
    if (hasStarted) fade.PlayReverse();
    while (fade.IsRunning()) co_await NextFrame();
    co_await Super::OnRemoveFromStack();
}

}  // namespace game
