/*
 * Carries out the steps by which a level's state graph starts spawners, commands their enemies,
 * checks quests and changes props. Inputs come from the action's members, and results go back into
 * graph values or out as events. Most steps do their work on entry and finish even if an input is
 * missing, so the graph moves on. Exceptions are the collider trigger, which relies on its base
 * class and a bridge on another object, and the closing sequence, which leaves finishing to
 * ExitDungeon. Spawning ends its action at once and reports the result later through listeners.
 */
#include "dungeon/actions/LevelActions.h"

#include "characters/control/PlayerController.h"
#include "characters/navigation/NavmeshCut.h"
#include "characters/stats/NPCStatsComponent.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "dungeon/cinematics/OpeningAndClosingSequence.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/quests/QuestLog.h"
#include "dungeon/quests/QuestModel.h"
#include "dungeon/spawning/SpawnerComponent.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/stage/animation/Animator.h"
#include "realtime/Replication.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CORVANE_SpawnerBehaviour, spawnerGO)
DESCRIBE_MEMBERS(CORVANE_ForceAttackTarget, target)
DESCRIBE_MEMBERS(CORVANE_NPCSwitchTeam, team)
DESCRIBE_MEMBERS(CORVANE_Spawn, Spawner, storeSpawned)
DESCRIBE_MEMBERS(CORVANE_GetSpawner, enemyGameObject, spawner)
DESCRIBE_MEMBERS(CORVANE_GetSpawnerLocation, enemyGameObject, spawner)
DESCRIBE_MEMBERS(CORVANE_NetworkInstantiate, gameObject, spawnPoint, position, rotation, storeObject)
DESCRIBE_MEMBERS(CORVANE_IsQuestComplete, quest, callIfComplete, callIfNOTComplete, everyFrame)
DESCRIBE_MEMBERS(CORVANE_IsQuestObjectiveComplete, questObjective)
DESCRIBE_MEMBERS(Corvane_PostQuestVolumeEntered, volumeName)
DESCRIBE_MEMBERS(CORVANE_CustomColliderTriggerEvent, CollidersContainer)
DESCRIBE_MEMBERS(CustomColliderTriggerEventBridge)
DESCRIBE_MEMBERS(CORVANE_SetNavMeshCutActive, active, navMeshCutGameObject)
DESCRIBE_MEMBERS(CORVANE_SetPropAnimationState, gameObject, animState)
DESCRIBE_MEMBERS(CORVANE_EndLevel, success)
DESCRIBE_MEMBERS(CORVANE_ExitToDestination, dungeonName, goToDungeon, dungeon, spawnAtGameObject)
DESCRIBE_MEMBERS(CORVANE_ShowSuccessDialogue, goToDungeon, dungeon, spawnAtGameObject)

// Spawners

void CORVANE_SpawnerBehaviour::OnEnter() {
    if (const auto* object = spawnerGO.Get()) _spawnerComponent = object->Get<SpawnerComponent>();
    if (!_spawnerComponent) _spawnerComponent = GetOwner().Get<SpawnerComponent>();
    if (_spawnerComponent) Run(*_spawnerComponent);
    Finish();
}

// Only an object without a PlayerController is refused. A null target passes the check and is
// handed to each enemy, which frees them from an earlier forced choice.
void CORVANE_ForceAttackTarget::Run(SpawnerComponent& spawner) {
    SceneObject* player = target.Get();
    if (player && !player->Get<PlayerController>()) {
        return Debug::Log("{0}: {1} is not a valid player; the enemies keep their targets", GetName(),
                          player->GetName());
    }
    for (EnemyController* enemy : spawner.GetSpawnedEnemies()) enemy->SetBestTarget(player);
}

