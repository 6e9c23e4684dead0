#pragma once

#include "combat/CombatLogic.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"
#include "scenes/npcs/Placements.h"
#include "shell/hooks/SceneHooks.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {
class Response;
class SceneManager;
}  // namespace QZ::Lumox

namespace game {

class EnemyController;
class ThemeLoadManager;
struct TaskTemplate;

/// The client's side of one scene of the server: it enters the session, places the hero and the NPCs once the level is
/// loaded, and leads into battles and back. SceneLogicManager tells which of the two kinds is in charge.
class SceneLogic : public Component {
    DESCRIBE(SceneLogic, Component)
public:
    using Response = QZ::Lumox::Response;
    using eSceneState = game::eSceneState;
    using Enemies = std::vector<Ref<EnemyController>>;

    /// Where the local player is created. A position of exactly zero means that none is set.
    struct PlayerEntry {
        Vec3 position{0};
        Quat rotation = Quat();
    };
    /// The task whose mark is shown over an NPC.
    struct TaskDelegate {
        std::string taskid;
        std::string sceneid;
        std::string npcid;
    };

    /// The start position in transfer requests, whatever the player's real position is.
    static constexpr Vec3 kTransferDeparture{25, 0, 45};

    // Shared by both logics

    static eSceneState& SceneState();
    /// The type of the requested or current battle; None if there is none.
    static eBattleType& BattleType();
    /// The stage that the server has named for the battle.
    static std::string& BattleSceneName();
    static bool FuncNpcLoadCompleted();
    /// False while PreLoadMainHero is running.
    static bool MainHeroLoadComplete();
    static bool IsInScene() { return SceneState() > eSceneState::NoneScene; }
    /// Does nothing outside of the running game.
    static void SendGameFlowEvent(const std::string& event_name);

    // The session

    /// The key for the scene's templates and tasks; empty if there is no scene.
    std::string CurrentSceneName;
    const std::string& CurrentEnvironmentName() const { return m_CurrentEnvironmentName; }
    int32_t SceneId() const { return m_CurrentSceneId; }
    /// Null before the view has loaded.
    game::ThemeLoadManager* ThemeLoadManager() const;
    /// The root of the scene's level, or null.
    SceneObject* GetSceneRootObject() const;

    void Initialize();
    /// Enters the session that the table describes, and switches the view. Does nothing without a table.
    void OnSceneEnter(const Value& campaign);
    /// The same after a battle, without clearing the session first.
    void ContinueLastScene(const Value& campaign_session);
    void OnSceneViewLoaded();
    void StartScene();
    void OnExitSceneView();
    void DestroyDynamicObjects();
    /// Destroys what the session has spawned. Its names and id are kept.
    void ClearSceneState();
    void OnQuitScene();
    void FinishCampaign();
    SceneObject* GetHeroStartLocator() const;
    /// The names of the obstacles to show, separated by commas.
    std::string GetCampaignObstacle() const;
    void InitializeLocalPlayer(const Vec3& pos, const Quat& rot);

    virtual void SetCampaignData(const std::string& /*json*/) {}
    virtual void RegisterDataID() {}
    virtual void UnRegisterDataID() {}
    virtual void GoToSceneViewInFSM() {}
    virtual void OnNpcSpawnFinish() { RegisterDataID(); }

    // NPCs and other players (SceneLogic_Placements.cpp)

    /// Keyed by locator.
    const std::map<std::string, Ref<EnemyController>>& EnemyControllers() const { return m_EnemyControllers; }
    const std::map<std::string, DungeonPlacement>& DungeonPlacements() const { return m_DungeonPlacements; }
    const std::map<int64_t, PlayerPlacement>& OtherPlayerPlacements() const { return m_OtherPlayerPlacements; }

    void RegisterPlacementData(const Value& campaign_data);
    void RegisterNpcPlacementData(const Value& campaign_data);
    void RegisterOtherPlayersPlacementData(const Value& scene_data);
    void PlacementDataClear();
    /// Spawns them from the last to the first, each once its model is preloaded.
    Task SpawnFuncNpcPlacementAsync(std::vector<DungeonPlacement> FuncNpcList, QZ::Action<> callback);
    /// Null if the name is taken or the character can't be made.
    EnemyController* SpawnNpc(const std::string& name, const std::string& model_name, const std::string& role,
                              const Vec3& pos, const Quat& qt);
    void SpawnPlacement(const DungeonPlacement& placement);
    /// Removes an NPC that has left the scene.
    void DeleteNpc(const std::string& locator);
    /// Removes only the model of an NPC that is out of sight.
    void RemoveNpcModel(const std::string& locator);
    EnemyController* GetEnemyController(const std::string& locator) const;
    /// True if meeting this character may start a battle.
    bool IsValidEnemy(const EnemyController* ec) const;
    /// The enemy with the shortest path from the local player, ignoring boxes. Null if there is none.
    EnemyController* GetNearestEnemy() const;
    /// In a straight line. The distance is squared.
    bool GetNearestEnemyDirection(Vec3& EnemyDirection, float& distance) const;
    /// At the scene's start if the position is zero. A miner has its own id as `userid`, and its owner's as `ownId`.
    void CreateOtherPlayer(Vec3 pos, Quat rot, int64_t userid, int64_t ownId);
    /// Both call back with true if the model exists.
    static TaskHandle PreloadAsync(int64_t userid, const QZ::Action<bool>& callback);
    static TaskHandle PreloadAsync(const std::string& characterClass, const QZ::Action<bool>& callback);
    static void PreLoadMainHero();

