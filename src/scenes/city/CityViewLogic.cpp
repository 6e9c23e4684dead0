/*
 * Takes the player into the city and out of it, and peoples it with patrolling soldiers. A
 * successful reply to the entry is cached before the loading screen starts the game flow; once the
 * scene is loaded, OnSceneViewLoaded registers the placements, spawns them over several frames and
 * then sets them walking. Placements, enemies and patrols lie in three maps under the same key,
 * the name of the locator. Leaving empties these maps before the main land takes over.
 */
#include "scenes/city/CityViewLogic.h"

#include "characters/control/EnemyController.h"
#include "characters/data/Catalogs.h"
#include "characters/data/CharacterModel.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "realtime/Replication.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/level/InteractableObjectManager.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/npcs/PatrolController.h"
#include "scenes/streaming/SceneLoadManager.h"
#include "scenes/streaming/SceneRootEntry.h"
#include "service/Response.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"
#include "ui/common/messages/Notices.h"

#include <map>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CityViewLogic)

constexpr int kSoldiers = 4;

static Global<Ref<CityViewLogic>> m_Instance;

CityViewLogic& CityViewLogic::GetInstance() {
    // Creates the object on first use. Find doesn't, so it can return null.
    if (!*m_Instance) *m_Instance = &SceneObject::Create("_CityViewLogic").Add<CityViewLogic>();
    return **m_Instance;
}

CityViewLogic* CityViewLogic::Find() {
    return m_Instance->Get();
}

static void OnSceneEnterFaild() {
    Debug::LogWarning("Fail to start Scene!");
    SceneScreens::ReturnToScene();
}

void CityViewLogic::RequestEnterCityView() {
    Lumox::SceneManager::Instance().RequestEnterCityView({this, &CityViewLogic::OnEnterCityView});
}

void CityViewLogic::OnEnterCityView(Lumox::Response& response) {
    Debug::Log("OnEnterCityView: {0}", response.text);
    if (!response.sucessful) return ShowFailure(response, OnSceneEnterFaild);
    // Cached before the loading begins, so that the scene finds the city's data when it is built.
    DataLookupsCache::Instance().CacheData(response.hashtable());
    SceneScreens::ShowLoading([] { SceneLogic::SendGameFlowEvent("GoToCityView"); });
}

void CityViewLogic::RequestExitCityView() {
    Lumox::SceneManager::Instance().RequestExitCityView({this, &CityViewLogic::OnExitCityView});
}

void CityViewLogic::OnExitCityView(Lumox::Response& response) {
    Debug::Log("OnExitCityView: {0}", response.text);
    if (!response.sucessful) return ShowFailure(response, OnSceneEnterFaild);
    const Value land = Dot::Find("mainlands", response.hashtable());
    // Checked before anything is cleared: a reply without a main land then leaves the city as it
    // was, with its soldiers still known.
    if (!land.As<Table>()) {
        Debug::LogError("OnExitCityView: the reply has no main land, so the player stays in the city");
        return ShowAlert("ID_SCENE_ENTER_FAILED", OnSceneEnterFaild);
    }
    // The order matters: the old data of both scenes goes first, then the reply is cached, and the
    // main land starts last. Cleaning after the caching could wipe what has just arrived.
    ClearCityView();
    MainLandLogic::CleanMainLandData();
    DataLookupsCache::Instance().CacheData(response.hashtable());
    MainLandLogic::GetInstance().OnSceneEnter(land);
}

void CityViewLogic::ClearCityView() {
    // Must come first, since SpawnPlacements may be waiting between two soldiers and would fill
    // the maps again.
    StopTasks();
    m_DungeonPlacements.clear();
    m_EnemyControllers.clear();
    m_PatolControllers.clear();
}

void CityViewLogic::OnSceneViewLoaded() {
    RegisterPlacementData();
    DoPlacementRegistry();
    // The city is no scene of the server's, but battles begin here, too. In any other state they would wait in a queue.
    SceneLogic::SceneState() = eSceneState::SceneLoop;
    Lumox::SceneManager::Instance().StartCombatFromQueue();
}

void CityViewLogic::RegisterPlacementData() {
    Table soldiers;
    for (int i = 1; i <= kSoldiers; ++i) {
        const std::string key = "EnemySpawns_" + ToText(i);
        // The first soldier stands at "EnemySpawns_1" and has the one patrol point
        // "EnemySpawns_10", so he walks between these two places.
        soldiers.Set(
            key, Table{{"locator", key}, {"encounter_prefab", "NPC_CityView_Soldier"}, {"patrol_points", key + "0"}});
    }
    RegisterNpcPlacementData(soldiers);
}

