/*
 * Runs a slow motion by driving the global clock's scale and the radial blur together. Start
 * lowers the scale, Update eases it back, and Stop clears both; secondsLeft above 0 marks the
 * effect as running.
 */
#include "combat/tree/FinalBlow.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/fighter/Combatant.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "render/post/PostFXManager.h"
#include "render/settings/RenderGlobals.h"

namespace game {

constexpr float kSlowness = 0.5f;

void FinalBlow::Start(const Combatant& target, float playerSpeed) {
    // A move has changed the time scale, and will reset it in the middle of the slow motion.
    if (GetClock().scale != playerSpeed) return;
    PostFXManager::Instance().SetRadialTarget(Camera::GetMain(), &target.GetFXHelper().ChestNubTransform());
    RenderGlobals::SetRadialBlur(0, 0);
    GetClock().scale = playerSpeed * kSlowness;
    secondsLeft = 1;
    velocity = 0;
}

void FinalBlow::Update(float playerSpeed) {
    if (!IsRunning()) return;
    // Real time, so that the slowed clock doesn't stretch the effect.
    const float seconds = GetClock().realDelta;
    secondsLeft -= seconds;
    if (secondsLeft <= 0) {
        Stop();
        // Stop sets the scale to 1, so the player's speed has to be restored after it.
        GetClock().scale = playerSpeed;
        return;
    }
    GetClock().scale = SmoothDamp(GetClock().scale, playerSpeed, velocity, secondsLeft, seconds);
    const float slowest = playerSpeed * kSlowness;
    // Maps the scale to 0..1. At a player speed of 2 the slowest scale is 1, so a scale of 1.5
    // gives 0.5.
    const float strength = (GetClock().scale - slowest) / (playerSpeed - slowest);
    RenderGlobals::SetRadialBlur(strength, 0);
}

void FinalBlow::Stop() {
    GetClock().scale = 1;
    secondsLeft = 0;
    PostFXManager::Instance().SetRadialTarget(nullptr, nullptr);
    RenderGlobals::SetRadialBlur(0, 0);
}

}  // namespace game
