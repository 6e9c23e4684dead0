/*
 * Takes a scene from the server's data to a playable level and clears it away again. OnSceneEnter
 * and ContinueLastScene store the ids and placements and send the flow event. Once the level has
 * loaded, OnSceneViewLoaded either starts a new scene, which first waits for the hero's start, or
 * goes on with a running one. Both ways place the player, begin spawning and then start a queued
 * battle. OnExitSceneView remembers the player's place for the return, while ClearSceneState
 * forgets it. The scene state and battle type are shared between the scene logics.
 */
#include "scenes/SceneLogic.h"

#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/input/SelectionLogic.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/props/ObstacleHelper.h"
#include "content/assets/Assets.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "features/guide/GuideManager.h"
#include "features/story/DialoguePlayUtil.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "realtime/Replication.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/flow/GameFlowControlManager.h"
#include "scenes/flow/IdleFlowAction.h"
#include "scenes/level/InteractableObjectManager.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/npcs/NpcManager.h"
#include "scenes/players/PlayerLookups.h"
#include "scenes/streaming/SceneLoadManager.h"
#include "scenes/streaming/ThemeLoadManager.h"
#include "scenes/triggers/SceneTriggerManager.h"
#include "service/login/LoginManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SceneLogic)

/// Seconds for which a level may lack the hero's start before it counts as broken.
constexpr double kLocatorPatience = 5;

struct SceneLogic::Shared {
    eSceneState state = eSceneState::NoneScene;
    eBattleType battleType = eBattleType::None;
    std::string battleSceneName;
    bool funcNpcLoadCompleted = false;
    // Starts as true, unlike the flag for the NPCs: the hero counts as loaded until the setter
    // says otherwise.
    bool mainHeroLoadComplete = true;
};

SceneLogic::Shared& SceneLogic::GetShared() {
    static Global<Shared> shared(Lifetime::Account);
    return *shared;
}

// Returns a reference, and the state is changed by assigning to the result. As it is shared, a
// change made through one scene logic is seen by the others.
eSceneState& SceneLogic::SceneState() {
    return GetShared().state;
}

eBattleType& SceneLogic::BattleType() {
    return GetShared().battleType;
}

std::string& SceneLogic::BattleSceneName() {
    return GetShared().battleSceneName;
}

bool SceneLogic::FuncNpcLoadCompleted() {
    return GetShared().funcNpcLoadCompleted;
}

void SceneLogic::SetFuncNpcLoadCompleted(bool value) {
    GetShared().funcNpcLoadCompleted = value;
}

bool SceneLogic::MainHeroLoadComplete() {
    return GetShared().mainHeroLoadComplete;
}

void SceneLogic::SetMainHeroLoadComplete(bool value) {
    GetShared().mainHeroLoadComplete = value;
}

Lumox::SceneManager& SceneLogic::Service() {
    return Lumox::SceneManager::Instance();
}

// Without a flow manager the event is dropped silently.
void SceneLogic::SendGameFlowEvent(const std::string& event_name) {
    if (auto* flow = GameFlowControlManager::Instance()) flow->SendEvent(event_name);
}

ThemeLoadManager* SceneLogic::ThemeLoadManager() const {
    return m_ThemeLoadManager.Get();
}

// Null until OnSceneViewLoaded has found the level's theme manager, so callers have to check it.
SceneObject* SceneLogic::GetSceneRootObject() const {
    return m_ThemeLoadManager ? m_ThemeLoadManager->GetSceneRootObject() : nullptr;
}

void SceneLogic::Initialize() {
    GetSceneObject().KeepAcrossLevels();
    SceneTriggerManager::Init();
}

void SceneLogic::OnSceneEnter(const Value& campaign) {
    const auto* session = campaign.As<Table>();
    if (!session) return;
    NpcManager::StopShowFigures();
    // Has to come before the new values are stored, since it also wipes the placements, and it
    // sets the state back so that the loaded level is started as a new scene.
    ClearSceneState();
    m_CurrentSceneId = Dot::Integer("id", campaign, 0);
    m_CurrentEnvironmentName = Dot::String("map_name", campaign, "");
    if (session->Contains("name")) CurrentSceneName = Dot::String("name", campaign, "");
    else Debug::LogError("Wrong  session data format: no  environment name!");
    RegisterPlacementData(campaign);
    GoToSceneViewInFSM();
}

// Unlike OnSceneEnter, this clears neither the scene nor the player's remembered place, so the
// hero returns to where the battle began. An id or name that the data lacks keeps its present
// value.
void SceneLogic::ContinueLastScene(const Value& campaign_session) {
    if (const auto* session = campaign_session.As<Table>()) {
        m_CurrentSceneId = Dot::Integer("id", campaign_session, m_CurrentSceneId);
        CurrentSceneName = Dot::String("name", campaign_session, CurrentSceneName);
        if (session->Contains("map_name")) m_CurrentEnvironmentName = Dot::String("map_name", campaign_session, "");
        else Debug::LogError("Wrong campaign session data format: no campaign environment name!");
    }
    RegisterPlacementData(campaign_session);
    NpcManager::StopShowFigures();
    // If the result arrives before the battle's stage has loaded, the state is still that of a battle, in which no
    // scene can start.
    if (SceneState() == eSceneState::CombatTransition || SceneState() == eSceneState::CombatLoop)
        SceneState() = eSceneState::SceneTransition;
    GoToSceneViewInFSM();
}

