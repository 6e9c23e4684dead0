/*
 * Adds fading sine swings to the local pose of a camera's object and takes them off again.
 * Withdraw puts the unshaken pose back in the input phase, and Advance adds up the running shakes
 * and shows their sum on top of it. Both go through Show, which remembers the pose it wrote last
 * and so notices when other code has moved the object.
 */
#include "engine/stage/cameras/CameraShake.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/scene/SceneObject.h"

#include <numbers>

namespace engine {

DESCRIBE_MEMBERS(CameraShake, type, uiModifier)

static Global<std::vector<Ref<CameraShake>>> cameras;

/// Code that moves a camera must not take its shaken pose for the real one.
static const FramePart withdrawal(Phase::Input, "camera shakes", [] {
    for (const Ref<CameraShake>& camera : CameraShake::GetAll()) camera->Withdraw();
});

std::vector<Ref<CameraShake>> CameraShake::GetAll() {
    return *cameras;
}

void CameraShake::OnEnabled() {
    Super::OnEnabled();
    cameras->push_back(this);
}

void CameraShake::OnDisabled() {
    Super::OnDisabled();
    std::erase(*cameras, Ref<CameraShake>(this));
    StopAll();
}

void CameraShake::Withdraw() {
    if (!shakes.empty()) Show(Vec3(0), Vec3(0));
}

void CameraShake::StopAll() {
    // Has to come before the clearing, as Withdraw does nothing once the list is empty.
    Withdraw();
    shakes.clear();
}

void CameraShake::Advance(float seconds) {
    if (shakes.empty()) return;
    constexpr float kRound = 2 * std::numbers::pi_v<float>;
    Vec3 offset(0);
    Vec3 angles(0);
    for (Shake& shake : shakes) {
        shake.phase += shake.speed * seconds;
        const float round = std::floor(shake.phase / kRound);
        if (round >= shake.numberOfShakes) continue;
        // With a distance of 1 and a decay of 0.5, a phase of 2.5 pi lies in round 1: 1 * 0.5 *
        // sin(2.5 pi) = 0.5.
        float strength = shake.distance * std::pow(1 - shake.decay, round) * std::sin(shake.phase);
        if (shake.multiplyByTimeScale) strength *= GetClock().scale;
        offset += shake.positionAmount * strength;
        angles += shake.rotationAmount * strength;
    }
    // Finished shakes add nothing, so after the last one this shows the plain pose, before the
    // list is emptied and Withdraw has no more effect.
    Show(offset, angles);
    std::erase_if(shakes, [](const Shake& shake) { return shake.phase >= shake.numberOfShakes * kRound; });
}

void CameraShake::Show(const Vec3& offset, const Vec3& angles) {
    SceneObject& object = GetSceneObject();
    // If other code has moved the camera since the last step, the shake goes on from there.
    if (object.GetLocalPosition() != shownPosition) position = object.GetLocalPosition();
    if (object.GetLocalRotation() != shownRotation) rotation = object.GetLocalRotation();
    shownPosition = position + offset;
    shownRotation = rotation * FromEuler(angles);
    object.SetLocalPosition(shownPosition);
    object.SetLocalRotation(shownRotation);
}

}  // namespace engine
