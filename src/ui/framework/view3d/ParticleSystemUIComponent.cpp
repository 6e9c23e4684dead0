/*
 * Clones a template for each Play, fits the clone to the screen and destroys it in GiveBack. It
 * can begin on creation, on being enabled or at the start; the last two begin it only if nothing
 * is held yet, so that several flags together don't restart it.
 */
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

#include "core/runtime/Debug.h"
#include "core/util/ObjectTrees.h"
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(ParticleSystemUIComponent, fx, playOnStart, playOnEnable, stopOnDisable, position, rotation, scale,
                 scaleByAspect, isPlaceOutside)

/// 1 on a screen of 16:9.
static float GetAspectFactor() {
    // The casts keep the division from dropping the fraction: 1024 by 768 gives 1.333 * 0.5625 =
    // 0.75.
    const ScreenSize& screen = GetScreenSize();
    return static_cast<float>(screen.width) / static_cast<float>(screen.height) * 0.5625f;
}

ParticleSystem* ParticleSystemUIComponent::Take() {
    if (!fx) {
        QZ::Debug::LogError("ParticleSystemUIComponent.Play: fx is null");
        return nullptr;
    }
    const SceneObject& place = GetSceneObject();
    SceneObject& copy = Clone(fx->GetSceneObject(), isPlaceOutside ? nullptr : &GetSceneObject());
    copy.SetLocalScale(scale);
    // Without a parent, local and world positions are the same, so the object's world position
    // goes in and the field position isn't used.
    copy.SetLocalPosition(isPlaceOutside ? place.GetPosition() : position);
    copy.SetLocalAngles(rotation);
    if (scaleByAspect) {
        // This has to follow SetLocalScale, which would overwrite the factor on the copy itself.
        for (auto* system : copy.GetAllBelow<ParticleSystem>(Search::All)) {
            SceneObject& object = system->GetSceneObject();
            object.SetLocalScale(object.GetLocalScale() * GetAspectFactor());
        }
    }
    QZ::Util::SetLayerRecursive(&copy, place.GetLayer());
    return copy.Get<ParticleSystem>();
}

void ParticleSystemUIComponent::GiveBack(ParticleSystem& effect) {
    Destroy(&effect.GetSceneObject());
}

bool ParticleSystemUIComponent::IsPlaying() const {
    return mFX && mFX->IsPlaying();
}

bool ParticleSystemUIComponent::IsGoingOn() const {
    return IsPlaying() && mFX->IsAlive();
}

TaskHandle ParticleSystemUIComponent::Wait() {
    Play();
    // When Play has failed, IsGoingOn is false and the task ends without waiting.
    return StartTask([this]() -> Task {
        while (IsGoingOn()) co_await NextFrame();
    });
}

TaskHandle ParticleSystemUIComponent::WaitDuration(float inc) {
    Play();
    // The time is worked out once, when the task is made; it is 0 when there is nothing to play.
    return StartTask([seconds = mFX ? mFX->duration + inc : 0]() -> Task { co_await Seconds(seconds); });
}

void ParticleSystemUIComponent::OnEnabled() {
    Super::OnEnabled();
    if (playOnEnable && !mFX) Play();
}

void ParticleSystemUIComponent::OnStarted() {
    if (playOnStart && !mFX) Play();
}

void ParticleSystemUIComponent::OnFrame() {
    if (mFX && !mFX->loops && !IsGoingOn()) End();
}

void ParticleSystemUIComponent::OnDisabled() {
    if (stopOnDisable && mFX) Stop();
    else Super::OnDisabled();
}

}  // namespace game
