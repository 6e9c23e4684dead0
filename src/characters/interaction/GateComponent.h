#pragma once

#include "engine/stage/animation/Animator.h"
#include "shell/audio/SoundEvents.h"

namespace game {

ENUM(eGateType, FloorReveal = 0, LeftDoor, RightDoor)

/// Plays a sound when the animator on its object opens or closes the gate.
class GateComponent : public Component {
    DESCRIBE(GateComponent, Component)
public:
    /// 0 for no sound.
    eSoundEvent _audioEventOpen{};
    eSoundEvent _audioEventClose{};
    bool _useLoopingAudioEventOpen = false;
    eGateType _gateAudioType = eGateType::FloorReveal;

    void OnEnabled() override;

private:
    void CheckState();

    Ref<Animator> _animator;
    /// 0 before the first check.
    AnimatorHash _lastStateHash;
    TaskHandle checks;
};

}  // namespace game
