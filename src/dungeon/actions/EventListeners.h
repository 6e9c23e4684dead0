/*
 * Declares the actions by which a state waits for something to happen in the game and then moves
 * on. They come in three forms: CallEventListener asks a virtual Accepts before it fires,
 * EventToCallListener fires without a condition, and the remaining classes override
 * OnEventReceived themselves because their event member has another name or because they choose
 * between two. Whether an event concerns the owner is checked either in the class itself or before
 * the event gets to it. Graphs fill in the public members; those of type GraphValue can be bound
 * to a variable of the machine.
 */
#pragma once

#include "dungeon/actions/EventListenerAction.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/InventoryEvents.h"
#include "shell/events/LevelEvents.h"
#include "shell/events/StoryEvents.h"

// Each of these turns a game event into an event of its own state machine. Variables are written first, so the next
// state sees them.

namespace game {

// Only Refs to these are held here, so the header does without their definitions.
class QuestModel;
class QuestObjectiveModel;
class StatsComponent;

/// Fires on each event for which Accepts returns true.
template <class Event>
class CallEventListener : public CORVANE_EventListener<Event> {
public:
    // The event sent to the state machine, whose transitions decide what follows.
    std::string callEvent;

protected:
    /// Also writes the variables.
    virtual bool Accepts(const Event&) { return true; }

private:
    // Accepts runs exactly once per event and before Fire. An override that can refuse should do
    // so before it writes, or a refused event would still change the variables.
    void OnEventReceived(const Event& evt) override {
        // Fire belongs to a base that depends on Event, so the compiler finds it only through
        // this.
        if (Accepts(evt)) this->Fire(callEvent);
    }
};

/// Fires on each event.
template <class Event>
class EventToCallListener : public CORVANE_EventListener<Event> {
public:
    // Has the same role as callEvent, but graphs know it by this other key.
    std::string eventToCall;

private:
    void OnEventReceived(const Event&) override { this->Fire(eventToCall); }
};

// Fights

/// The owner is about to take deadly damage.
class CORVANE_AboutToDieEventListener : public CORVANE_EventListener<AboutToTakeDamageEvent> {
    // The base named here is EventListenerAction and not the template in between. Members
    // inherited from a template, such as callEvent, are therefore listed again by every class that
    // uses them.
    DESCRIBE(CORVANE_AboutToDieEventListener, EventListenerAction)
public:
    std::string onReceived;

    void OnEnter() override;

private:
    // Does not compare the target with the owner, though the tests expect a threat to somebody
    // else to be ignored, so that has to be settled before this call.
    void OnEventReceived(const AboutToTakeDamageEvent& evt) override;

