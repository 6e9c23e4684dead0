/*
 * Runs one ability of a character as a state machine. `Cast` checks the requirements and only
 * marks the ability as ready; the next `Update` starts the animation and the casting effects. A
 * hit, from the animation or from a caller, casts the hit effects, and `End` casts the end effects
 * and leads to the cooldown, or straight to `Inactive` after an interruption. Effects can call
 * back into the ability, so the state is set before they are cast. The requested target and
 * position live from `Cast` to `End`, and aiming is an optional state before it.
 */
#include "characters/abilities/Ability.h"

#include "characters/abilities/AbilityRequirement.h"
#include "characters/abilities/InputHandlerAttribute.h"
#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/PlayerManager.h"
#include "characters/effects/EffectModel.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/stats/StatsComponent.h"
#include "engine/frame/Clock.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/LevelEvents.h"
#include "shell/hierarchy/AudioHierarchyHelper.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

using enum eAbilityState;

/// The aim point before the player has aimed, far out of sight.
static constexpr Vec3 REALLY_FAR_AWAY(0, 100'000'000, 0);

/// Null outside of dungeons: only they have sounds for abilities.
static AudioHierarchyHelper* LevelSounds() {
    return GetGameState() == eGameState::Dungeon ? AudioHierarchyHelper::Instance() : nullptr;
}

// The components are looked up once. `_combatController` and `_characterComponent` can be null,
// and are tested before each use.
Ability::Ability(AbilityModel& model, SceneObject& owner, int index)
    : _model(&model),
      _owner(&owner),
      _index(index),
      _statsComponent(owner.Get<StatsComponent>()),
      _locomotionComponent(owner.Get<LocomotionComponentAPP>()),
      _combatController(owner.Get<CombatController>()),
      _characterComponent(owner.Get<CharacterComponent>()),
      _cooldown(model.cooldown) {
    model.PreloadEffects();
    const Ref<SceneObject> sounds[] = {model.audioPrefab.Value<SceneObject>()};
    if (auto* level = LevelSounds()) level->LoadLevelSounds(sounds, model.audioLocation.Get());
}

// Mirrors the loading in the constructor, and does nothing if the game has already left the
// dungeon state.
void Ability::UnloadSounds() {
    const Ref<SceneObject> sounds[] = {_model->audioPrefab.Value<SceneObject>()};
    if (auto* level = LevelSounds()) level->UnloadLevelSounds(sounds);
}

// Skips `End`, so there are no end effects and no event, and a running cooldown no longer blocks a
// cast. The animation handlers may stay registered, but they ignore events in this state.
void Ability::Reset() {
    _state = Inactive;
    ClearTargets();
}

void Ability::ClearTargets() {
    _requestedTarget = nullptr;
    _requestedPosition.reset();
}

std::shared_ptr<IPlayerInputHandler> Ability::GetInputHandler() {
    auto handler = InputHandlerAttribute::Get(_model->inputMode).CreateHandler(*this);
    // The handler hears of each step of the cast through this event. Input modes without a handler
    // give null.
    if (handler) onEffectEvent.Add(handler.get(), &IPlayerInputHandler::OnAbilityEvent);
    return handler;
}

// Checks

bool Ability::IsInRange(const SceneObject& target) const {
    // Without a combat controller no target is in range.
    return _combatController && _combatController->IsInRange(target, _model->range);
}

bool Ability::IsInRange(const Vec3& position) const {
    // Compares squares, which saves the root. The limit itself is outside: with a range of 5, a
    // point 3 and 4 away along the two axes gives 25 < 25, which is false.
    return GameUtils::GetDistSqXZ(_owner->GetPosition(), position) < _model->range * _model->range;
}

