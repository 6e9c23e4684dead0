/*
 * Runs an endless task that glides the finger from its start pose to its end pose, swaps in the
 * pressing picture and starts again. Play stores the current picture and starts the task. Each
 * round begins with Rest, which restores that picture and the start pose, and Stop uses it too.
 * While the finger is hidden, the task only checks once a frame.
 */
#include "features/guide/mask/SpriteFingerAnim.h"

#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

DESCRIBE_MEMBERS(SpriteFingerAnim, originalPoint, endPoint, sprite, endSptName)

void SpriteFingerAnim::Play() {
    // Stopping first restores the normal picture; otherwise a Play during a press would store the
    // pressing picture as the original.
    Stop();
    _originalSptName = sprite->GetSpriteName();
    c_finger = QZ::Coroutines::Run(Loop());
}

void SpriteFingerAnim::Stop() {
    if (c_finger.IsRunning() && sprite && originalPoint) Rest();
    c_finger.Stop();
}

void SpriteFingerAnim::Rest() {
    SceneObject& finger = sprite->GetSceneObject();
    StopMotions(finger);
    sprite->SetSpriteName(_originalSptName);
    finger.SetPosition(originalPoint->GetPosition());
    finger.SetLocalAngles(originalPoint->GetLocalAngles());
    finger.SetLocalScale(originalPoint->GetLocalScale());
}

void SpriteFingerAnim::Move() {
    Rest();
    // In the parent's space, since the finger moves with the hole.
    SceneObject& finger = sprite->GetSceneObject();
    MoveTo(finger, endPoint->GetLocalPosition(),
           {.seconds = 1, .ease = Ease::OutCubic, .local = true, .inRealTime = true});
    TurnTo(finger, endPoint->GetLocalAngles(), {.seconds = 1, .local = true, .inRealTime = true});
    ScaleTo(finger, endPoint->GetLocalScale(), {.seconds = 1, .inRealTime = true});
}

void SpriteFingerAnim::AnimationEnd() {
    sprite->SetSpriteName(endSptName);
}

bool SpriteFingerAnim::IsShown() const {
    return sprite && sprite->GetSceneObject().IsActiveInTree();
}

Task SpriteFingerAnim::WaitWhileShown(float seconds) {
    const double end = GetClock().RealTime() + seconds;
    while (IsShown() && GetClock().RealTime() < end) co_await NextFrame();
}

Task SpriteFingerAnim::Loop() {
    while (true) {
        while (!IsShown()) co_await NextFrame();
        Move();
        // The motions take 1 s, so the picture changes shortly before they end. With the 0.2 s
        // below, a round lasts about 1.1 s.
        co_await WaitWhileShown(0.9f);
        if (IsShown()) AnimationEnd();
        co_await WaitWhileShown(0.2f);
        if (sprite) StopMotions(sprite->GetSceneObject());
    }
}

}  // namespace game
