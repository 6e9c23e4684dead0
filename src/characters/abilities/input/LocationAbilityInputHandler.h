#pragma once

#include "characters/abilities/input/AbilityInputHandler.h"

#include <queue>

namespace game {

/// Casts where the player lets go. If the ability can't be cast there, it is tried nearer and nearer to the character.
class LocationAbilityInputHandler : public AbilityInputHandler {
public:
    explicit LocationAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

protected:
    bool HandleInput(const InputEvent& event) override;
    /// A new aim at exactly this place.
    void CastAt(const Vec3& location);
    virtual void CastAndFinish(const Vec3& location);

private:
    void AimAt(const Vec3& position);
    void OnButtonPress();
    /// `aimedPoint` is where to try again, if that is allowed.
    void TryCasting(const Vec3& location, const Vec3& aimedPoint, bool canRetry);
    /// Tries the present share of the way to the location.
    void CastTowards(const Vec3& location);

    /// The share of the way to the aimed point that is tried next. After 0 the handler gives up until the next aim.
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

/// Scatters points around the place of the cast, for the hits to come. Any gesture after the cast interrupts it.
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
