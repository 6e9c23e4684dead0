#pragma once

#include "engine/base/Enum.h"
#include "shell/events/ReplicatedEvent.h"

namespace game {

class CappedResource;

/// Damage was calculated but not applied yet. The amount is the change of health.
struct AboutToTakeDamageEvent : GameEvent {
    Ref<SceneObject> instigator;
    Ref<SceneObject> target;
    float damageAmount = 0;

    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {target}; }
};

/// A character has less health than before.
struct OnDamageEvent : GameEvent, VisibleAtDesignLevel<OnDamageEvent> {
    float damageAmount = 0;
    Ref<SceneObject> attacker;
    Ref<SceneObject> target;

    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {attacker, target}; }
    void UpdateFsmEventData(GraphEventData& data) const { data.number = damageAmount, data.object = target; }
};

/// The health of a character was set, possibly to the same value.
struct CappedResourceUpdateEvent : GameEvent {
    Ref<SceneObject> target;
    const CappedResource* resource = nullptr;
};

struct OnDeathEvent : Replicated<OnDeathEvent>, VisibleAtDesignLevel<OnDeathEvent> {
    /// The killer and the dead.
    using Replicated::Replicated;
    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {target}; }
};

struct OnSpawnEvent : Replicated<OnSpawnEvent>, VisibleAtDesignLevel<OnSpawnEvent> {
    explicit OnSpawnEvent(SceneObject* character = nullptr) : Replicated(nullptr, character) {}
    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {target}; }
};

/// An enemy or a treasure box was put into the scene.
struct SpawnEndedEvent : GameEvent {
    Ref<SceneObject> instigator;
};

/// An enemy has changed its target.
struct TargetChangedEvent : GameEvent, VisibleAtDesignLevel<TargetChangedEvent> {
    Ref<SceneObject> owner;
    Ref<SceneObject> newTarget;
    Ref<SceneObject> previousTarget;

    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {owner}; }
    void UpdateFsmEventData(GraphEventData& data) const { data.object = newTarget; }
};

/// A character has used an ability to its end.
struct OnAbilityEvent : GameEvent, VisibleAtDesignLevel<OnAbilityEvent> {
    Ref<SceneObject> owner;
    std::string abilityName;

    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {owner}; }
    void UpdateFsmEventData(GraphEventData& data) const { data.text = abilityName; }
};

struct SlotLayerChangedEvent : GameEvent, VisibleAtDesignLevel<SlotLayerChangedEvent> {
    Ref<SceneObject> character;
    bool isAttackSlot = false;

    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {character}; }
};

ENUM(eEquipmentSlot, Chest = 0, Leg, Glove, Helm, Head, Weapon)

struct EquipmentChangedEvent : GameEvent {
    bool isEquip = false;
    eEquipmentSlot inSlot = eEquipmentSlot::Chest;
};

struct GoldChangedEvent : GameEvent {
    int newGold = 0;
};

struct OnXPGainedEvent : Replicated<OnXPGainedEvent> {
    explicit OnXPGainedEvent(SceneObject* character = nullptr, int xpIncrease = 0)
        : Replicated(nullptr, character), xpIncrease(xpIncrease) {}
    /// Not sent to other clients.
    int xpIncrease;
};

struct OnGoldGainedEvent : Replicated<OnGoldGainedEvent> {
    explicit OnGoldGainedEvent(SceneObject* character = nullptr, int goldIncrease = 0)
        : Replicated(nullptr, character), goldIncrease(goldIncrease) {}
    /// Not sent to other clients.
    int goldIncrease;
};

/// The data of the player's character was reloaded.
struct CharacterRecordReloadEvent : GameEvent {};
/// The list of the player's characters has arrived.
struct OnCharacterLoadedEvent : GameEvent {};

}  // namespace game
