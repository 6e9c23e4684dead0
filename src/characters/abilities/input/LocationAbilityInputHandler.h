#pragma once

#include "characters/abilities/input/AbilityInputHandler.h"

#include <queue>

namespace game {

/// Casts where the player releases the touch. If the ability can't be cast there, tries points that are nearer and
/// nearer to the character.
class LocationAbilityInputHandler : public AbilityInputHandler {
public:
    explicit LocationAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

protected:
    bool HandleInput(const InputEvent& event) override;
    /// Casts at exactly this location. If that is refused, a new series of nearer attempts begins.
    void CastAt(const Vec3& location);
    virtual void CastAndFinish(const Vec3& location);

private:
    void AimAt(const Vec3& position);
    void OnButtonPress();
    /// If the location is refused and canRetry is set, tries again on the way to aimedPoint.
    void TryCasting(const Vec3& location, const Vec3& aimedPoint, bool canRetry);
    /// Tries to cast at _rangeTestPercent of the way to the location.
    void CastTowards(const Vec3& location);

    /// The fraction of the distance to the aimed point that is tried next. After 0, the handler waits for the next aim.
    float _rangeTestPercent = 1;
};

/// Stops in front of an object that the player can use.
class MobilityAbilityInputHandler : public LocationAbilityInputHandler {
public:
    using LocationAbilityInputHandler::LocationAbilityInputHandler;

private:
    bool HandleInput(const InputEvent& event) override;
    Vec3 StopInFrontOf(const SceneObject* target, const Vec3& position) const;
};

/// Chooses random points around the cast location, which Fire hits one after the other. Any gesture after the cast
/// interrupts the ability.
class RandomTargetsInputHandler : public LocationAbilityInputHandler {
public:
    using LocationAbilityInputHandler::LocationAbilityInputHandler;

    void OnAbilityEvent(eEffectEvent event) override { FinishAtEnd(event); }

    /// Hits the next point, if one is left.
    void Fire();
    void Finish();

protected:
    bool HandleInput(const InputEvent& event) override;
    void CastAndFinish(const Vec3& location) override;

private:
    bool _hasStarted = false;
    std::queue<Vec3> _targets;
};

}  // namespace game
