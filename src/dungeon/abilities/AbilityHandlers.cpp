/*
 * Implements the strategies by which an enemy picks an ability, waits for the right moment and
 * walks to where it can cast. The classes are hidden in this file, and callers get them through
 * the four Create functions, which return null for a kind without a handler. Each handler keeps
 * its own copy of the context, so a later change of target doesn't reach it. Availability handlers
 * are polled through ShouldFireAbility, while OnAbilityFired restarts, disables or redraws some
 * handlers. Preparation works by callback instead: PreparePositionHandler gets a position from a
 * target handler, sends the enemy there and calls OnPreparationOver once it has stopped.
 */
#include "dungeon/abilities/AbilityHandlers.h"

#include "characters/control/EnemyController.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

namespace {

// When to use an ability

/// Fires at random intervals.
class TimedAbilityHandler : public AbilityAvailabilityHandler {
public:
    TimedAbilityHandler(const AbilityHandlerContext& context, const AbilityCheckSettings& settings)
        : AbilityAvailabilityHandler(context),
          _minTimeBetweenFiring(settings.minTimeBetweenAbilities),
          _maxTimeBetweenFiring(settings.maxTimeBetweenAbilities) {
        // The first ability has to wait as well. With limits of 10 and 20, a draw of 14 holds it
        // back for 14 seconds.
        ResetTimer();
    }

    void OnUpdate() override {
        // Stops counting at or below zero, so the handler stays ready until OnAbilityFired draws a
        // new time.
        if (_timeToWait > 0) _timeToWait -= GetClock().delta;
    }
    bool ShouldFireAbility() override { return _timeToWait <= 0; }
    void OnAbilityFired() override { ResetTimer(); }

private:
    void ResetTimer() { _timeToWait = GetRandom().Range(_minTimeBetweenFiring, _maxTimeBetweenFiring); }

    const float _minTimeBetweenFiring;
    const float _maxTimeBetweenFiring;
    float _timeToWait = 0;
};

/// Delays the first ability by a random time.
class BufferTimeAbilityHandler : public AbilityAvailabilityHandler {
public:
    // The delay is drawn once, for the life of the handler.
    BufferTimeAbilityHandler(const AbilityHandlerContext& context, const AbilityCheckSettings& settings)
        : AbilityAvailabilityHandler(context),
          _initialTimeBuffer(GetRandom().Range(settings.minStartingBufferTime, settings.maxStartingBufferTime)) {}

    // The timer is never set back. Once it has reached the buffer, the handler agrees to every
    // later ability, since it doesn't react to OnAbilityFired.
    void OnUpdate() override { _currentTimer += GetClock().delta; }
    bool ShouldFireAbility() override { return _currentTimer >= _initialTimeBuffer; }

private:
    const float _initialTimeBuffer;
    float _currentTimer = 0;
};

/// Fires within a band of distances.
class DistanceAbilityHandler : public AbilityAvailabilityHandler {
public:
    DistanceAbilityHandler(const AbilityHandlerContext& context, const AbilityCheckSettings& settings)
        : AbilityAvailabilityHandler(context), minDistance(settings.minDistance), maxDistance(settings.maxDistance) {}

    bool ShouldFireAbility() override {
        // Without both ends there is no distance to measure, so the answer is no.
        if (!_context.controller || !_context.target) return false;
        const float distance =
            GameUtils::GetDistSq(_context.controller->GetSceneObject().GetPosition(), _context.target->GetPosition());
        // Compares squares, which saves the root; both limits belong to the band. With limits of 2
        // and 3, a distance of 2.5 gives 6.25, between 4 and 9, while 3.1 gives 9.61 and is too
        // far. The limits must not be negative, as squaring would lose the sign.
        return distance >= GameUtils::Square(minDistance) && distance <= GameUtils::Square(maxDistance);
    }

private:
    const float minDistance;
    const float maxDistance;
};

/// Fires once, after the enemy has dealt a random number of hits.
class AttackCountAbilityHandler : public AbilityAvailabilityHandler {
public:
    // The upper limit of the integer range is exclusive: limits of 3 and 5 give 3 or 4 hits.
    // Counting starts with the creation of the handler.
    AttackCountAbilityHandler(const AbilityHandlerContext& context, const AbilityCheckSettings& settings)
        : AbilityAvailabilityHandler(context),
          _attackCount(GetRandom().Range(settings.minAttackCount, settings.maxAttackCount)) {
        EventManager::AddListener(this, &AttackCountAbilityHandler::OnDamage);
    }