// Returns the code of the first requirement that fails, or nothing if all hold. Each requirement
// starts with the preset and can replace it by a more exact reason. Empty references in the list
// are skipped.
std::optional<eCastResult> Ability::FindRefusal(const Requirements& requirements, SceneObject* target,
                                                const std::optional<Vec3>& position, eCastResult preset) const {
    for (const Ref<AbilityRequirement>& requirement : requirements) {
        eCastResult failureCode = preset;
        if (requirement && !requirement->IsValid(*this, target, position, failureCode)) return failureCode;
    }
    return std::nullopt;
}

eCastResult Ability::IsAvailable() {
    const auto* targeting = _owner->Get<CharacterTargetingComponent>();
    return IsAvailable(targeting ? targeting->AttackTarget() : nullptr, std::nullopt);
}

eCastResult Ability::IsAvailable(SceneObject* target, const std::optional<Vec3>& position) {
    // `PreparingToCast` and `ReadyToCast` aren't refused here, so an ability can be cast while the
    // player aims.
    if (_state == Casting || _state == InProgress) return eCastResult::NotReady;
    if (_state == OnCooldown) return eCastResult::OnCooldown;
    if (_characterComponent && _characterComponent->IsCasting(this)) return eCastResult::NotReady;
    return FindRefusal(_model->availabilityRequirements, target, position, eCastResult::NotReady)
        .value_or(eCastResult::ReadyToCast);
}

eCastResult Ability::IsValidTarget(SceneObject* target, const std::optional<Vec3>& position) {
    // These input modes check the target themselves, so the requirements of the model aren't read.
    if (InputHandlerAttribute::Get(_model->inputMode).flags.DoesHandleTargetValidation) return eCastResult::ReadyToCast;
    return FindRefusal(_model->targetRequirements, target, position, eCastResult::TargetInvalid)
        .value_or(eCastResult::ReadyToCast);
}

eCastResult Ability::CanBeCasted(SceneObject* target, const std::optional<Vec3>& position) {
    // The availability is judged with the owner's current attack target; only the check of the
    // target gets the arguments.
    const eCastResult availability = IsAvailable();
    return availability == eCastResult::ReadyToCast ? IsValidTarget(target, position) : availability;
}

bool Ability::ShouldSustain() {
    // Only whether a requirement fails counts here, so the preset code has no meaning.
    return !FindRefusal(_model->sustainRequirements, RequestedTarget(), _requestedPosition, eCastResult::ReadyToCast);
}

// The cast

eCastResult Ability::Cast(SceneObject* target, const std::optional<Vec3>& position) {
    const eCastResult result = CanBeCasted(target, position);
    // A refused cast leaves everything as it was: no event is sent, and the old targets stay.
    if (result != eCastResult::ReadyToCast) return result;
    SendEffectEvent(eEffectEvent::AbilityCastingStart);
    // Other characters cast through the same code, but quests hear only of the local player.
    if (PlayerManager::IsLocalPlayer(Owner())) {
        QuestPlayerAbilityCastEvent event;
        event.abilityName = _model->abilityName;
        event.line = _model->line;
        event.slot = static_cast<int>(_model->slotNumber);
        event.gesture = static_cast<int>(_model->gesture);
        EventManager::Raise(event);
    }
    _actualDuration = 0;
    _remainingCooldown = _cooldown;
    _requestedTarget = target;
    _requestedPosition = position;
    ListenToAnimation(true);
    // This is the state, while the result below is the code of the same name from another enum.
    // The clock of the cast starts with the next `Update`.
    _state = ReadyToCast;
    return eCastResult::ReadyToCast;
}

// Removes both handlers before adding them, so they are registered once at most, even if `Cast`
// runs twice before a hit.
void Ability::ListenToAnimation(bool listen) {
    if (!_characterComponent) return;
    _characterComponent->CastingInterruptEvent.Remove(this, &Ability::OnCastingInterruptEvent);
    _characterComponent->CastingHitEvent.Remove(this, &Ability::OnAnimationHitEvent);
    if (!listen) return;
    _characterComponent->CastingInterruptEvent.Add(this, &Ability::OnCastingInterruptEvent);
    _characterComponent->CastingHitEvent.Add(this, &Ability::OnAnimationHitEvent);
}

