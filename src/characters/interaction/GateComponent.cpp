/*
 * Posts a sound when the object's animator enters its open or close state, which CheckState finds
 * by comparing the state path with that of the last check.
 */
#include "characters/interaction/GateComponent.h"

#include "engine/base/Describe.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/util/objects/ComponentUpdate.h"

namespace game {

DESCRIBE_MEMBERS(GateComponent, _audioEventOpen, _audioEventClose, _useLoopingAudioEventOpen, _gateAudioType)

void GateComponent::OnEnabled() {
    _animator = GetSceneObject().Get<Animator>();
    if (!_animator) {
        LogWarning("GateComponent requires Animator on a parent object in order to work");
        return SetEnabled(false);
    }
    checks.Stop();
    checks = ComponentUpdateManager::StartUpdate(*this, {this, &GateComponent::CheckState}, 3);
}

void GateComponent::CheckState() {
    if (!_animator) return;
    const AnimatorHash state = _animator->GetCurrentState().path;
    const AnimatorHash last = std::exchange(_lastStateHash, state);
    // The first check only records a state, as 0 means that none was seen yet, so a gate that
    // starts open makes no sound. An unchanged state is skipped too.
    if (last == 0 || last == state) return;

    eSoundEvent sound{};
    if (state == AnimatorHash("Base Layer.Close")) sound = _audioEventClose;
    if (state == AnimatorHash("Base Layer.Open")) sound = _audioEventOpen;
    if (sound != eSoundEvent{}) CorvaneAudio::PostEvent(sound, true, &GetSceneObject());
}

}  // namespace game