    bool ShouldFireAbility() override { return !_isDisabled && _currentAttackCount >= _attackCount; }
    // Further hits are still counted but no longer matter, since nothing clears the flag. Another
    // ability of this kind needs a new handler.
    void OnAbilityFired() override { _isDisabled = true; }

private:
    // The event arrives for the damage of all characters, so hits by others are filtered out here.
    // Who was hit makes no difference.
    void OnDamage(const OnDamageEvent& event) {
        if (_context.controller && event.attacker == &_context.controller->GetSceneObject()) ++_currentAttackCount;
    }

    const int _attackCount;
    int _currentAttackCount = 0;
    bool _isDisabled = false;
};

// Which ability to use

class RandomAbilityHandler : public AbilitySelectionHandler {
public:
    RandomAbilityHandler(const AbilityHandlerContext& context, std::vector<Ref<Ability>> choices)
        : AbilitySelectionHandler(context), _choices(std::move(choices)) {
        // Draws at once, so that Select has an answer before the first cast.
        Choose();
    }

    void OnAbilityFired() override { Choose(); }
    // Gives the same ability however often it is asked, until OnAbilityFired draws again. The
    // caller can therefore check an ability and then cast that very one.
    Ability* Select() override { return _currentlySelectedAbility.Get(); }

private:
    void Choose() {
        // The upper limit is exclusive, so three choices give an index from 0 to 2. The same
        // ability may come up twice in a row. With no choices the selection stays null.
        if (!_choices.empty()) _currentlySelectedAbility = _choices[GetRandom().Range(0, int(_choices.size()))];
    }

    const std::vector<Ref<Ability>> _choices;
    Ref<Ability> _currentlySelectedAbility;
};

// Where to cast from

/// Chooses a visible position around the target, within the enemy's attack range.
class RangedAbilityTargetHandler : public AbilityTargetHandler {
public:
    explicit RangedAbilityTargetHandler(const AbilityHandlerContext& context) : AbilityTargetHandler(context) {}

    // This handler yields a position, never an object.
    SceneObject* GetTarget() override { return nullptr; }
    Vec3 GetTargetPosition() override {
        const auto* enemy = dynamic_cast<EnemyController*>(_context.controller.Get());
        // The origin stands for "no enemy". PreparePositionHandler makes the same check before it
        // asks, so it doesn't walk anyone there.
        if (!enemy) return Vec3(0);
        // Starts from the enemy's own place, which is the answer if there is no target.
        // PreparePositionHandler then finds the way too short and is done at once.
        Vec3 position = enemy->GetSceneObject().GetPosition();
        if (_context.target) enemy->GetBestRangedPosition(_context.target->GetPosition(), position);
        return position;
    }
};

/// Walks the enemy to the position that a target handler chooses. The preparation is over when it stops, even
/// elsewhere.
class PreparePositionHandler : public AbilityPreparationHandler {
public:
    PreparePositionHandler(const AbilityHandlerContext& context, eAbilityTargetHandlers targetHandlerType)
        : AbilityPreparationHandler(context), targetHandlerType(targetHandlerType) {
        // The component may be missing. The arrival event is then the one signal that ends the
        // preparation.
        if (context.controller) _locomotionComp = context.controller->GetSceneObject().Get<LocomotionComponentAPP>();
    }

