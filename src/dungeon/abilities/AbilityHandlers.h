#pragma once

#include "characters/abilities/Ability.h"
#include "core/runtime/Action.h"

#include <memory>

/// The small decisions behind the abilities of enemies: which one, when, and from where. The actions
/// CORVANE_CheckAbility and CORVANE_PrepareToCastAbility name a handler of each kind in their settings, create it once
/// and run it.
namespace game {

class Controller;

ENUM(eAbilitySelectionHandlers, None = 0, Random)
/// They are bits.
ENUM(eAbilityAvailabilityHandlers, Time = 1, Distance = 2, StartingTimeBuffer = 4, AttackCount = 8)
ENUM(eAbilityPreparationHandlers, Position = 0)
ENUM(eAbilityTargetHandlers, None = 0, Ranged, Self)

/// The settings of CORVANE_CheckAbility that its handlers read; the action derives from this. Times are in seconds.
struct AbilityCheckSettings {
    float minTimeBetweenAbilities = 10;
    float maxTimeBetweenAbilities = 20;
    float minDistance = 0;
    float maxDistance = 3;
    float minStartingBufferTime = 2;
    float maxStartingBufferTime = 5;
    int minAttackCount = 3;
    /// Excluded.
    int maxAttackCount = 5;
};

/// What a handler knows. It stays as it was when the handler was created.
struct AbilityHandlerContext {
    Ref<game::Controller> controller;
    /// The enemy's target at that time, if it had one.
    Ref<SceneObject> target;
    std::optional<Vec3> targetPosition;
};

class AbilityHandler : public Tracked {
public:
    /// Each frame while the action runs.
    virtual void OnUpdate() {}
    /// The action has fired its ability, or finished its preparation.
    virtual void OnAbilityFired() {}

protected:
    explicit AbilityHandler(const AbilityHandlerContext& context) : _context(context) {}

    const AbilityHandlerContext _context;
};

/// Tells whether now is the moment for an ability.
class AbilityAvailabilityHandler : public AbilityHandler {
public:
    virtual bool ShouldFireAbility() = 0;

    /// Null for a kind without a handler.
    static std::unique_ptr<AbilityAvailabilityHandler> Create(eAbilityAvailabilityHandlers kind,
                                                              const AbilityHandlerContext& context,
                                                              const AbilityCheckSettings& settings);

protected:
    using AbilityHandler::AbilityHandler;
};

/// Chooses one of several abilities.
class AbilitySelectionHandler : public AbilityHandler {
public:
    /// Null if there was none to choose from.
    virtual Ability* Select() = 0;

    /// Null for a kind without a handler.
    static std::unique_ptr<AbilitySelectionHandler> Create(eAbilitySelectionHandlers kind,
                                                           const AbilityHandlerContext& context,
                                                           std::vector<Ref<Ability>> abilities);

protected:
    using AbilityHandler::AbilityHandler;
};

/// Gets an enemy ready for a cast.
class AbilityPreparationHandler : public AbilityHandler {
public:
    /// Set it before Prepare, which may call it at once.
    QZ::Action<> OnPreparationOver;
    virtual void Prepare() = 0;

    /// Null for a kind without a handler.
    static std::unique_ptr<AbilityPreparationHandler> Create(eAbilityPreparationHandlers kind,
                                                             const AbilityHandlerContext& context,
                                                             eAbilityTargetHandlers targetHandlerType);

protected:
    using AbilityHandler::AbilityHandler;
};

/// Finds the place to cast from.
class AbilityTargetHandler : public AbilityHandler {
public:
    virtual SceneObject* GetTarget() = 0;
    virtual Vec3 GetTargetPosition() = 0;

    /// Null for a kind without a handler.
    static std::unique_ptr<AbilityTargetHandler> Create(eAbilityTargetHandlers kind,
                                                        const AbilityHandlerContext& context);

protected:
    using AbilityHandler::AbilityHandler;
};

}  // namespace game
