#pragma once

#include "characters/abilities/Ability.h"
#include "core/runtime/Action.h"

#include <memory>

/// Strategies that decide which ability an enemy uses, when, and from where. The settings of the actions
/// CORVANE_CheckAbility and CORVANE_PrepareToCastAbility choose the handlers, which the actions create once and run.
namespace game {

class Controller;

ENUM(eAbilitySelectionHandlers, None = 0, Random)
/// Bit flags.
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
    /// Exclusive upper limit.
    int maxAttackCount = 5;
};

/// The data for a handler. It isn't updated after the handler's creation.
struct AbilityHandlerContext {
    Ref<game::Controller> controller;
    /// The enemy's target at that time, if it had one.
    Ref<SceneObject> target;
    std::optional<Vec3> targetPosition;
};

class AbilityHandler : public Tracked {
public:
    /// Called every frame while the action runs.
    virtual void OnUpdate() {}
    /// The action has fired its ability, or finished its preparation.
    virtual void OnAbilityFired() {}

protected:
    explicit AbilityHandler(const AbilityHandlerContext& context) : _context(context) {}

    const AbilityHandlerContext _context;
};

/// Decides whether an ability should be used now.
class AbilityAvailabilityHandler : public AbilityHandler {
public:
    virtual bool ShouldFireAbility() = 0;

    /// Null if the kind has no handler.
    static std::unique_ptr<AbilityAvailabilityHandler> Create(eAbilityAvailabilityHandlers kind,
                                                              const AbilityHandlerContext& context,
                                                              const AbilityCheckSettings& settings);

protected:
    using AbilityHandler::AbilityHandler;
};

/// Chooses one of several abilities.
class AbilitySelectionHandler : public AbilityHandler {
public:
    /// Null if there are no abilities to choose from.
    virtual Ability* Select() = 0;

    /// Null if the kind has no handler.
    static std::unique_ptr<AbilitySelectionHandler> Create(eAbilitySelectionHandlers kind,
                                                           const AbilityHandlerContext& context,
                                                           std::vector<Ref<Ability>> abilities);

protected:
    using AbilityHandler::AbilityHandler;
};

/// Prepares an enemy for a cast, for example by moving it.
class AbilityPreparationHandler : public AbilityHandler {
public:
    /// Set it before Prepare, which may call it at once.
    QZ::Action<> OnPreparationOver;
    virtual void Prepare() = 0;

    /// Null if the kind has no handler.
    static std::unique_ptr<AbilityPreparationHandler> Create(eAbilityPreparationHandlers kind,
                                                             const AbilityHandlerContext& context,
                                                             eAbilityTargetHandlers targetHandlerType);

protected:
    using AbilityHandler::AbilityHandler;
};

/// Finds the position from which to cast.
class AbilityTargetHandler : public AbilityHandler {
public:
    virtual SceneObject* GetTarget() = 0;
    virtual Vec3 GetTargetPosition() = 0;

    /// Null if the kind has no handler.
    static std::unique_ptr<AbilityTargetHandler> Create(eAbilityTargetHandlers kind,
                                                        const AbilityHandlerContext& context);

protected:
    using AbilityHandler::AbilityHandler;
};

}  // namespace game