float Ability::TimeSinceCast() const {
    // Subtracts before narrowing to float, which would lose fractions of a second in a large clock
    // value.
    return float(GetClock().time - _castTimestamp);
}

void Ability::Update() {
    // At most one of these steps runs per update. `Casting` has none, because it waits for a hit
    // or an interruption.
    if (_state == ReadyToCast) StartCasting();
    else if (_state == InProgress) UpdateProgress();
    else if (_state == OnCooldown) {
        // The cooldown counts from the start of the cast, not from its end. With 10 s of cooldown
        // and a cast of 3 s, 7 s are left when it ends; with 2 s, the result is -1 and the ability
        // is free at the next update.
        _remainingCooldown = _cooldownAtCast - TimeSinceCast();
        if (_remainingCooldown < 0) _state = Inactive;
    }
    _actualDuration = TimeSinceCast();
    // Effects that are still running can read the growing duration from the context of the latest
    // effect model.
    if (_context) _context->SetValue("ActualDuration", _actualDuration);
}

void Ability::StartCasting() {
    _castTimestamp = GetClock().time;
    // A copy, so a later change of `_cooldown` applies to the next cast and not to this one.
    _cooldownAtCast = _cooldown;
    // Only an instant ability with a single hit waits in `Casting`; the others are sustained by
    // `UpdateProgress` from the start.
    _state = _model->MultipleHitEffects() || !_model->IsInstant() ? InProgress : Casting;
    const int animation = _model->CastingAnimationIndex();
    // -1 means that the model has no casting animation.
    if (animation != -1 && _characterComponent)
        _characterComponent->StartCasting(this, animation, _model->AnimationIsComplex());
    CastEffectModel(_model->castingEffectModel.Get());
}

void Ability::UpdateProgress() {
    // A temporary ability ends after its duration, counted from `StartCasting`. For the others,
    // the requirements to sustain it decide.
    if (_model->IsTemporary() && TimeSinceCast() >= _model->duration) End(false);
    if (!ShouldSustain()) End(false);
}

void Ability::OnAnimationHitEvent() {
    // In these input modes the animation doesn't cause the hit.
    if (InputHandlerAttribute::Get(_model->inputMode).flags.DoesIgnoreHitEvent) return;
    if (_state == Casting || _state == InProgress) Hit();
}

// Causes the hit without the animation. The hit effects get the duration of the caller instead of
// the time since the cast.
void Ability::FinishCastingHitEffects(float actualDuration) {
    if (_state != Casting && _state != InProgress) return;
    _actualDuration = actualDuration;
    Hit();
}

void Ability::Hit() {
    // Comes first, so one cast gets at most one hit from its animation. The interrupt handler goes
    // too, so an ability that lasts beyond its hit is no longer ended by an interrupted animation.
    ListenToAnimation(false);
    SendEffectEvent(eEffectEvent::AbilityHitEvent);
    CastEffectModel(_model->hitEffectModel.Get());
    if (_model->IsInstant()) End(false);
    else if (_state == Casting) _state = InProgress;
}

// Unlike `Hit`, this neither ends the ability nor stops listening, so it can be called several
// times in one cast. The new target replaces the old one, also for the requirements that sustain
// the ability.
eCastResult Ability::ApplyHitEffects(SceneObject* target, const std::optional<Vec3>& position) {
    if (_state != Casting && _state != InProgress) return eCastResult::NotReady;
    const eCastResult result = IsValidTarget(target, position);
    if (result != eCastResult::ReadyToCast) return result;
    _requestedTarget = target;
    _requestedPosition = position;
    _actualDuration = TimeSinceCast();
    SendEffectEvent(eEffectEvent::AbilityHitEvent);
    CastEffectModel(_model->hitEffectModel.Get());
    return eCastResult::ReadyToCast;
}

