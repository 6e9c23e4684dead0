#pragma once

#include "characters/abilities/input/AbilityInputHandler.h"

namespace game {

/// Lets the player choose a target or a place with taps and touches, and casts once the preparing animation is over.
class BoltAbilityInputHandler : public AbilityInputHandler {
public:
    explicit BoltAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

    void Start(PlayerController& controller) override;
    void Update() override;
    void End() override;
    void OnPreparingAnimationEnded();

private:
    bool HandleInput(const InputEvent& event) override;
    bool IsValid(SceneObject* target, const std::optional<Vec3>& position) const;
    void Choose(const FingerEvent& finger);
    /// Does nothing without a valid choice.
    void TryCasting();
    void CastAndFinish(SceneObject* target, const Vec3& location);

    Ref<SceneObject> _currentTarget;
    std::optional<Vec3> _currentTargetLocation;
    std::optional<Vec3> _lookTarget;
    bool _readyToCast = false;
};

}  // namespace game