void SceneLogic::OnSceneViewLoaded() {
    const SceneRootEntry* level = SceneLoadManager::GetSceneRoot(SceneLoadManager::CurrentSceneName());
    if (!level) return Debug::LogError("OnSceneViewLoaded entry is null");
    BattleType() = eBattleType::None;
    m_ThemeLoadManager = level->GetComponentInChildren<game::ThemeLoadManager>();
    SceneTriggerManager::Instance().InitTrigger(CurrentSceneName);
    // A state before SceneLoop means that the scene hasn't started yet. One that returns from a
    // battle is in SceneTransition and goes on below, without waiting for the start locator again.
    if (SceneState() < eSceneState::SceneLoop) return StartScene();

    RegisterSceneObjects();
    m_CombatOutCome = eCombatOutcome::Draw;
    if (SceneState() == eSceneState::SceneTransition) SceneState() = eSceneState::SceneLoop;
    Service().StartCombatFromQueue();
}

void SceneLogic::StartScene() {
    StartTask(RunSceneStart());
}

// Runs over several frames, since the locators may be registered after the level. It looks once
// per frame: a start found after 2 seconds is used, but with none after 5 the session fails and
// the state never reaches SceneLoop.
Task SceneLogic::RunSceneStart() {
    SetFuncNpcLoadCompleted(false);
    co_await EndOfFrame();
    const double deadline = GetClock().time + kLocatorPatience;
    const SceneObject* start = GetHeroStartLocator();
    while (!start) {
        if (GetClock().time > deadline) co_return SceneScreens::FailSceneLoad();
        Debug::LogWarning("Waiting for hero start locator ready!!!");
        co_await NextFrame();
        start = GetHeroStartLocator();
    }
    m_PlayerSpawnEntry = {start->GetPosition(), start->GetRotation()};
    // A position of zero stands for no remembered place, as after ClearSceneState; the hero then
    // begins at the start locator.
    if (m_PlayerEntry.position == Vec3(0)) m_PlayerEntry = m_PlayerSpawnEntry;
    SceneState() = eSceneState::SceneLoop;
    RegisterSceneObjects();
    Service().StartCombatFromQueue();
}

void SceneLogic::RegisterSceneObjects() {
    SceneTriggerManager::Instance().ActiveTrigger();
    InitializeLocalPlayer(m_PlayerEntry.position, m_PlayerEntry.rotation);
    NpcManager::BeginShowFigures();
    SceneObject* root = GetSceneRootObject();
    if (root) {
        auto* obstacles = SceneLogicManager::isCampaign() ? root->GetBelow<ObstacleHelper>() : nullptr;
        if (obstacles) obstacles->InitObstacle(GetCampaignObstacle());
        ObjectManager::ResetGameState(*root);
        InteractableObjectManager::Instance().SetParent(root);
    }
    // Ends a spawning run that may still be going, so that two runs can't place the same objects.
    spawning.Stop();
    spawning = StartTask(SafeSpawnPlacements());
}

// Creates the hero's figure at the given place and ties it to the logged-in user. The controller
// and the data lookups get the same user id. Without a controller there is nothing to play with,
// so the session ends; a missing camera is tolerated.
void SceneLogic::InitializeLocalPlayer(const Vec3& pos, const Quat& rot) {
    SceneObject* object = Replication::Instantiate(Assets::Load<SceneObject>("Player"), pos, rot);
    auto* player = object ? object->Get<PlayerController>() : nullptr;
    if (!player) {
        Debug::LogError("The local player can't be created from the template Player: the session ends");
        return SceneScreens::FailSceneLoad();
    }
    object->SetParent(GetSceneRootObject());
    player->SetPlayerSpawnLocation(pos);
    player->SetInstantiatedParents();
    player->SetPlayerUid(Lumox::LoginManager::Instance().LocalUserId().Value());
    if (SceneObject* rig = player->SkinnedRigPrefab()) rig->SetActive(true);
    object->GetOrAdd<PlayerDataLookupSet>().SetUserId(Lumox::LoginManager::Instance().LocalUserId().Value());
    object->GetOrAdd<SelectionLogic>();
    const Camera* eye = Camera::GetMain();
    if (auto* follower = eye ? eye->GetSceneObject().Get<PlayerCameraComponent>() : nullptr)
        follower->SetTargetNormal(object);
    if (GuideManager::Instance().IsNeedToDisableNavigation()) PlayerController::LocalPlayerDisableNavigation();
    CorvaneAudio::InitLocalPlayer();
}