void Ability::OnCastingInterruptEvent() {
    // An interruption before `StartCasting` or after the end has nothing to stop.
    if (_state != Casting && _state != InProgress) return;
    SendEffectEvent(eEffectEvent::AbilityInterrupt);
    End(true);
}

void Ability::End(bool wasInterrupted) {
    if (_state == Casting || _state == InProgress) {
        // This comes first, because an end effect may end the ability once more.
        _state = wasInterrupted ? Inactive : OnCooldown;
        _actualDuration = TimeSinceCast();
        // An interrupted ability has no cooldown, and gets its end effects only if the model asks
        // for them.
        if (!wasInterrupted || _model->castEndEffectsOnInterrupt) {
            SendEffectEvent(eEffectEvent::AbilityEnd);
            CastEffectModel(_model->endEffectModel.Get());
        }
        ListenToAnimation(false);
        if (_characterComponent) _characterComponent->EndCasting(this);
        // The targets are cleared after the end effects, which still need them.
        ClearTargets();
    }
    // Raised by each call, even if the ability wasn't running.
    OnAbilityEvent event;
    event.owner = _owner;
    event.abilityName = _model->abilityName;
    EventManager::Raise(event);
}

// Effects

ContextHandle Ability::MakeContext(SceneObject* target, const std::optional<Vec3>& position) {
    ContextHandle context = EffectContext::Create();
    // A target has priority over a position, and without both the owner is the target.
    // `CastEffectModel` follows the same order, so the context and the cast agree.
    if (!target && position) context->Initialize(Owner(), *position, this);
    else context->Initialize(Owner(), target ? target : Owner(), this);
    context->SetValue("Range", _model->range);
    context->SetValue("SecondaryRange", _model->secondaryRange);
    return context;
}

void Ability::CastEffectModel(const EffectModel* effectModel) {
    if (!effectModel) return;
    // These are copies, because the effect may end the ability, which clears its targets.
    SceneObject* target = RequestedTarget();
    const auto position = _requestedPosition;
    const ContextHandle context = MakeContext(target, position);
    context->SetValue("ActualDuration", _actualDuration);
    // Stored before the cast, so that `Update` writes to it from then on. It replaces the context
    // of the previous effect model.
    _context = context;
    if (!target && position) effectModel->CreateAndCast(Owner(), *position, *context);
    else effectModel->CreateAndCast(Owner(), target ? target : Owner(), *context);
}

// The aim

void Ability::StartPreparingToCast() {
    // Aiming can't begin during a cast or a cooldown.
    if (_state != Inactive) return;
    _state = PreparingToCast;
    SendEffectEvent(eEffectEvent::AbilityPreparingStart);
    if (_model->preparingEffectModel) {
        const ContextHandle context = MakeContext(Owner(), std::nullopt);
        // Set before the effect is created, so it doesn't start at the place of an earlier aim.
        _preparingTargetPosition = REALLY_FAR_AWAY;
        _model->preparingEffectModel->CreateAndCast(Owner(), Owner(), *context);
    }
    if (_model->preparingAnimation != ePreparingAnimation::None && _characterComponent)
        _characterComponent->StartPreparingToCast(static_cast<int>(_model->preparingAnimation));
}

void Ability::CancelPreparingToCast() {
    // After a successful `Cast` the ability no longer prepares, so a late call changes nothing.
    if (_state != PreparingToCast) return;
    _preparingTargetPosition = Vec3(0);
    if (_model->preparingAnimation != ePreparingAnimation::None && _characterComponent)
        _characterComponent->StopPreparingToCast();
    // Sent before the state changes, so listeners still find the ability preparing.
    SendEffectEvent(eEffectEvent::AbilityPreparingCancel);
    _state = Inactive;
}

void Ability::UpdatePreparingTarget(const Vec3& targetPosition) {
    // Positions that arrive after the aim has ended are dropped.
    if (_state == PreparingToCast) _preparingTargetPosition = targetPosition;
}

}  // namespace game