void CORVANE_NPCSwitchTeam::Run(SpawnerComponent& spawner) {
    for (const EnemyController* enemy : spawner.GetSpawnedEnemies()) {
        auto* stats = enemy->GetSceneObject().Get<NPCStatsComponent>();
        // An enemy without stats is reported and skipped, and the others still change sides.
        if (!stats) Debug::LogWarning("Could not find npc stats component on target: {0}", enemy->GetName());
        else if (team == eAllowedTeam::Enemy) stats->ChangeTeamToEnemy();
        else stats->ChangeTeamToInteractable();
    }
}

void CORVANE_Spawn::OnEnter() {
    // Finishing comes first, so the graph goes on while the enemies are still being made. The
    // handlers below don't depend on the action being active.
    Finish();
    if (!Spawner) return;
    // The listeners may still be there from a call that has failed.
    Listen(false);
    // Subscribing must come before SpawnEnemies, or enemies made during that call would be missed.
    Listen(true);
    Spawner->SpawnEnemies();
}

void CORVANE_Spawn::Listen(bool listen) {
    if (listen) {
        Spawner->onEnemiesSpawned.Add(this, &CORVANE_Spawn::OnEnemiesSpawned);
        Spawner->onSpawnEnemy.Add(this, &CORVANE_Spawn::OnSpawnEnemy);
    } else {
        Spawner->onEnemiesSpawned.Remove(this, &CORVANE_Spawn::OnEnemiesSpawned);
        Spawner->onSpawnEnemy.Remove(this, &CORVANE_Spawn::OnSpawnEnemy);
    }
}

void CORVANE_Spawn::OnSpawnEnemy(SpawnerComponent&, SceneObject& enemy) {
    // Each enemy replaces the one before: after three, the variable holds the third.
    storeSpawned.Set(&enemy);
}

void CORVANE_Spawn::OnEnemiesSpawned(SpawnerComponent&, int) {
    // The listeners go before the event is sent. If the event led straight back into this action,
    // removing them afterwards would also drop the new ones.
    Listen(false);
    Fire("FINISHED SPAWNING");
}

// Null if there is no enemy, if it has no controller, or if its parent location is not a
// SpawnerLocationComponent. Both lookups below then leave their variable unchanged.
static SpawnerLocationComponent* GetLocation(const SceneObject* enemy) {
    const auto* controller = enemy ? enemy->Get<EnemyController>() : nullptr;
    return controller ? dynamic_cast<SpawnerLocationComponent*>(controller->ParentSpawnerLoc()) : nullptr;
}

void CORVANE_GetSpawner::OnEnter() {
    const auto* location = GetLocation(OwnerOr(enemyGameObject));
    if (location && location->Spawner()) spawner.Set(&location->Spawner()->GetSceneObject());
    Finish();
}

void CORVANE_GetSpawnerLocation::OnEnter() {
    // Despite its name, the variable receives the location's object here, not the spawner's.
    if (const auto* location = GetLocation(OwnerOr(enemyGameObject))) spawner.Set(&location->GetSceneObject());
    Finish();
}

void CORVANE_NetworkInstantiate::OnInit() {
    // Other clients find the template by its name.
    Replication::RegisterPrefab(gameObject.Get());
}

void CORVANE_NetworkInstantiate::OnEnter() {
    Finish();
    SceneObject* prefab = gameObject.Get();
    if (!prefab) return;
    // The variable may have been set after the registration on entry.
    Replication::RegisterPrefab(prefab);
    Vec3 place = position.Get();
    // Existing levels rely on this rotation by one degree.
    Quat turn = FromEuler(0, 1, 0);
    if (const SceneObject* point = spawnPoint.Get()) {
        // The offset is added along the world's axes and isn't turned with the point. An offset of
        // (0, 2, 0) at (3, 1, 3) gives (3, 3, 3).
        place += point->GetPosition();
        turn = point->GetRotation();
    }
    if (!rotation.IsNone()) turn = FromEuler(rotation.Get());
    storeObject.Set(Replication::Instantiate(prefab, place, turn));
}

// Quests

bool CORVANE_IsQuestComplete::IsComplete() const {
    return QuestLog::IsQuestComplete(quest.Get());
}