void CityViewLogic::RegisterNpcPlacementData(const Table& placements) {
    for (const auto& [key, data] : placements) {
        // One malformed entry is skipped and the others still count.
        if (!data.As<Table>()) {
            Debug::LogWarning("Wrong json format for dungeon placement data.");
            continue;
        }
        CityViewPlacement placement{Dot::String("locator", data, ""),
                                    Dot::String("encounter_prefab", data, ""),
                                    Dot::String("followed", data, ""),
                                    {}};
        const std::string points = Dot::String("patrol_points", data, "");
        for (const auto& point : Split(points, ',')) placement.PatrolPoint.emplace_back(point);
        // The key is the locator and not the key of the table, so a later placement at the same
        // locator replaces the earlier, and "followed" has to name a locator.
        m_DungeonPlacements[placement.Locator] = placement;
    }
}

static SceneObject* FindLevel() {
    const SceneRootEntry* level = SceneLoadManager::GetSceneRoot(SceneLoadManager::CurrentSceneName());
    return level ? level->GetRoot() : nullptr;
}

void CityViewLogic::DoPlacementRegistry() {
    // Without a level root there is nothing to reset, but the spawning starts all the same.
    if (SceneObject* level = FindLevel()) {
        ObjectManager::ResetGameState(*level);
        InteractableObjectManager::Instance().SetParent(level);
    }
    StartTask(SpawnPlacements());
}

Task CityViewLogic::SpawnPlacements() {
    // Goes through a copy, because the member can change while the task waits for a frame, which
    // would invalidate the iterators.
    for (const auto& [key, placement] : std::map(m_DungeonPlacements)) {
        // At most one soldier is created per frame, which spreads the cost of instantiating them.
        co_await NextFrame();
        SpawnPlacement(placement);
    }
    // Only now do all soldiers exist: a follower may come before its leader in the order of the
    // keys. The leaders are set before anyone starts to move.
    InitPatrolFollow();
    StartPatrol();
}

static EnemyController* CreateEnemy(const std::string& name, const std::string& modelName, const SceneObject& locator) {
    // Looked up before the object is instantiated, so that an unknown name leaves nothing behind
    // in the scene.
    CharacterModel* model = CharacterCatalog::Instance().GetModel(modelName);
    if (!model) {
        Debug::Log("EnemySpawnLogic:: No model in CharacterModel for Name:{0}", modelName);
        return nullptr;
    }
    SceneObject* object = Replication::Instantiate(LoadAsset<SceneObject>("EnemyCharacter"), locator.GetPosition(),
                                                   locator.GetRotation());
    auto* enemy = object ? object->Get<EnemyController>() : nullptr;
    if (!enemy) {
        Debug::LogError("EnemySpawnLogic::Update can't obtain EnemyController component from spawned enemy object");
        return nullptr;
    }
    object->SetName(name);
    object->SetParent(FindLevel());
    enemy->OnSpawn(model);
    EventManager::Raise(SpawnEndedEvent{.instigator = object});
    // Set after OnSpawn, so that the scale of the locator is the one that counts.
    object->SetLocalScale(locator.GetLocalScale());
    return enemy;
}

static PatrolController& AddPatrolComponent(EnemyController& enemy, const CityViewPlacement& placement) {
    // The AI is put to sleep so that it doesn't compete with the patrol for the soldier's
    // movement.
    enemy.SetAIAwake(false);
    auto& patrol = enemy.GetSceneObject().Add<PatrolController>();
    // The route begins where the soldier spawns, so it has a point even if none of the named
    // locators is found; unknown ones are left out.
    patrol.m_PatrolPoints = {enemy.SpawnLocation()};
    for (const std::string& point : placement.PatrolPoint) {
        if (const SceneObject* locator = LocatorManager::Instance().GetLocator(point))
            patrol.m_PatrolPoints.push_back(locator->GetPosition());
    }
    return patrol;
}

void CityViewLogic::SpawnPlacement(const CityViewPlacement& placement) {
    const SceneObject* locator = LocatorManager::Instance().GetLocator(placement.Locator);
    if (!locator)
        return Debug::LogWarning("No available locator data for dungeon placement at locator [{0}]", placement.Locator);
    EnemyController* enemy = CreateEnemy(placement.Locator, placement.Encounter, *locator);
    // A placement that fails enters neither map, which is how the later steps know to leave it
    // out.
    if (!enemy) return;
    m_EnemyControllers[placement.Locator] = enemy;
    m_PatolControllers[placement.Locator] = &AddPatrolComponent(*enemy, placement);
}

void CityViewLogic::InitPatrolFollow() {
    for (const auto& [key, placement] : m_DungeonPlacements) {
        // Both the follower and its leader must have been spawned. The test also protects the map:
        // operator[] would insert a null patrol for a missing key, and StartPatrol would then call
        // it.
        if (!m_PatolControllers.contains(key) || !m_PatolControllers.contains(placement.Followed)) continue;
        m_PatolControllers[key]->SetFolllowed(&m_PatolControllers[placement.Followed]->GetSceneObject());
    }
}

void CityViewLogic::StartPatrol() {
    for (const auto& [key, patrol] : m_PatolControllers) patrol->StartMove();
}

}  // namespace game