    void Prepare() override {
        auto* enemy = dynamic_cast<EnemyController*>(_context.controller.Get());
        // Needed just for this one question, so it is gone when Prepare returns. It is null for
        // the kinds None and Self, which leaves nothing to walk to.
        const auto target = AbilityTargetHandler::Create(targetHandlerType, _context);
        if (!enemy || !target) return OnPreparationOver();
        const Vec3 position = target->GetTargetPosition();
        // Nobody would report the arrival.
        if (_locomotionComp && _locomotionComp->IsTooShort(position - enemy->GetSceneObject().GetPosition()))
            return OnPreparationOver();
        // Both subscriptions come before the move, so that a stop reported from within
        // MoveToPosition isn't missed.
        EventManager::AddListener(this, &PreparePositionHandler::OnTargetReached);
        if (_locomotionComp) _locomotionComp->onStop.Add(this, &PreparePositionHandler::OnStop);
        enemy->MoveToPosition(position);
    }

private:
    void OnTargetReached(const PathTargetReachedEvent& event) {
        // The event is raised for all walkers, so the arrival of others is ignored.
        if (_context.controller && event.pather == &_context.controller->GetSceneObject()) OnStop();
    }
    // Reached by the arrival or by a stop on the way, whichever comes first. Unsubscribing from
    // both before the callback keeps one walk from being reported twice. The callback comes last,
    // so nothing here touches the handler after it, even if the callback destroys it or calls
    // Prepare again.
    void OnStop() {
        EventManager::RemoveListener(this, &PreparePositionHandler::OnTargetReached);
        if (_locomotionComp) _locomotionComp->onStop.Remove(this, &PreparePositionHandler::OnStop);
        OnPreparationOver();
    }

    const eAbilityTargetHandlers targetHandlerType;
    Ref<LocomotionComponentAPP> _locomotionComp;
};

}  // namespace

// The kinds are bit flags, but this takes one at a time: Time and Distance combined are 3, which
// matches no case and gives null. For a combination, call it once for each flag.
std::unique_ptr<AbilityAvailabilityHandler> AbilityAvailabilityHandler::Create(eAbilityAvailabilityHandlers kind,
                                                                               const AbilityHandlerContext& context,
                                                                               const AbilityCheckSettings& settings) {
    switch (kind) {
        case eAbilityAvailabilityHandlers::Time: return std::make_unique<TimedAbilityHandler>(context, settings);
        case eAbilityAvailabilityHandlers::Distance: return std::make_unique<DistanceAbilityHandler>(context, settings);
        case eAbilityAvailabilityHandlers::StartingTimeBuffer:
            return std::make_unique<BufferTimeAbilityHandler>(context, settings);
        case eAbilityAvailabilityHandlers::AttackCount:
            return std::make_unique<AttackCountAbilityHandler>(context, settings);
        default: return nullptr;
    }
}

// An empty list still gives a handler, whose Select returns null; a null handler means that the
// kind has none.
std::unique_ptr<AbilitySelectionHandler> AbilitySelectionHandler::Create(eAbilitySelectionHandlers kind,
                                                                         const AbilityHandlerContext& context,
                                                                         std::vector<Ref<Ability>> abilities) {
    if (kind != eAbilitySelectionHandlers::Random) return nullptr;
    return std::make_unique<RandomAbilityHandler>(context, std::move(abilities));
}

std::unique_ptr<AbilityPreparationHandler> AbilityPreparationHandler::Create(eAbilityPreparationHandlers kind,
                                                                             const AbilityHandlerContext& context,
                                                                             eAbilityTargetHandlers targetHandlerType) {
    if (kind != eAbilityPreparationHandlers::Position) return nullptr;
    return std::make_unique<PreparePositionHandler>(context, targetHandlerType);
}

// None and Self both give null, so callers must check the result before they ask for a position.
std::unique_ptr<AbilityTargetHandler> AbilityTargetHandler::Create(eAbilityTargetHandlers kind,
                                                                   const AbilityHandlerContext& context) {
    if (kind != eAbilityTargetHandlers::Ranged) return nullptr;
    return std::make_unique<RangedAbilityTargetHandler>(context);
}

}  // namespace game
