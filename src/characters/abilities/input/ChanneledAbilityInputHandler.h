#pragma once

#include "characters/abilities/input/AbilityInputHandler.h"

namespace game {

/// Hits again and again where the player aims, until the finger or button is released. A double tap hits once.
class ChanneledAbilityInputHandler : public AbilityInputHandler {
public:
    static constexpr float MIN_DIST_FROM_PLAYER = 1;

    explicit ChanneledAbilityInputHandler(Ability& ability) : AbilityInputHandler(ability) {}

    /// Seconds between two hits, at the player's attack rate.
    float TickTime() const;
    void Start(PlayerController& controller) override;
    void Update() override;
    void End() override;

protected:
    bool HandleInput(const InputEvent& event) override;
    /// Aims in the opposite direction of a drag, at an enemy if there is one.
    virtual void ReverseDirectionAndUpdate(const Vec3& targetLocation, const Vec3& direction);
    virtual void UpdateTargetLocationWithEnemy(const SceneObject& enemy);
    /// Ignores points that are too near to the player. The first valid point starts the attack.
    virtual void UpdateTargetLocation(const Vec3& targetLocation, const Vec3& direction);
    virtual void Fire();

private:
    void Finish();
    void OnReadyToFire();
    void AutoFindTarget();
    void OnButton(const AbilityButtonEvent& event);

    std::optional<Vec3> _targetLocation;
    double _startTime = 0;
    float _baseTickTime = 0;
    double _nextTickTime = 0;
    /// While set, the aim follows this target and ignores gestures.
    Ref<SceneObject> _lockedEnemyTarget;
    /// The result of the last search in a direction.
    Ref<SceneObject> _lastTarget;
    bool _readyToFire = false;
    bool _fireOnce = false;
    bool _hasFired = false;
    bool _startedFromButton = false;
};

/// Always aims at the ability's full range, however far away the finger is.
class DirectionalChanneledAbilityInputHandler : public ChanneledAbilityInputHandler {
public:
    using ChanneledAbilityInputHandler::ChanneledAbilityInputHandler;

protected:
    void UpdateTargetLocation(const Vec3& targetLocation, const Vec3& direction) override;
};

}  // namespace game