static std::string GetBornLocator(const std::string& sceneName) {
    const std::string type = SceneLogicManager::getMultyPlayerSceneType();
    const auto& templates = SceneTemplateManager::Instance();
    if (type == SceneLogicManager::SCENE_MAINLAND_TYPE) {
        if (const auto land = templates.GetMainLand(sceneName)) return land->born_locator;
    } else if (type == SceneLogicManager::SCENE_CAMPAIGN_TYPE) {
        if (const auto campaign = templates.GetAllianceCampaign(sceneName)) return campaign->born_locator;
    }
    return "";
}

// Tries the locator that the scene's template names, for main lands and campaigns. If there is no
// template or no name, or the level lacks that locator, the level's general hero start is used,
// which may be null too.
SceneObject* SceneLogic::GetHeroStartLocator() const {
    const LocatorManager& locators = LocatorManager::Instance();
    const std::string name = GetBornLocator(SceneLogicManager::CurrentSceneLogic().CurrentSceneName);
    SceneObject* locator = name.empty() ? nullptr : locators.GetLocator(name);
    return locator ? locator : locators.GetHeroStartLocator();
}

std::string SceneLogic::GetCampaignObstacle() const {
    const std::string& name = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    const auto campaign = name.empty() ? nullptr : SceneTemplateManager::Instance().GetCampaign(name);
    return campaign ? campaign->obstacle : "";
}

void SceneLogic::OnExitSceneView() {
    StopTasks();
    // Read while the figure still exists. Without a player, the place remembered earlier stays.
    if (const SceneObject* player = PlayerManager::LocalPlayerGameObject())
        m_PlayerEntry = {player->GetPosition(), player->GetRotation()};
    UnRegisterDataID();
    SceneTriggerManager::Instance().ClearTrigger();
}

void SceneLogic::DestroyDynamicObjects() {
    spawning.Stop();
    // The map is emptied before the loop, so that a controller which calls back while it is
    // destroyed can't change the list being walked.
    for (const auto& [locator, enemy] : std::exchange(m_EnemyControllers, {})) {
        if (enemy) enemy->Destroy();
    }
    NpcManager::Instance().ForgetSpawned();
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    // The lookups go first, because the player is found through PlayerManager, whose controllers
    // are destroyed next.
    if (auto* lookups = player ? player->Get<PlayerDataLookupSet>() : nullptr) lookups->Destroy();
    PlayerManager::DestroyPlayerControllers();
}

// Removes what belongs to the scene but leaves the names alone: OnSceneEnter sets new ones, and
// OnQuitScene clears them itself. Unlike DestroyDynamicObjects, it stops the enemies' effects and
// destroys their whole objects.
void SceneLogic::ClearSceneState() {
    SceneState() = eSceneState::NoneScene;
    for (const auto& [locator, enemy] : std::exchange(m_EnemyControllers, {})) {
        if (!enemy) continue;
        SceneObject& object = enemy->GetSceneObject();
        for (auto* effects : object.GetAllBelow<MoveEditor::FXHelper>()) effects->StopAll(false);
        Destroy(&object);
    }
    NpcManager::Instance().Clear();
    UnRegisterDataID();
    PlayerManager::UnregsiterLocalPlayer();
    InteractableObjectManager::Instance().ClearAllIneractableOjbects();
    PlacementDataClear();
    m_PlayerEntry = {};
    SceneTriggerManager::Instance().ClearTrigger();
}

void SceneLogic::OnQuitScene() {
    CurrentSceneName.clear();
    m_CurrentEnvironmentName.clear();
    ClearSceneState();
}

// Differs from OnQuitScene in keeping the name of the environment.
void SceneLogic::FinishCampaign() {
    CurrentSceneName.clear();
    Debug::Log("Finish Campaign!");
    ClearSceneState();
}

// Drops the scene, merges the server's reply and goes where the new play state says. The old
// land's people are removed before the merge, or those that the reply doesn't mention would stay
// in the lists. The callback runs after the merge and before the play state is read, so it can
// still affect the choice.
void SceneLogic::LeaveForMainLand(const Response& reply, std::string_view caller, const Action<>& onMerged) {
    DialoguePlayUtil::FinishDialogue();
    OnQuitScene();
    MainLandLogic::CleanMainLandData();
    DataLookupsCache::Instance().CacheData(reply.hashtable());
    onMerged();
    if (SceneLogicManager::isCombat()) {
        // Resuming the battle would lead here again.
        Debug::LogError("{0}: the server keeps the player in the battle that was left: the session ends", caller);
        return SceneScreens::FailSceneLoad();
    }
    if (!SceneLogicManager::isMainlands()) return IdleFlowAction::EnterPlayState();
    // Clearing the lists leaves an empty table where there was none.
    const Table land = Dot::Object("mainlands", GetPlayerData());
    // With land data the land is entered directly; an empty table leads to the world map instead,
    // where the player can pick a land.
    if (land.Size() > 0) return MainLandLogic::GetInstance().OnSceneEnter(land);
    Debug::Log("{0}:  to mainland but mainland data is null", caller);
    SendGameFlowEvent("GoToMapView");
}

}  // namespace game
