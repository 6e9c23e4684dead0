/*
 * Runs one fade as a coroutine: in, callback, wait for hideFlag, out. ShowMask and HideMask take
 * an enabled tween as a fade under way and then do nothing. The object is active only from
 * ShowMask until the fade out ends, and switching it off also lifts the input block through
 * OnDisabled.
 */
#include "ui/framework/screens/ScreenTransitionMask.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/ui/motion/TweenKinds.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

DESCRIBE_MEMBERS(ScreenTransitionMask, TweenAlpha)

static Global<Ref<ScreenTransitionMask>> instance;

ScreenTransitionMask* ScreenTransitionMask::Instance() {
    return instance->Get();
}

void ScreenTransitionMask::OnStarted() {
    *instance = this;
    TweenAlpha->ResetToBeginning();
    TweenAlpha->SetEnabled(false);
    GetSceneObject().SetActive(false);
}

void ScreenTransitionMask::ShowMask(const QZ::Action<>& onShowMaskTransitionComplete, bool autoPlayHideMaskTranstion) {
    if (TweenAlpha->IsEnabled()) return;
    GetSceneObject().SetActive(true);
    StartTask(Play(onShowMaskTransitionComplete, autoPlayHideMaskTranstion));
}

void ScreenTransitionMask::HideMask() {
    if (!TweenAlpha->IsEnabled()) hideFlag = true;
}

Task ScreenTransitionMask::Play(QZ::Action<> onCovered, bool hidesItself) {
    constexpr float kSeconds = 1000;
    co_await NextFrame();
    InputBlockerManager::Instance().Block(InputBlockReason::SCREEN_TRANSITION_MASK, kSeconds);
    TweenAlpha->PlayForward();
    while (TweenAlpha->IsEnabled()) co_await NextFrame();
    // Set before the callback runs, so that a HideMask from inside the callback counts, while a
    // flag left over from an earlier run doesn't.
    hideFlag = hidesItself;
    // The mask must go, whatever happens there.
    Guarded(GetLogName(), onCovered);
    while (!hideFlag) co_await NextFrame();
    TweenAlpha->PlayReverse();
    while (TweenAlpha->IsEnabled()) co_await NextFrame();
    GetSceneObject().SetActive(false);
}

void ScreenTransitionMask::OnDisabled() {
    InputBlockerManager::Instance().UnBlock(InputBlockReason::SCREEN_TRANSITION_MASK);
}

}  // namespace game
