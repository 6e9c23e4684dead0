/*
 * Drives an enemy through its behaviour graph: resting, wandering, fighting, choosing an ability
 * and getting into place for it. All but the slot and debug actions enter through
 * CORVANE_AIAction::OnEnter, which starts listening for target changes and looks up the
 * controller. The target lives in a graph variable, so one state's action leaves it for the next,
 * while a chosen ability travels in the controller's SelectedAbility. OnUpdate and the event
 * handlers fire the graph events that lead to other states. An override of OnEnter or OnExit must
 * call its base, or the listener isn't added or removed.
 */
#include "dungeon/actions/BehaviourActions.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "core/json/Flag.h"
#include "core/runtime/Debug.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"

#include <numbers>

namespace game {

using QZ::Debug::Format;

// One decimal per axis: (-12, 0, 12) becomes "(-12.0, 0.0, 12.0)".
static std::string PlaceText(const Vec3& place) {
    return Format("({0:F1}, {1:F1}, {2:F1})", place.x, place.y, place.z);
}

// Graph JSON sets members by the names listed here, so renaming one breaks the graphs that use it.
// Runtime state such as _timeToWait stays out.
DESCRIBE_MEMBERS(EventListenerAction, ignoreRelevance)
DESCRIBE_MEMBERS(CORVANE_AIAction)
DESCRIBE_MEMBERS(CORVANE_Idle, hasTargetEvent)
DESCRIBE_MEMBERS(CORVANE_Wander, minTimeBetweenEachMove, maxTimeBetweenEachMove, minWanderRadius, maxWanderRadius,
                 idleCenterPosition)
DESCRIBE_MEMBERS(CORVANE_Attack, newTargetEvent, droppedTargetEvent, minSlotWanderTime, maxSlotWanderTime,
                 storeLastPosition)
DESCRIBE_MEMBERS(CORVANE_CheckAbility, abilityModels, selectionHandlerType, availabilityHandlerType,
                 minTimeBetweenAbilities, maxTimeBetweenAbilities, minDistance, maxDistance, minStartingBufferTime,
                 maxStartingBufferTime, minAttackCount, maxAttackCount, onAbilityReady)
DESCRIBE_MEMBERS(CORVANE_PrepareToCastAbility, handlerType, targetHandlerType)
DESCRIBE_MEMBERS(CORVANE_SetCharacterState, state, waitUntilEnd)
DESCRIBE_MEMBERS(CORVANE_HandleSlot, target, onDroppedSlot, onGotSlot)
DESCRIBE_MEMBERS(CORVANE_AIDebug)

void CORVANE_AIAction::OnInit() {
    // Keeps the base's relevance check on. Without it, another enemy's new target would overwrite
    // this machine's variable.
    ignoreRelevance = false;
    _aiTarget = GetMachine().GetVariable<SceneObject*>(AITargetVariableName);
}

void CORVANE_AIAction::OnEnter() {
    CORVANE_EventListener::OnEnter();
    _controller = GetOwner().Get<EnemyController>();
    // Finishing doesn't stop the derived OnEnter that called this one, so overrides still have to
    // check GetEnemy() for null.
    if (!_controller) Finish();
}

void CORVANE_AIAction::OnExit() {
    CORVANE_EventListener::OnExit();
    GetState().description.clear();
}

void CORVANE_AIAction::OnEventReceived(const TargetChangedEvent& evt) {
    if (evt.newTarget == GetTarget()) return;
    // Stored before the hook runs, because the overrides of OnTargetChanged read the new value
    // through GetTarget().
    _aiTarget.Set(evt.newTarget.Get());
    OnTargetChanged();
}

void CORVANE_AIAction::GetDescriptionString(std::string& text) const {
    const SceneObject* target = GetTarget();
    text += "Target: " + (target ? target->GetName() : "None");
}

AbilityHandlerContext CORVANE_AIAction::GetHandlerContext() const {
    return {.controller = GetEnemy(), .target = GetTarget()};
}

void CORVANE_Idle::OnEnter() {
    CORVANE_AIAction::OnEnter();
    if (auto* enemy = GetEnemy()) enemy->SetCharacterState(eCampaignCharacterState::Idle);
}

// Also called from OnUpdate, so a target that was already known on entry fires the event too.
// Losing a target does nothing here.
void CORVANE_Idle::OnTargetChanged() {
    if (GetTarget()) Fire(hasTargetEvent);
}

void CORVANE_Wander::OnEnter() {
    CORVANE_Idle::OnEnter();
    DrawTimeToWait();
}

void CORVANE_Wander::DrawTimeToWait() {
    _timeToWait = GetRandom().Range(minTimeBetweenEachMove, maxTimeBetweenEachMove);
}

void CORVANE_Wander::OnUpdate() {
    CORVANE_Idle::OnUpdate();
    _timeToWait -= GetClock().delta;
    if (_timeToWait > 0) return;
    DrawTimeToWait();
    // Picks a direction on the full circle and then a distance, at the height of the centre. Angle
    // 0 and radius 4 give an offset of (4, 0, 0). As the radius is drawn evenly, destinations lie
    // denser near the centre.
    const float angle = GetRandom().Range(0.0f, 2 * std::numbers::pi_v<float>);
    const float radius = GetRandom().Range(minWanderRadius, maxWanderRadius);
    _latestDestination = idleCenterPosition.Get() + Vec3(std::cos(angle), 0, std::sin(angle)) * radius;
    if (auto* enemy = GetEnemy()) enemy->MoveToPosition(_latestDestination);
}

void CORVANE_Wander::OnExit() {
    CORVANE_AIAction::OnExit();
    auto* targeting = GetEnemy() ? GetEnemy()->TargetingComponent() : nullptr;
    // Withdraws the last order, or the enemy would go on walking to it in the next state.
    if (targeting) targeting->SetMovementTarget(std::nullopt);
}

void CORVANE_Wander::GetDescriptionString(std::string& text) const {
    CORVANE_AIAction::GetDescriptionString(text);
    text += "\nWander Center: " + PlaceText(idleCenterPosition.Get());
    text += "\nLatest Destination: " + PlaceText(_latestDestination);
}

void CORVANE_Attack::OnEnter() {
    CORVANE_AIAction::OnEnter();
    EventManager::AddListener(this, &CORVANE_Attack::OnSlotLayerChanged);
    if (auto* enemy = GetEnemy()) enemy->SetAttackTarget(GetTarget());
}

void CORVANE_Attack::DrawTimeToWait() {
    // Not called on entry: the wait starts at 0, so an enemy without a slot moves off in its first
    // update that has a target.
    _timeToWait = GetRandom().Range(minSlotWanderTime, maxSlotWanderTime);
}

void CORVANE_Attack::OnUpdate() {
    EnemyController* enemy = GetEnemy();
    if (!enemy) return Finish();
    const CharacterComponent& character = *enemy->Character();
    const auto* moves = character.MoveController();
    // The character may have become idle after a cast.
    const bool isResting = moves && moves->HasAnimator() && moves->IsInCharacterState({eCharacterAnimationState::Idle});
    if (character.IsIdle() && isResting) {
        // Gives the attack order again once both the character and its animation are idle;
        // otherwise the enemy could stand about after a cast.
        enemy->SetAttackTarget(GetTarget());
    }
    if (_hasAttackSlot) return;
    _timeToWait -= GetClock().delta;
    const SceneObject* target = GetTarget();
    // The wait runs on below zero while there is no target, so a move follows as soon as one
    // appears. With a slot the countdown stands still.
    if (_timeToWait > 0 || !target) return;
    enemy->MoveToPosition(enemy->GetBestPatrolPosition(target->GetPosition()));
    DrawTimeToWait();
}

void CORVANE_Attack::OnSlotLayerChanged(const SlotLayerChangedEvent& evt) {
    // This listener has no relevance check of its own, so events of other characters are dropped
    // here, as are repeats of the known value.
    if (evt.character != &GetOwner() || evt.isAttackSlot == _hasAttackSlot) return;
    _hasAttackSlot = evt.isAttackSlot;
    // A fresh wait keeps the enemy from walking off the moment it loses its slot.
    if (!_hasAttackSlot) DrawTimeToWait();
}

void CORVANE_Attack::OnTargetChanged() {
    // A switch from one target to another counts as new. The controller gets that target when the
    // state is entered again or in the idle branch of OnUpdate.
    Fire(GetTarget() ? newTargetEvent : droppedTargetEvent);
}

void CORVANE_Attack::OnExit() {
    CORVANE_AIAction::OnExit();
    EventManager::RemoveListener(this, &CORVANE_Attack::OnSlotLayerChanged);
    if (auto* enemy = GetEnemy()) enemy->SetAttackTarget(nullptr);
    storeLastPosition.Set(GetOwner().GetPosition());
}

void CORVANE_Attack::GetDescriptionString(std::string& text) const {
    CORVANE_AIAction::GetDescriptionString(text);
    const SceneObject* target = GetTarget();
    text += Format("\nAITarget: {0}\nHas Slot: {1}", target ? target->GetName() : "null", _hasAttackSlot);
}

void CORVANE_CheckAbility::OnEnter() {
    CORVANE_AIAction::OnEnter();
    if (!GetEnemy()) return;
    // Drops the choice of an earlier round, so that a later state can't cast it by mistake.
    GetEnemy()->SelectedAbility = nullptr;
    if (_abilities.empty()) FindAbilities();
    if (_abilities.empty()) return Finish();
    // Handlers are made on the first entry that finds abilities and then kept, so their counters
    // survive leaving the state.
    if (!std::exchange(_isSetUp, true)) CreateHandlers();
}

void CORVANE_CheckAbility::FindAbilities() {
    const auto* component = GetOwner().Get<AbilityComponent>();
    if (!component) return;
    for (const auto& model : abilityModels) {
        // Null models and abilities that the owner lacks are skipped. The order of abilityModels
        // is kept, and it decides which ability comes first.
        Ability* ability = model ? component->FindAbility(model->abilityName) : nullptr;
        if (ability) _abilities.emplace_back(ability);
    }
}

void CORVANE_CheckAbility::CreateHandlers() {
    const AbilityHandlerContext context = GetHandlerContext();
    _selectionHandler = AbilitySelectionHandler::Create(selectionHandlerType, context, _abilities);
    for (const auto& member : NamesOf(availabilityHandlerType).Members()) {
        const auto kind = static_cast<eAbilityAvailabilityHandlers>(member.value);
        // The setting is a set of flags; each named flag that is set gets its own handler.
        if (!QZ::Flag::IsSet(availabilityHandlerType, kind)) continue;
        _activeAvailabilityHandlers.push_back(AbilityAvailabilityHandler::Create(kind, context, *this));
    }
}

void CORVANE_CheckAbility::OnUpdate() {
    if (_selectionHandler) _selectionHandler->OnUpdate();
    for (const auto& handler : _activeAvailabilityHandlers) handler->OnUpdate();

    // Without a selection handler the first ability found is the candidate. OnEnter finishes on an
    // empty list, which front() relies on.
    Ability* candidate = _selectionHandler ? _selectionHandler->Select() : _abilities.front().Get();
    if (!candidate || candidate->IsAvailable() != eCastResult::ReadyToCast) return;
    const auto agrees = [](const auto& handler) { return handler->ShouldFireAbility(); };
    // With no handlers all_of is true, so readiness alone decides.
    if (!std::ranges::all_of(_activeAvailabilityHandlers, agrees)) return;

    // Set before the event is fired, because the state it leads to reads SelectedAbility.
    if (auto* enemy = GetEnemy()) enemy->SelectedAbility = candidate;
    Fire(onAbilityReady);
    if (_selectionHandler) _selectionHandler->OnAbilityFired();
    for (const auto& handler : _activeAvailabilityHandlers) handler->OnAbilityFired();
}

void CORVANE_PrepareToCastAbility::OnEnter() {
    CORVANE_AIAction::OnEnter();
    if (!_prepHandler) {
        _prepHandler = AbilityPreparationHandler::Create(handlerType, GetHandlerContext(), targetHandlerType);
    }
    if (!_prepHandler) return Finish();
    // Connected before Prepare(), so that a preparation that ends within that call is heard as
    // well.
    _prepHandler->OnPreparationOver = {this, &CORVANE_PrepareToCastAbility::OnPreparationOver};
    _prepHandler->Prepare();
}

void CORVANE_PrepareToCastAbility::OnUpdate() {
    _prepHandler->OnUpdate();
}

void CORVANE_PrepareToCastAbility::OnPreparationOver() {
    _prepHandler->OnAbilityFired();
    Finish();
}

void CORVANE_SetCharacterState::OnEnter() {
    CORVANE_AIAction::OnEnter();
    if (auto* enemy = GetEnemy()) enemy->SetCharacterState(state);
    if (!waitUntilEnd) Finish();
}

void CORVANE_SetCharacterState::GetDescriptionString(std::string& text) const {
    CORVANE_AIAction::GetDescriptionString(text);
    text += "\nState: " + ToText(state);
}

void CORVANE_HandleSlot::OnEnter() {
    if (!target.Get()) Finish();
}

void CORVANE_HandleSlot::OnUpdate() {
    const bool hasTarget = target.Get() != nullptr;
    // Acts on changes only. With _hadTarget false and an object present, the first update fires
    // onGotSlot; the next one finds both true and returns.
    if (std::exchange(_hadTarget, hasTarget) == hasTarget) return;
    Fire(hasTarget ? onGotSlot : onDroppedSlot);
}

void CORVANE_AIDebug::OnEnter() {
    Rect& box = GetState().box;
    _originalBox = box;
    // Shifts the box by half the difference before the width is replaced, so its centre stays: x
    // 100 and width 120 become x 60 and width 200, both centred on 160.
    box.x += (box.width - BigStateWidth) * 0.5f;
    box.width = BigStateWidth;
}

void CORVANE_AIDebug::OnUpdate() {
    std::string text;
    for (const auto& action : GetState().actions) {
        // The state may hold actions that describe nothing; the cast passes over them.
        if (auto* described = dynamic_cast<const IAIDebug*>(action.get())) described->GetDescriptionString(text);
    }
    GetState().description = text;
}

void CORVANE_AIDebug::OnExit() {
    GetState().description.clear();
    if (_originalBox) GetState().box = *_originalBox;
    _originalBox.reset();
}

}  // namespace game
