#pragma once

#include "characters/control/AbilityInterfaces.h"
#include "engine/base/Ref.h"

namespace game {

class AutoAttackModel;

/// Times a touch that is held to charge an auto-attack.
class ChargeAttackInputHandler : public IPlayerInputHandler {
public:
    float TimeHeld() const { return _timeHeld; }

    bool ShouldBeRemoved() const override { return _finished; }
    void Start(PlayerController& controller) override;
    /// Consumes events only while a charge runs.
    bool HandleInputEvent(const InputEvent& event) override;
    void Update() override;
    void End() override {}
    void OnAbilityEvent(eEffectEvent) override {}

    /// Does nothing without an attack target.
    void BeginCharging();
    void EndCharging();

private:
    Ref<PlayerController> _playerController;
    Ref<AutoAttackModel> _attack;
    float _timeHeld = 0;
    bool _chargeStarted = false;
    bool _finished = false;
};

}  // namespace game
