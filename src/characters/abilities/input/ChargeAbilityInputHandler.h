#pragma once

#include "characters/abilities/input/AbilityInputHandler.h"

namespace game {

class AnimationController;

/// Charges while the player holds a button or gesture, and fires on release, but not before a minimum charge.
class ChargeAbilityInputHandler : public AbilityInputHandler {
public:
    /// In seconds.
    static constexpr float MIN_CHARGE = 0.5f;

    explicit ChargeAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

    float TimeHeld() const { return _timeHeld; }
    void Start(PlayerController& controller) override;
    void Update() override;

protected:
    bool HandleInput(const InputEvent& event) override;
    /// Aims at the attack target, or else straight ahead.
    virtual void TrackTarget();
    /// Aims in the opposite direction of a drag.
    virtual void ReverseDirectionAndUpdate(const Vec3& location, const Vec3& direction);
    virtual void UpdateTargetLocationWithEnemy(const SceneObject& enemy);
    virtual void UpdateTargetLocation(const Vec3& location, const Vec3& direction);
    /// Called at the hit of the animation, after the release.
    virtual void OnHitEvent() {}

    /// From the player's feet to the muzzle.
    Vec3 GetAimHeight() const { return {0, MuzzlePosition().y - PlayerPosition().y, 0}; }

    /// The point that the player turns to at the release, at the end of the ability's range.
    Vec3 _location{0};
    bool _trackSelectedTarget = true;

private:
    void OnButton(const AbilityButtonEvent& event);
    void Finish();

    Ref<AnimationController> _animController;
    float _timeHeld = 0;
    bool _hasBegun = false;
    bool _endAfterMinCharge = false;
    bool _readyForHitEvent = false;
};

/// Shoots at the animation's hit event.
class RangedChargeAbilityInputHandler : public ChargeAbilityInputHandler {
public:
    using ChargeAbilityInputHandler::ChargeAbilityInputHandler;

protected:
    void ReverseDirectionAndUpdate(const Vec3& location, const Vec3& direction) override;
    void UpdateTargetLocationWithEnemy(const SceneObject& enemy) override;
    void OnHitEvent() override;

private:
    /// The result of the last search in a direction.
    Ref<SceneObject> _lastTarget;
};

}  // namespace game