    // Set on entry and empty if the owner has no such component.
    Ref<StatsComponent> _stats;
};

/// The owner has hit somebody.
class CORVANE_AttackEventListener : public CallEventListener<OnDamageEvent> {
    DESCRIBE(CORVANE_AttackEventListener, EventListenerAction)
public:
    // Takes the amount from the event with its sign unchanged. A graph may leave it out, as the
    // tests do.
    GraphValue<float> damageAmount;

private:
    bool Accepts(const OnDamageEvent& evt) override;
};

/// The owner was hit.
class CORVANE_DamagedEventListener : public CallEventListener<OnDamageEvent> {
    DESCRIBE(CORVANE_DamagedEventListener, EventListenerAction)
public:
    GraphValue<SceneObject*> storeAttacker;

private:
    bool Accepts(const OnDamageEvent& evt) override;
};

/// The owner has hit somebody or was hit.
class CORVANE_OnDamageListener : public CallEventListener<OnDamageEvent> {
    DESCRIBE(CORVANE_OnDamageListener, EventListenerAction)
public:
    GraphValue<SceneObject*> storeDamaged;
    GraphValue<SceneObject*> storeAttacker;
    GraphValue<float> storeDamageAmount;

private:
    // Returns true for every event it gets. Narrowing them to the owner's own fights happens
    // earlier, and ignoreRelevance in the graph lifts it.
    bool Accepts(const OnDamageEvent& evt) override;
};

// Stores both sides of the death. It matters which side the owner is on: with the owner and one
// other object, the tests expect only one of the two orders to fire.
class CORVANE_OnDeathListener : public CallEventListener<OnDeathEvent> {
    DESCRIBE(CORVANE_OnDeathListener, EventListenerAction)
public:
    GraphValue<SceneObject*> storeKilled;
    GraphValue<SceneObject*> storeKiller;

private:
    bool Accepts(const OnDeathEvent& evt) override;
};

/// An ability has ended.
class CORVANE_OnAbilityUseListener : public CallEventListener<OnAbilityEvent> {
    DESCRIBE(CORVANE_OnAbilityUseListener, EventListenerAction)
public:
    // Receives the event's abilityName.
    GraphValue<std::string> storeAnimationName;
    GraphValue<SceneObject*> storeGameObject;

private:
    bool Accepts(const OnAbilityEvent& evt) override;
};

/// The health of any character has fallen to this part of its maximum.
class CORVANE_OnAtPercentLife : public CallEventListener<CappedResourceUpdateEvent> {
    DESCRIBE(CORVANE_OnAtPercentLife, EventListenerAction)
public:
    /// From 0 to 1.
    GraphValue<float> percentage;
    // Receives the character whose health fell, which need not be the owner.
    GraphValue<SceneObject*> storeGameObject;

private:
    bool Accepts(const CappedResourceUpdateEvent& evt) override;
};

/// The owner has changed or lost its target.
class CORVANE_TargetChangedEventListener : public CORVANE_EventListener<TargetChangedEvent> {
    DESCRIBE(CORVANE_TargetChangedEventListener, EventListenerAction)
public:
    // A graph may name just one of the two events, as the tests do; the target variable is written
    // in either case.
    std::string validTargetEvent;
    std::string invalidTargetEvent;

private:
    void OnEventReceived(const TargetChangedEvent& evt) override;
};

// Has no check of its own, yet a change on another character must not fire it, so it relies on
// such events being held back before OnEventReceived.
class CORVANE_SlotLayerChangedEventListener : public CORVANE_EventListener<SlotLayerChangedEvent> {
    DESCRIBE(CORVANE_SlotLayerChangedEventListener, EventListenerAction)
public:
    std::string callOnEventReceived;

private:
    void OnEventReceived(const SlotLayerChangedEvent&) override { Fire(callOnEventReceived); }
};

// Spawners

class CORVANE_OnSpawnListener : public CallEventListener<OnSpawnEvent> {
    DESCRIBE(CORVANE_OnSpawnListener, EventListenerAction)
public:
    GraphValue<SceneObject*> storeGameObjectSpawned;

private:
    bool Accepts(const OnSpawnEvent& evt) override;
};

class CORVANE_AllSpawnerEnemiesKilledEventListener : public CallEventListener<AllSpawnerEnemiesKilledEvent> {
    DESCRIBE(CORVANE_AllSpawnerEnemiesKilledEventListener, EventListenerAction)
private:
    bool Accepts(const AllSpawnerEnemiesKilledEvent& evt) override;
};

// Keeps the default Accepts, unlike the listener above, which compares the spawner itself. The
// tests still expect another spawner's event to be ignored.
class CORVANE_SpawnerFinishedSpawningEventListener : public CallEventListener<SpawnerFinishedSpawningEvent> {
    DESCRIBE(CORVANE_SpawnerFinishedSpawningEventListener, EventListenerAction)
};

/// The first of the owner's enemies has found a target.
class CORVANE_InitialAggroEventListener : public CallEventListener<SpawnerEnemiesAggroEvent> {
    DESCRIBE(CORVANE_InitialAggroEventListener, EventListenerAction)
private:
    bool Accepts(const SpawnerEnemiesAggroEvent& evt) override;
};

/// All of the owner's enemies have lost their targets.
class CORVANE_TargetDroppedEventListener : public CallEventListener<SpawnerEnemiesAggroEvent> {
    DESCRIBE(CORVANE_TargetDroppedEventListener, EventListenerAction)
private:
    bool Accepts(const SpawnerEnemiesAggroEvent& evt) override;
};

// Story

/// A player uses the owner.
class CORVANE_InteractionEventListener : public CallEventListener<OnInteractEvent> {
    DESCRIBE(CORVANE_InteractionEventListener, EventListenerAction)
public:
    GraphValue<SceneObject*> storePlayer;

private:
    bool Accepts(const OnInteractEvent& evt) override;
};

// The values have to equal those of DialogueEvent::eType, since Accepts compares the two as
// numbers: start is 0 and stop is 1.
ENUM(eDialogueEventType, start = 0, stop)

class Corvane_DialogueEventListener : public CallEventListener<DialogueEvent> {
    DESCRIBE(Corvane_DialogueEventListener, EventListenerAction)
public:
    eDialogueEventType eventToListenFor = eDialogueEventType::start;

private:
    bool Accepts(const DialogueEvent& evt) override;
};

class CORVANE_QuestObjectiveCompleteEventListener : public CallEventListener<QuestObjectiveCompleteEvent> {
    DESCRIBE(CORVANE_QuestObjectiveCompleteEventListener, EventListenerAction)
public:
    // Must be set along with questObjective, or the listener never fires.
    Ref<QuestModel> quest;
    Ref<QuestObjectiveModel> questObjective;

private:
    bool Accepts(const QuestObjectiveCompleteEvent& evt) override;
};

/// Reacts to every objective that has this completion string.
class CORVANE_QuestObjectiveCompletionStringListener : public CallEventListener<QuestObjectiveCompleteEvent> {
    DESCRIBE(CORVANE_QuestObjectiveCompletionStringListener, EventListenerAction)
public:
    std::string completionString;

private:
    bool Accepts(const QuestObjectiveCompleteEvent& evt) override;
};

class CORVANE_IntroCompleteEventListener : public CallEventListener<IntroCompleteEvent> {
    DESCRIBE(CORVANE_IntroCompleteEventListener, EventListenerAction)
};

// Items and spirits

class CORVANE_ItemEquipped : public CORVANE_EventListener<EquipmentChangedEvent> {
    DESCRIBE(CORVANE_ItemEquipped, EventListenerAction)
public:
    // Only this slot counts. A graph that names no slot listens for the chest.
    eEquipmentSlot itemType = eEquipmentSlot::Chest;
    std::string onItemEquipped;

private:
    void OnEventReceived(const EquipmentChangedEvent& evt) override;
};

// Unlike CORVANE_ItemEquipped this looks at the slot alone, as there is no flag to check.
class CORVANE_SpiritEquipped : public CORVANE_EventListener<SpiritEquippedEvent> {
    DESCRIBE(CORVANE_SpiritEquipped, EventListenerAction)
public:
    eSpiritSlot slotType = eSpiritSlot::Auto;
    std::string onSpiritEquipped;

private:
    void OnEventReceived(const SpiritEquippedEvent& evt) override;
};

// This and the five classes below react to the mere fact that the event was raised: they look at
// none of its data and store nothing.
class CORVANE_DiscardItemEventListener : public EventToCallListener<DiscardItemEvent> {
    DESCRIBE(CORVANE_DiscardItemEventListener, EventListenerAction)
};
class CORVANE_FuseOrPowerUpEventListener : public EventToCallListener<FuseOrPowerUpSpiritEvent> {
    DESCRIBE(CORVANE_FuseOrPowerUpEventListener, EventListenerAction)
};
class CORVANE_SellSpiritEventListener : public EventToCallListener<SellSpiritEvent> {
    DESCRIBE(CORVANE_SellSpiritEventListener, EventListenerAction)
};
class CORVANE_OnSacrificeSlotsAppeared : public EventToCallListener<SacrificeSlotsAppearEvent> {
    DESCRIBE(CORVANE_OnSacrificeSlotsAppeared, EventListenerAction)
};
class CORVANE_SpiritAddedForSacrificeEventListener : public EventToCallListener<SpiritAddedForSacrificeEvent> {
    DESCRIBE(CORVANE_SpiritAddedForSacrificeEventListener, EventListenerAction)
};
class CORVANE_SpiritSelectedEventListener : public EventToCallListener<OnSpiritSelectedEvent> {
    DESCRIBE(CORVANE_SpiritSelectedEventListener, EventListenerAction)
};

}  // namespace game