    // Battles (SceneLogic_Combat.cpp). The reply only grants a battle: the server's push starts it.

    void RequestCombatTransition(eBattleType battletype, const Vec3& pos, const Quat& rot, const Enemies& enemies);
    void RequestFastCombatTransition(eBattleType battletype, const std::string& target);
    void RequestResumeCombat(int64_t combat_session_id);
    void OnRequestCombatTransition(Response& result);
    void OnCombatTransition(const Value& transition_data);
    void OnCombatViewLoaded();
    static void GoToQuickCombatView();
    /// The server's push at the end of a battle.
    void OnSceneTransitionResponse(const Value& result);
    eCombatOutcome CombatOutCome() const { return m_CombatOutCome; }
    /// Leaves a result screen while the play state is still "Combat".
    void RequestCombatResumeToScene();
    void OnCombatResumeToScene(Response& result);
    /// See SceneManager::StartDoCombatQueue.
    void DoDelayCombatTransition(int32_t waitTime, int32_t overTime, const QZ::Action<bool>& result);

    // Tasks and guidance (SceneLogic_Tasks.cpp)

    void SpawnTasksDelegate();
    /// Puts the marks of all tasks on the NPCs that are spawned.
    void SpawnTasks();
    void SpawnOneTask(const std::string& taskid, const std::string& sceneid, const std::string& npcid);
    void PlaceOneTaskMonster(const std::string& taskid);
    bool IsHantMonster(const std::string& npc_id) const;
    /// True if a running task has placed this monster here.
    bool IsTaskMonster(const std::string& locator) const;
    static bool IsBusy(const std::string& npc_id);
    static bool IsGhostMonster(const std::string& npc_id);
    /// These walk the local player, if the scene is the current one.
    void NpcPathFinding(const std::string& scene_id, const std::string& npc_id);
    void StartNpcPathFinding();
    void LocatorPathFinding(const std::string& scene_id, const std::string& locator);
    /// Moves the player to another land, and calls back with whether the server has agreed.
    static void Transfer(const std::string& from_id, const Vec3& from_pos, float from_dir, const std::string& to_id,
                         const Vec3& to_pos, float to_dir, const QZ::Action<bool>& callback = {});
    /// The same, to rob another player's cart on arrival.
    static void Transfer_RobDart(const std::string& from_id, const Vec3& from_pos, float from_dir,
                                 const std::string& to_id, const Vec3& to_pos, float to_dir, int64_t uid,
                                 const std::string& dart_id);

protected:
    static QZ::Lumox::SceneManager& Service();
    /// Forgets the session, takes the reply's data, and enters the scene that the player is in now.
    void LeaveForMainLand(const Response& reply, std::string_view caller, const QZ::Action<>& onMerged = {});

    PlayerEntry m_PlayerEntry;

private:
    struct Shared;
    static Shared& GetShared();
    static void SetFuncNpcLoadCompleted(bool value);
    static void SetMainHeroLoadComplete(bool value);
    static Task LoadMainHero();

    Task RunSceneStart();
    void RegisterSceneObjects();
    Task SafeSpawnPlacements();
    /// Goes on with a walk that leads over several lands.
    static Task ResumePath();
    void SpawnFuncNpc(const DungeonPlacement& placement, const Vec3& position, const Quat& rotation);
    /// "mainlands12"
    std::string GetSceneKey() const;
    void OnResumeCombat(int64_t combatId, Response& result);
    void ReturnFromRefusal();
    /// Asks the server where the player is, since there is no scene to give back.
    void LeaveRefusedCombat();
    void ShowRating(bool isCampaignFinished) const;
    void ShowBuffLottery(int32_t wonBuff);
    void PlayEndDialogue(const std::string& campaignName);
    /// The monsters of the running tasks that belong in this scene.
    std::vector<DungeonPlacement> FindTaskMonsters() const;
    /// Empty unless the task's monster belongs in this scene.
    std::optional<DungeonPlacement> FindTaskMonster(const TaskTemplate& task) const;

    std::map<std::string, DungeonPlacement> m_DungeonPlacements;
    std::map<int64_t, PlayerPlacement> m_OtherPlayerPlacements;
    std::map<std::string, Ref<EnemyController>> m_EnemyControllers;
    PlayerEntry m_PlayerSpawnEntry;
    eCombatOutcome m_CombatOutCome = eCombatOutcome::Win;
    std::string m_CurrentEnvironmentName;
    int32_t m_CurrentSceneId = 0;
    Ref<game::ThemeLoadManager> m_ThemeLoadManager;
    /// Keyed by the scene's name followed by the locator.
    std::map<std::string, TaskDelegate> mTaskDelegates;
    TaskHandle spawning;
};

}  // namespace game
