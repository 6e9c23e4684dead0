#pragma once

#include "dungeon/records/DungeonModel.h"
#include "engine/graph/TriggerEvent.h"
#include "service/ResponseCode.h"

// Actions with which level graphs start spawners, check quests and change the level.

namespace game {

class QuestModel;
class QuestObjectiveModel;
class SpawnerComponent;

/// Base of the actions on all enemies of a spawner: that of an object or, if it has none, the owner's.
class CORVANE_SpawnerBehaviour : public GraphAction {
    DESCRIBE(CORVANE_SpawnerBehaviour, GraphAction)
public:
    GraphValue<SceneObject*> spawnerGO;

    void OnEnter() override;

protected:
    CORVANE_SpawnerBehaviour() = default;
    virtual void Run(SpawnerComponent& spawner) = 0;

private:
    Ref<SpawnerComponent> _spawnerComponent;
};

/// Makes the enemies attack a player. Without one, they choose their targets themselves.
class CORVANE_ForceAttackTarget : public CORVANE_SpawnerBehaviour {
    DESCRIBE(CORVANE_ForceAttackTarget, CORVANE_SpawnerBehaviour)
public:
    GraphValue<SceneObject*> target;

private:
    void Run(SpawnerComponent& spawner) override;
};

ENUM(eAllowedTeam, Interactable = 0, Enemy)

/// Changes enemies to NPCs that the player can talk to, or back.
class CORVANE_NPCSwitchTeam : public CORVANE_SpawnerBehaviour {
    DESCRIBE(CORVANE_NPCSwitchTeam, CORVANE_SpawnerBehaviour)
public:
    eAllowedTeam team = eAllowedTeam::Interactable;

private:
    void Run(SpawnerComponent& spawner) override;
};

/// Starts a manual spawner. Sends "FINISHED SPAWNING" to the state machine when all enemies exist, even if its state
/// has changed by then.
class CORVANE_Spawn : public GraphAction {
    DESCRIBE(CORVANE_Spawn, GraphAction)
public:
    Ref<SpawnerComponent> Spawner;
    /// The last enemy.
    GraphValue<SceneObject*> storeSpawned;

    void OnEnter() override;

private:
    void Listen(bool listen);
    void OnSpawnEnemy(SpawnerComponent& spawner, SceneObject& enemy);
    void OnEnemiesSpawned(SpawnerComponent& spawner, int count);
};

/// Finds the spawner of an enemy.
class CORVANE_GetSpawner : public GraphAction {
    DESCRIBE(CORVANE_GetSpawner, GraphAction)
public:
    GraphValue<SceneObject*> enemyGameObject;
    GraphValue<SceneObject*> spawner;

    void OnEnter() override;
};
class CORVANE_GetSpawnerLocation : public GraphAction {
    DESCRIBE(CORVANE_GetSpawnerLocation, GraphAction)
public:
    GraphValue<SceneObject*> enemyGameObject;
    GraphValue<SceneObject*> spawner;

    void OnEnter() override;
};

/// Makes an object for all players.
class CORVANE_NetworkInstantiate : public GraphAction {
    DESCRIBE(CORVANE_NetworkInstantiate, GraphAction)
public:
    /// The template.
    GraphValue<SceneObject*> gameObject;
    GraphValue<SceneObject*> spawnPoint;
    /// Relative to the spawn point, if there is one.
    GraphValue<Vec3> position;
    /// In degrees; replaces the spawn point's rotation.
    GraphValue<Vec3> rotation;
    GraphValue<SceneObject*> storeObject;

    void OnInit() override;
    void OnEnter() override;
};

class CORVANE_IsQuestComplete : public GraphAction {
    DESCRIBE(CORVANE_IsQuestComplete, GraphAction)
public:
    Ref<QuestModel> quest;
    std::string callIfComplete;
    std::string callIfNOTComplete;
    bool everyFrame = false;

    void OnEnter() override { OnUpdate(); }
    void OnUpdate() override;

protected:
    virtual bool IsComplete() const;
};

/// Without an objective, asks about the whole quest.
class CORVANE_IsQuestObjectiveComplete : public CORVANE_IsQuestComplete {
    DESCRIBE(CORVANE_IsQuestObjectiveComplete, CORVANE_IsQuestComplete)
public:
    Ref<QuestObjectiveModel> questObjective;

protected:
    bool IsComplete() const override;
};

/// Reports to the quests that the player has reached a place.
class Corvane_PostQuestVolumeEntered : public GraphAction {
    DESCRIBE(Corvane_PostQuestVolumeEntered, GraphAction)
public:
    std::string volumeName;

    void OnEnter() override;
};

/// A TriggerEvent that also reacts to the colliders of another object.
class CORVANE_CustomColliderTriggerEvent : public TriggerEvent {
    DESCRIBE(CORVANE_CustomColliderTriggerEvent, TriggerEvent)
public:
    Ref<SceneObject> CollidersContainer;

    void OnEnter() override;
    void OnExit() override;
};

/// Forwards the contacts of its object to the action.
class CustomColliderTriggerEventBridge : public Component {
    DESCRIBE(CustomColliderTriggerEventBridge, Component)
public:
    Ref<CORVANE_CustomColliderTriggerEvent> Owner;

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
};

/// Closes or opens a piece of the navigation mesh.
class CORVANE_SetNavMeshCutActive : public GraphAction {
    DESCRIBE(CORVANE_SetNavMeshCutActive, GraphAction)
public:
    bool active = false;
    GraphValue<SceneObject*> navMeshCutGameObject;

    void OnEnter() override;
};

ENUM(ePropAnimationState, Idle = 0, Open, Close, Docked)

/// Plays a state of all animators of a prop, such as a gate.
class CORVANE_SetPropAnimationState : public GraphAction {
    DESCRIBE(CORVANE_SetPropAnimationState, GraphAction)
public:
    GraphValue<SceneObject*> gameObject;
    ePropAnimationState animState = ePropAnimationState::Idle;

    void OnEnter() override;
};

// Stored graphs contain the next three actions, but the dungeon's game state decides when and how a level ends.

class CORVANE_EndLevel : public GraphAction {
    DESCRIBE(CORVANE_EndLevel, GraphAction)
public:
    bool success = true;

    void OnEnter() override { Finish(); }
};

class CORVANE_ExitToDestination : public GraphAction {
    DESCRIBE(CORVANE_ExitToDestination, GraphAction)
public:
    std::string dungeonName;
    bool goToDungeon = false;
    Ref<DungeonModel> dungeon;
    std::string spawnAtGameObject;
};

/// Plays the level's closing sequence, if it has one.
class CORVANE_ShowSuccessDialogue : public GraphAction {
    DESCRIBE(CORVANE_ShowSuccessDialogue, GraphAction)
public:
    bool goToDungeon = false;
    Ref<DungeonModel> dungeon;
    std::string spawnAtGameObject;

    void OnEnter() override;

    /// Handles the server's reply to the end of the level: asks the player to try again, or opens the loading screen.
    void ExitDungeon(QZ::Lumox::eResponseCode response);
};

}  // namespace game
