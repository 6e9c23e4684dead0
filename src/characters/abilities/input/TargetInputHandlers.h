#pragma once

#include "characters/abilities/input/AbilityInputHandler.h"

namespace game {

/// Casts on the player as soon as there is no drag.
class SelfTargetAbilityInputHandler : public AbilityInputHandler {
public:
    explicit SelfTargetAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

    void Update() override;
    void OnAbilityEvent(eEffectEvent event) override { FinishAtEnd(event); }

private:
    bool HandleInput(const InputEvent& event) override;

    bool _readyToCast = true;
};

/// Casts on the character that the player touches, or at once on the attack target.
class SingleTargetAbilityInputHandler : public AbilityInputHandler {
public:
    explicit SingleTargetAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

    void Start(PlayerController& controller) override;
    void Update() override;
    void End() override;
    void OnAbilityEvent(eEffectEvent event) override { FinishAtEnd(event); }

private:
    bool HandleInput(const InputEvent& event) override;
    void FireAt(SceneObject& target);

    bool _hasCast = false;
};

/// Casts on the ground where the player releases the touch. A touch while the ability runs interrupts it.
class SingularityAbilityInputHandler : public AbilityInputHandler {
public:
    explicit SingularityAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

    void OnAbilityEvent(eEffectEvent event) override { FinishAtEnd(event); }

protected:
    bool HandleInput(const InputEvent& event) override;
};

/// Casts on the player, who can still walk and attack until the button is released.
class WhirlwindAbilityInputHandler : public AbilityInputHandler {
public:
    explicit WhirlwindAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

    void Update() override;
    void OnAbilityEvent(eEffectEvent event) override { FinishAtEnd(event); }

private:
    bool HandleInput(const InputEvent& event) override;
    void Stop();

    bool _readyToCast = true;
    bool _hasCast = false;
    bool _wasReleased = false;
};

}  // namespace game
