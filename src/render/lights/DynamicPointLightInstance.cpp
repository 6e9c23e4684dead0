/*
 * Keeps the playing state and clock of one light, and enters it with the manager while it plays.
 * Play and Stop reset the clock, and do nothing if the light is already in the wanted state.
 * OnFrame feeds Sim from the game clock unless simulation mode is on.
 */
#include "render/lights/DynamicPointLightInstance.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "render/effects/AttachTransform.h"
#include "render/lights/DynamicPointLightManager.h"

namespace game {

DESCRIBE_MEMBERS(DynamicPointLightInstance, Intensity, IntensityMultiplier, IntensityFallOffDistance, Gradient,
                 CycleTime, AutoPlay, OneShot)

void DynamicPointLightInstance::Init() {
    Stop();
    GetSceneObject().SetActive(false);
}

void DynamicPointLightInstance::Play() {
    if (isPlaying) return;
    Reset();
    if (auto* manager = DynamicPointLightManager::Instance()) manager->Register(*this);
    isPlaying = true;
}

void DynamicPointLightInstance::Stop() {
    if (!isPlaying) return;
    Reset();
    // Tested first, so that a late stop does not ask for an instance when no manager is
    // initialized.
    if (DynamicPointLightManager::IsInitialized()) DynamicPointLightManager::Instance()->DeRegister(*this);
    isPlaying = false;
}

void DynamicPointLightInstance::Detach() {
    AttachTransform::Detach(GetSceneObject());
}

void DynamicPointLightInstance::Reset() {
    _PrevTick.reset();
    Lifetime = 0;
}

void DynamicPointLightInstance::Sim(double tick) {
    if (!isPlaying) return;
    Lifetime += float(tick - _PrevTick.value_or(tick));
    _PrevTick = tick;
    if (OneShot && Lifetime > CycleTime) Stop();
}

void DynamicPointLightInstance::EnableSimMode(bool enable) {
    // Play would return at once on a light that is still playing, so stopping first makes it
    // restart.
    Stop();
    if (!enable) return;
    SimMode = true;
    Play();
}

float DynamicPointLightInstance::GetPhase() const {
    // A Lifetime of 2.5 with a CycleTime of 2 gives 0.25.
    return CycleTime > 0 ? std::fmod(Lifetime, CycleTime) / CycleTime : 0;
}

void DynamicPointLightInstance::OnEnabled() {
    if (AutoPlay) Play();
}

void DynamicPointLightInstance::OnFrame() {
    if (!SimMode) Sim(GetClock().time);
}

}  // namespace game
