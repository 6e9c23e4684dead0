/*
 * Decides which game events a state machine reacts to and what it remembers of them. An event
 * arrives in OnEventReceived, which for many of the listeners asks Accepts; that either turns the
 * event down or writes graph variables and returns true, after which the machine's event is fired.
 * Checks come before the first write, so an event that is turned down leaves the variables as they
 * were. Some listeners compare the event with their owner here, while others take whatever reaches
 * them.
 */
#include "dungeon/actions/EventListeners.h"

#include "characters/stats/StatsComponent.h"
#include "dungeon/actions/BehaviourActions.h"
#include "dungeon/quests/QuestModel.h"
#include "engine/base/Describe.h"

namespace game {

// The names listed here are the keys by which a graph sets the members, as the JSON in the tests
// shows, so renaming a member also changes what graphs must say.
DESCRIBE_MEMBERS(CORVANE_AboutToDieEventListener, onReceived)
DESCRIBE_MEMBERS(CORVANE_AttackEventListener, callEvent, damageAmount)
DESCRIBE_MEMBERS(CORVANE_DamagedEventListener, callEvent, storeAttacker)
DESCRIBE_MEMBERS(CORVANE_OnDamageListener, callEvent, storeDamaged, storeAttacker, storeDamageAmount)
DESCRIBE_MEMBERS(CORVANE_OnDeathListener, callEvent, storeKilled, storeKiller)
DESCRIBE_MEMBERS(CORVANE_OnAbilityUseListener, callEvent, storeAnimationName, storeGameObject)
DESCRIBE_MEMBERS(CORVANE_OnAtPercentLife, callEvent, percentage, storeGameObject)
DESCRIBE_MEMBERS(CORVANE_TargetChangedEventListener, validTargetEvent, invalidTargetEvent)
DESCRIBE_MEMBERS(CORVANE_SlotLayerChangedEventListener, callOnEventReceived)
DESCRIBE_MEMBERS(CORVANE_OnSpawnListener, callEvent, storeGameObjectSpawned)
DESCRIBE_MEMBERS(CORVANE_AllSpawnerEnemiesKilledEventListener, callEvent)
DESCRIBE_MEMBERS(CORVANE_SpawnerFinishedSpawningEventListener, callEvent)
DESCRIBE_MEMBERS(CORVANE_InitialAggroEventListener, callEvent)
DESCRIBE_MEMBERS(CORVANE_TargetDroppedEventListener, callEvent)
DESCRIBE_MEMBERS(CORVANE_InteractionEventListener, callEvent, storePlayer)
DESCRIBE_MEMBERS(Corvane_DialogueEventListener, callEvent, eventToListenFor)
DESCRIBE_MEMBERS(CORVANE_QuestObjectiveCompleteEventListener, callEvent, quest, questObjective)
DESCRIBE_MEMBERS(CORVANE_QuestObjectiveCompletionStringListener, callEvent, completionString)
DESCRIBE_MEMBERS(CORVANE_IntroCompleteEventListener, callEvent)
DESCRIBE_MEMBERS(CORVANE_ItemEquipped, itemType, onItemEquipped)
DESCRIBE_MEMBERS(CORVANE_SpiritEquipped, slotType, onSpiritEquipped)
DESCRIBE_MEMBERS(CORVANE_DiscardItemEventListener, eventToCall)
DESCRIBE_MEMBERS(CORVANE_FuseOrPowerUpEventListener, eventToCall)
DESCRIBE_MEMBERS(CORVANE_SellSpiritEventListener, eventToCall)
DESCRIBE_MEMBERS(CORVANE_OnSacrificeSlotsAppeared, eventToCall)
DESCRIBE_MEMBERS(CORVANE_SpiritAddedForSacrificeEventListener, eventToCall)
DESCRIBE_MEMBERS(CORVANE_SpiritSelectedEventListener, eventToCall)

void CORVANE_AboutToDieEventListener::OnEnter() {
    CORVANE_EventListener::OnEnter();
    // Looked up again on each entry. An owner without this component leaves the Ref empty, and the
    // listener then stays silent.
    _stats = GetOwner().Get<StatsComponent>();
}

void CORVANE_AboutToDieEventListener::OnEventReceived(const AboutToTakeDamageEvent& evt) {
    // Damage is negative here, so adding it gives the health that would be left: 30 + -30 = 0
    // fires, 30 + -29 = 1 does not.
    if (_stats && _stats->GetHealthResource()->Value() + evt.damageAmount <= 0) Fire(onReceived);
}

bool CORVANE_AttackEventListener::Accepts(const OnDamageEvent& evt) {
    if (evt.attacker != &GetOwner()) return false;
    damageAmount.Set(evt.damageAmount);
    return true;
}

bool CORVANE_DamagedEventListener::Accepts(const OnDamageEvent& evt) {
    if (evt.target != &GetOwner()) return false;
    storeAttacker.Set(evt.attacker.Get());
    return true;
}

// There is no owner check, so with ignoreRelevance set in the graph a fight between two others is
// stored and fired as well.
bool CORVANE_OnDamageListener::Accepts(const OnDamageEvent& evt) {
    storeDamaged.Set(evt.target.Get());
    storeAttacker.Set(evt.attacker.Get());
    storeDamageAmount.Set(evt.damageAmount);
    return true;
}

bool CORVANE_OnDeathListener::Accepts(const OnDeathEvent& evt) {
    storeKilled.Set(evt.target.Get());
    storeKiller.Set(evt.instigator.Get());
    return true;
}

bool CORVANE_OnAbilityUseListener::Accepts(const OnAbilityEvent& evt) {
    storeAnimationName.Set(evt.abilityName);
    storeGameObject.Set(evt.owner.Get());
    return true;
}

bool CORVANE_OnAtPercentLife::Accepts(const CappedResourceUpdateEvent& evt) {
    if (!evt.resource || evt.resource->Type() != eResourceType::Health) return false;
    const float limit = percentage.Get() * evt.resource->MaxValue().Value();
    // Fires only on the step that crosses the limit. With a maximum of 200 and 0.5 the limit is
    // 100: 120 to 100 fires, 100 to 80 does not, and neither does healing. After a rise above 100
    // it can fire again.
    if (evt.resource->PreviousValue() <= limit || evt.resource->Value() > limit) return false;
    storeGameObject.Set(evt.target.Get());
    return true;
}

void CORVANE_TargetChangedEventListener::OnEventReceived(const TargetChangedEvent& evt) {
    if (evt.owner != &GetOwner()) return;
    // Written for a lost target too, so the variable becomes null before invalidTargetEvent fires
    // and no state goes on with the old target.
    GetMachine().GetVariable<SceneObject*>(CORVANE_AIAction::AITargetVariableName).Set(evt.newTarget.Get());
    Fire(evt.newTarget ? validTargetEvent : invalidTargetEvent);
}

bool CORVANE_OnSpawnListener::Accepts(const OnSpawnEvent& evt) {
    storeGameObjectSpawned.Set(evt.target.Get());
    return true;
}

bool CORVANE_AllSpawnerEnemiesKilledEventListener::Accepts(const AllSpawnerEnemiesKilledEvent& evt) {
    return evt.spawner == &GetOwner();
}

bool CORVANE_InitialAggroEventListener::Accepts(const SpawnerEnemiesAggroEvent& evt) {
    // The same event type reports both the start and the end of aggro; the flag tells this
    // listener from CORVANE_TargetDroppedEventListener.
    return evt.target == &GetOwner() && evt.isAggroStarting;
}

bool CORVANE_TargetDroppedEventListener::Accepts(const SpawnerEnemiesAggroEvent& evt) {
    return evt.target == &GetOwner() && !evt.isAggroStarting;
}

bool CORVANE_InteractionEventListener::Accepts(const OnInteractEvent& evt) {
    if (evt.interactable != &GetOwner()) return false;
    storePlayer.Set(evt.player.Get());
    return true;
}

bool Corvane_DialogueEventListener::Accepts(const DialogueEvent& evt) {
    // Two separate enums are compared by number, so both must keep the same order and values.
    return static_cast<int>(evt.type) == static_cast<int>(eventToListenFor);
}

bool CORVANE_QuestObjectiveCompleteEventListener::Accepts(const QuestObjectiveCompleteEvent& evt) {
    // Both references have to be set, but the objective alone decides whether the event matches.
    return quest && questObjective && evt.IsObjectiveBeingCompleted(questObjective.Get());
}

bool CORVANE_QuestObjectiveCompletionStringListener::Accepts(const QuestObjectiveCompleteEvent& evt) {
    // The whole string has to match: the tests expect a listener for "gate" to ignore "gates".
    return evt.DoesContainCompletionString(completionString);
}

void CORVANE_ItemEquipped::OnEventReceived(const EquipmentChangedEvent& evt) {
    // The event also reports items being taken off, which isEquip filters out.
    if (evt.isEquip && evt.inSlot == itemType) Fire(onItemEquipped);
}

void CORVANE_SpiritEquipped::OnEventReceived(const SpiritEquippedEvent& evt) {
    if (evt.slot == slotType) Fire(onSpiritEquipped);
}

}  // namespace game
