/*
 * Lets a graph cast effects, aim and check abilities, read a character's state, count attacks and
 * teach a gesture. An action starts in OnEnter and, if it needs more than one frame, goes on in
 * OnUpdate or waits for a callback. Finish ends the action but not the running method, and Fire
 * sends the event whose name the graph's author has filled in. An object that the graph leaves
 * unset falls back to the action's owner through OwnerOr.
 */
#include "dungeon/actions/AbilityActions.h"

#include "characters/abilities/Ability.h"
#include "characters/control/CombatController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/CharacterModel.h"
#include "characters/effects/ReceiverComponents.h"
#include "core/runtime/Debug.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "engine/base/Describe.h"
#include "shell/events/EventManager.h"

namespace game {

// Lists the fields that a graph fills in; working state such as _controller and _attackCount stays
// out.
DESCRIBE_MEMBERS(CORVANE_ApplyEffect, effectModel, owner, target)
DESCRIBE_MEMBERS(CORVANE_PrepareAbility, caster, target, targetPosition, abilityName, callOnPrepared)
DESCRIBE_MEMBERS(CORVANE_IsAbilityAvailable, gameObject, abilityName, target, position, callOnTrue, callOnFalse,
                 everyFrame)
DESCRIBE_MEMBERS(CORVANE_IsInCombat, gameObject, callEvent, everyFrame)
DESCRIBE_MEMBERS(CORVANE_GetResource, gameObject, resourceType, percent, storeValue, everyFrame)
DESCRIBE_MEMBERS(CORVANE_CompareClass, GameObject, callIfEquals, callIfDifferent, className)
DESCRIBE_MEMBERS(CORVANE_CountAttacks, eventThreshold, callEvent, resetOnRestart)
DESCRIBE_MEMBERS(CORVANE_TeachAbility, slot)

/// The object to aim at. Null if the graph only sets a position; the owner if it sets neither.
static SceneObject* FindAim(const GraphAction& action, const GraphValue<SceneObject*>& target,
                            const GraphValue<Vec3>& place) {
    // A target wins even if a position is set as well, because the null is returned only when the
    // target is unset.
    return target.IsNone() && !place.IsNone() ? nullptr : action.OwnerOr(target);
}

void CORVANE_ApplyEffect::OnEnter() {
    // Comes first so that the early return below ends the action too.
    Finish();
    SceneObject* source = OwnerOr(owner);
    SceneObject* victim = OwnerOr(target);
    if (source) source->GetOrAdd<GenericEffectReceiver>();
    if (!effectModel || !source || !victim) return;
    // The effect may be used by this graph alone, so nothing else need have loaded it.
    if (!effectModel->HasBeenPreloaded()) effectModel->Preload();
    const ContextHandle context = EffectContext::Create();
    context->Initialize(source, victim);
    effectModel->CreateAndCast(source, victim, *context);
}

void CORVANE_PrepareAbility::OnEnter() {
    if (const auto* object = OwnerOr(caster)) _controller = object->Get<Controller>();
    const Ability* ability = _controller ? _controller->FindAbility(abilityName.Get()) : nullptr;
    if (!ability) return Finish();
    _controller->StartPreparingToCast(ability->Index());
}

void CORVANE_PrepareAbility::OnUpdate() {
    if (!_controller) return Finish();
    const SceneObject* object = FindAim(*this, target, targetPosition);
    // Passed anew on each update, so the aim follows a target that moves.
    _controller->UpdatePreparingAbility(object ? object->GetPosition() : targetPosition.Get());
    if (_controller->IsAbilityPreparationOver()) Fire(callOnPrepared);
}

void CORVANE_IsAbilityAvailable::OnEnter() {
    const SceneObject* object = OwnerOr(gameObject);
    _controller = object ? object->Get<Controller>() : nullptr;
    _ability = _controller ? _controller->FindAbility(abilityName.Get()) : nullptr;
    // Checks at once, so the answer comes in the frame of entry.
    if (_ability) return OnUpdate();
    QZ::Debug::LogError("Could not find ability with name: {0}", abilityName.Get());
    Finish();
}

void CORVANE_IsAbilityAvailable::OnUpdate() {
    // Without everyFrame the action finishes here, yet still checks and fires once below. Only a
    // missing controller or ability prevents that.
    if (!everyFrame || !_controller || !_ability) Finish();
    if (!_controller || !_ability) return;
    SceneObject* object = FindAim(*this, target, position);
    const Vec3 point = object ? object->GetPosition() : position.Get();
    // The object is null when the graph aims at a bare position, so the point is passed
    // separately.
    Fire(_controller->CanFireAbilityOn(*_ability, object, point) ? callOnTrue : callOnFalse);
}

void CORVANE_IsInCombat::OnUpdate() {
    const SceneObject* object = OwnerOr(gameObject);
    const auto* combat = object ? object->Get<CombatController>() : nullptr;
    // Being out of combat fires nothing; the graph hears only of the positive case.
    if (combat && combat->EnemiesAttackingMe() > 0) Fire(callEvent);
    if (!everyFrame) Finish();
}

void CORVANE_GetResource::OnEnter() {
    if (const auto* object = OwnerOr(gameObject)) _controller = object->Get<Controller>();
    OnUpdate();
}

void CORVANE_GetResource::OnUpdate() {
    if (!_controller) return Finish();
    storeValue.Set(_controller->GetResourceValue(resourceType, percent.Get()));
    if (!everyFrame.Get()) Finish();
}

void CORVANE_CompareClass::OnEnter() {
    Finish();
    const SceneObject* object = OwnerOr(GameObject);
    const auto* controller = object ? object->Get<Controller>() : nullptr;
    if (!controller) return;
    const CharacterModel* model = controller->Model();
    // A character without a model or class counts as different. Without a controller, neither
    // event fires.
    const bool isEqual = model && model->characterClass && model->characterClass->className == className;
    Fire(isEqual ? callIfEquals : callIfDifferent);
}

void CORVANE_CountAttacks::OnEnter() {
    if (resetOnRestart.Get()) _attackCount = 0;
    EventManager::AddListener(this, &CORVANE_CountAttacks::OnDamage);
}

void CORVANE_CountAttacks::OnDamage(const OnDamageEvent& event) {
    // The attacker is tested first, so hits by others don't raise the count. With a threshold of
    // 3, the owner's first two hits return here and the third goes on.
    if (event.attacker != &GetOwner() || ++_attackCount != eventThreshold.Get()) return;
    // Stops listening before the event fires, so that damage caused by the event isn't counted.
    EventManager::RemoveListener(this, &CORVANE_CountAttacks::OnDamage);
    Finish();
    Fire(callEvent);
}

void CORVANE_CountAttacks::OnExit() {
    // Needed when the graph leaves the action before the threshold is reached.
    EventManager::RemoveListener(this, &CORVANE_CountAttacks::OnDamage);
}

void CORVANE_TeachAbility::OnEnter() {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    auto* abilities = player ? player->Get<AbilityComponent>() : nullptr;
    // The action stays active until the callback reports that the lesson is over.
    if (abilities) abilities->TeachGesture(slot, {this, [this] { Finish(); }});
}

}  // namespace game
