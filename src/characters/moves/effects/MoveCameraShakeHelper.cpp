/*
 * Starts a shake on every CameraShake that exists at the time of the call and remembers them, so
 * that UpdateShakes can advance the same ones. Each Shake replaces the remembered list, even with
 * an empty one, and UpdateShakes then has nothing to do.
 */
#include "characters/moves/effects/MoveCameraShakeHelper.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/stage/cameras/CameraShake.h"

namespace game::MoveCameraShakeHelper {

static Global<std::vector<Ref<CameraShake>>> shakes;

void Shake(const MoveEditor::CameraShakeEventInfo& info, bool isCrit) {
    *shakes = CameraShake::GetAll();
    if (shakes->empty()) return QZ::Debug::LogWarning("DoShake: no camera has a shake component");
    const auto& values = info._cameraShakeProperties;
    for (const Ref<CameraShake>& camera : *shakes) {
        // The type and uiModifier stay the camera's own, while _multiplyByTimeScale is the same
        // for normal and critical hits.
        camera->Start({.type = camera->type,
                       .numberOfShakes = isCrit ? values._numberOfShakesCrit : values._numberOfShakes,
                       .positionAmount = isCrit ? values._shakeAmountCrit : values._shakeAmount,
                       .rotationAmount = isCrit ? values._rotationAmountCrit : values._rotationAmount,
                       .distance = isCrit ? values._distanceCrit : values._distance,
                       .speed = isCrit ? values._speedCrit : values._speed,
                       .decay = isCrit ? values._decayCrit : values._decay,
                       .uiModifier = camera->uiModifier,
                       .multiplyByTimeScale = values._multiplyByTimeScale});
    }
}

void UpdateShakes(float time) {
    for (const Ref<CameraShake>& camera : *shakes) {
        // The list outlives the Shake call, so a reference may have become null since.
        if (camera) camera->Advance(time);
    }
}

}  // namespace game::MoveCameraShakeHelper