void CORVANE_IsQuestComplete::OnUpdate() {
    // The answer is sent before Finish, so a graph that listens for both gets the answer first.
    // With everyFrame, it is sent again in each update until the state is left.
    Fire(IsComplete() ? callIfComplete : callIfNOTComplete);
    if (!everyFrame) Finish();
}

bool CORVANE_IsQuestObjectiveComplete::IsComplete() const {
    // The qualified call picks the base version; a plain one would call this override again
    // without end.
    if (!questObjective) return CORVANE_IsQuestComplete::IsComplete();
    return QuestLog::IsQuestObjectiveComplete(quest.Get(), questObjective.Get());
}

void Corvane_PostQuestVolumeEntered::OnEnter() {
    QuestVolumeEnteredEvent event;
    event.volumeName = volumeName;
    EventManager::Raise(event);
    Finish();
}

// The level

void CORVANE_CustomColliderTriggerEvent::OnEnter() {
    TriggerEvent::OnEnter();
    // A bridge left from an earlier entry is reused. Since it has one Owner, the last action to
    // enter gets the contacts if several share a container.
    if (CollidersContainer) CollidersContainer->GetOrAdd<CustomColliderTriggerEventBridge>().Owner = this;
}

void CORVANE_CustomColliderTriggerEvent::OnExit() {
    TriggerEvent::OnExit();
    auto* bridge = CollidersContainer ? CollidersContainer->Get<CustomColliderTriggerEventBridge>() : nullptr;
    // Another action may have taken over the bridge by now; its Owner must stay.
    if (bridge && bridge->Owner == this) bridge->Owner = nullptr;
}

void CustomColliderTriggerEventBridge::OnTriggerEnter(Collider& other) {
    if (Owner) Owner->OnTriggerEnter(other);
}
void CustomColliderTriggerEventBridge::OnTriggerStay(Collider& other) {
    if (Owner) Owner->OnTriggerStay(other);
}
void CustomColliderTriggerEventBridge::OnTriggerExit(Collider& other) {
    if (Owner) Owner->OnTriggerExit(other);
}

void CORVANE_SetNavMeshCutActive::OnEnter() {
    Finish();
    const SceneObject* object = navMeshCutGameObject.Get();
    if (!object) {
        return Debug::LogWarning("CORVANE_SetNavMeshcutActive.OnEnter() : navMeshCutGameObject has not been set");
    }
    auto* cut = object->Get<NavmeshCut>();
    if (!cut) return Debug::LogWarning("{0}: {1} has no NavmeshCut", GetName(), object->GetName());
    cut->isActive = active;
}

void CORVANE_SetPropAnimationState::OnEnter() {
    Finish();
    const SceneObject* object = OwnerOr(gameObject);
    if (!object) return;
    const auto animators = object->GetAllBelow<Animator>(Search::All);
    if (animators.empty()) return Debug::LogError("{0}: {1} has no Animator", GetName(), object->GetName());
    // The state's path is built from the enumerator's name, so Open plays Base Layer.Open.
    // Renaming an enumerator would miss the state in the animator.
    for (Animator* animator : animators) animator->Play("Base Layer." + ToText(animState));
}

void CORVANE_ShowSuccessDialogue::OnEnter() {
    if (auto* sequence = OpeningAndClosingSequence::instance()) sequence->PlayClosingSequence();
}

// Unknown leaves the action unfinished, so the graph stays in its state and the end can be tried
// again. Any other response opens the loading screen, which receives Finish as a callback.
void CORVANE_ShowSuccessDialogue::ExitDungeon(Lumox::eResponseCode response) {
    if (response == Lumox::eResponseCode::Unknown)
        return ShowNotice(Localizer::GetString("ID_DUNGEON_RETRY_CONNECTION"), {});
    if (auto* stack = UIStack::Instance()) stack->ShowLoadingScreen({this, [this] { Finish(); }}, true, false, false);
}

}  // namespace game
