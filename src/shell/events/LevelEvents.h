/*
 * Declares what happens in a level as plain data for the event bus. Events based on Replicated
 * carry an instigator and a target, and those that add a field override Serialize to send it too.
 * GetRelevantGameObjects names the scene objects that an event concerns, and UpdateFsmEventData
 * copies one of its fields into the data of a graph.
 */
#pragma once

#include "shell/events/ReplicatedEvent.h"

#include <algorithm>

namespace game {

struct LevelStartEvent : Replicated<LevelStartEvent>, VisibleAtDesignLevel<LevelStartEvent> {};
struct LevelEndEvent : Replicated<LevelEndEvent>, VisibleAtDesignLevel<LevelEndEvent> {};

/// The enemies of a spawner become aggressive, or calm down.
struct SpawnerEnemiesAggroEvent : Replicated<SpawnerEnemiesAggroEvent> {
    // The spawner travels as the target and the instigator stays null, so listeners must read
    // target. With the defaults the event can be built empty and then filled by Serialize.
    explicit SpawnerEnemiesAggroEvent(SceneObject* spawner = nullptr, bool isAggroStarting = false)
        : Replicated(nullptr, spawner), isAggroStarting(isAggroStarting) {}
    bool isAggroStarting;

    void Serialize(QZ::BitStream& stream) override;
};

struct SpawnerFinishedSpawningEvent : Replicated<SpawnerFinishedSpawningEvent>,
                                      VisibleAtDesignLevel<SpawnerFinishedSpawningEvent> {
    explicit SpawnerFinishedSpawningEvent(SceneObject* spawner = nullptr) : Replicated(nullptr, spawner) {}
    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {target}; }
};

struct AllSpawnerEnemiesKilledEvent : GameEvent, VisibleAtDesignLevel<AllSpawnerEnemiesKilledEvent> {
    // This event isn't replicated, so it has no target and needs a field of its own for the
    // spawner.
    Ref<SceneObject> spawner;

    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {spawner}; }
    void UpdateFsmEventData(GraphEventData& data) const { data.object = spawner; }
};

/// A character has reached its destination.
struct PathTargetReachedEvent : GameEvent, VisibleAtDesignLevel<PathTargetReachedEvent> {
    Vec3 position{0};
    Ref<SceneObject> pather;

    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {pather}; }
    // The graph gets the position alone; the walking object is found through
    // GetRelevantGameObjects.
    void UpdateFsmEventData(GraphEventData& data) const { data.vector = position; }
};

struct OnInteractEvent : GameEvent, VisibleAtDesignLevel<OnInteractEvent> {
    Ref<SceneObject> player;
    Ref<SceneObject> interactable;

    // Neither this list nor the graph's data mentions the player; code that needs it must read the
    // field.
    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {interactable}; }
    void UpdateFsmEventData(GraphEventData& data) const { data.object = interactable; }
};

struct CollisionTriggerEvent : Replicated<CollisionTriggerEvent>, VisibleAtDesignLevel<CollisionTriggerEvent> {
    explicit CollisionTriggerEvent(SceneObject* instigator = nullptr, SceneObject* target = nullptr,
                                   bool isEntering = false)
        : Replicated(instigator, target), isEntering(isEntering) {}
    bool isEntering;

    void Serialize(QZ::BitStream& stream) override;
    // The list has two entries even if one object is null, so callers must check them.
    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {instigator, target}; }
};

/// The navigation mesh was rebuilt.
struct NavMeshScanEvent : GameEvent {};
/// The level fills its zones.
struct PopulateZonesPlayingEvent : GameEvent {};

/// What a quest may wait for.
struct QuestEvent : GameEvent, VisibleAtDesignLevel<QuestEvent> {
    bool isLocal = false;
};

// Names itself to VisibleAtDesignLevel again, because the base inherited through QuestEvent is
// bound to QuestEvent.
struct QuestPlayerAbilityCastEvent : QuestEvent, VisibleAtDesignLevel<QuestPlayerAbilityCastEvent> {
    std::string abilityName;
    std::string line;
    int slot = 0;
    int gesture = 0;
};

struct QuestVolumeEnteredEvent : QuestEvent, VisibleAtDesignLevel<QuestVolumeEnteredEvent> {
    std::string volumeName;
};

/// An objective of a quest is done. The pointer only identifies the objective: don't dereference it.
struct QuestObjectiveCompleteEvent : GameEvent {
    const void* questObjective = nullptr;
    std::vector<std::string> completionStrings;

    // Compares addresses and doesn't read the objective. An event without an objective matches a
    // null argument.
    bool IsObjectiveBeingCompleted(const void* objective) const { return objective == questObjective; }
    // A whole string must match, including its case: if the list holds "GateOpen", the text "Gate"
    // gives false. An empty list contains nothing.
    bool DoesContainCompletionString(const std::string& text) const {
        return std::ranges::find(completionStrings, text) != completionStrings.end();
    }
};

}  // namespace game
