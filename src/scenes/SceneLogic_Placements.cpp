/*
 * Turns the scene data of the server into placements, and placements into figures that stand in
 * the scene. The Register methods fill m_DungeonPlacements and m_OtherPlayerPlacements;
 * SafeSpawnPlacements then brings in the NPCs over many frames, and SpawnNpc files what it builds
 * in m_EnemyControllers under the locator. Placements say who belongs here, controllers who
 * already stands here, so after a wait the spawning code checks the scene state and the placements
 * again. Registering has to come before spawning. The rest finds or removes figures, creates other
 * players and preloads models.
 */
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/Catalogs.h"
#include "characters/data/CharacterModel.h"
#include "characters/headbars/HeadBarHud.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "content/assets/Assets.h"
#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/navigation/NavigationRoot.h"
#include "engine/navigation/PathRequester.h"
#include "realtime/Replication.h"
#include "render/particles/PSPoolManager.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/flow/GameFlowControlManager.h"
#include "scenes/level/InteractableObjectManager.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/npcs/NpcManager.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "service/login/LoginManager.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>
#include <ranges>

namespace game {

using namespace QZ;

// Figures with this role are built from the "Box" template, and both searches for the nearest
// enemy pass over them.
constexpr std::string_view kBoxRole = "c_box";

static int64_t GetLocalUserId() {
    return Lumox::LoginManager::Instance().LocalUserId().Value();
}

// Spawning is allowed during the transition too, so that NPCs can be built before the scene loop
// begins.
static bool MaySpawn() {
    const eSceneState state = SceneLogic::SceneState();
    return state == eSceneState::SceneLoop || state == eSceneState::SceneTransition;
}

static void WarnOfMalformedPlacement() {
    Debug::LogWarning("Wrong json format for dungeon placement data.");
}

void SceneLogic::RegisterPlacementData(const Value& campaign_data) {
    RegisterNpcPlacementData(campaign_data);
    RegisterOtherPlayersPlacementData(campaign_data);
}

// Adds to the placements or overwrites them by locator, but removes none: a locator that is
// missing from npc_list stays until DeleteNpc or PlacementDataClear.
void SceneLogic::RegisterNpcPlacementData(const Value& campaign_data) {
    const auto* session = campaign_data.As<Table>();
    if (!session) return Debug::LogError("Campaign data is null in campaign session!");
    if (!session->Contains("npc_list"))
        return Debug::LogError("Campaign session data format error: no data.placements field!");
    const auto* npcs = (*session)["npc_list"].As<Table>();
    if (!npcs) return Debug::LogError("Campaign session data format error: data.placements field is not hashtable!");
    for (const auto& [key, npc] : *npcs) {
        const std::string locator(key);
        // A malformed entry costs only itself; the others are still registered.
        if (npc.As<Table>()) m_DungeonPlacements[locator] = DungeonPlacement(CurrentSceneName, locator, npc);
        else WarnOfMalformedPlacement();
    }
    // These come last so that a task's monster replaces a server entry at the same locator.
    // FindTaskMonsters compares against CurrentSceneName, which must be set by now.
    for (const DungeonPlacement& monster : FindTaskMonsters()) m_DungeonPlacements[monster.Locator] = monster;
}

// Keys are user ids. The local player's own entry never becomes a placement; it only moves
// m_PlayerEntry, and only if its "pos" can be read.
void SceneLogic::RegisterOtherPlayersPlacementData(const Value& scene_data) {
    const auto* session = scene_data.As<Table>();
    if (!session) return Debug::LogError("Campaign data is null in campaign session!");
    if (!session->Contains("pl")) return Debug::LogError(" session data format error: no data.placements field!");
    const Table players = Dot::Object("pl", scene_data);
    for (const auto& [key, player] : players) {
        const auto id = ParseInt64(key);
        if (!id) continue;
        if (!player.As<Table>()) WarnOfMalformedPlacement();
        else if (*id != GetLocalUserId()) m_OtherPlayerPlacements[*id] = PlayerPlacement(*id, player);
        else if (const auto position = ReadPosition(Dot::String("pos", player, ""))) m_PlayerEntry.position = *position;
    }
}

// Forgets the data but leaves the spawned figures alone. A spawning loop that is waiting finds its
// next placement gone and skips it.
void SceneLogic::PlacementDataClear() {
    m_DungeonPlacements.clear();
    m_OtherPlayerPlacements.clear();
}

std::string SceneLogic::GetSceneKey() const {
    return SceneLogicManager::getSceneType() + ToText(m_CurrentSceneId);
}

// Brings in the NPCs in two waves: the function NPCs, which must stand before the load counts as
// complete, and then guards and ghosts. Without any placements it goes on in every scene state, so
// that the completion flag is still set and the path still resumes.
Task SceneLogic::SafeSpawnPlacements() {
    SetFuncNpcLoadCompleted(false);
    if (!MaySpawn() && !m_DungeonPlacements.empty()) co_return;
    // Read before the first wait, so the second wave keeps the key of the scene for which its list
    // was made.
    const std::string sceneKey = GetSceneKey();
    std::vector<DungeonPlacement> functionNpcs;
    std::vector<DungeonPlacement> others;
    // The lists hold copies, because m_DungeonPlacements may change while this coroutine waits.
    for (const auto& [locator, placement] : m_DungeonPlacements) {
        // NPCs that are already managed are left out, so that a repeated run doesn't bring them in
        // twice.
        if (NpcManager::Instance().IsNpcManaged(locator)) continue;
        const bool isLazy = placement.Role == "guard" || placement.Role == "ghost";
        (isLazy ? others : functionNpcs).push_back(placement);
    }
    // NPCs with the same model follow each other, so that it is loaded once.
    std::ranges::stable_sort(functionNpcs, {}, &DungeonPlacement::Encounter);
    std::ranges::stable_sort(others, {}, &DungeonPlacement::Encounter);

    // The marks have to be rebuilt before the NPCs spawn, because SpawnFuncNpc looks up its own
    // mark there. Outside a main land the map stays empty.
    mTaskDelegates.clear();
    if (dynamic_cast<MainLandLogic*>(this)) SpawnTasksDelegate();
    // ResumePath gets a task of its own: it may wait long for the screens to go, and mustn't delay
    // the completion flag below.
    co_await SpawnFuncNpcPlacementAsync(std::move(functionNpcs), {this, [this] { StartTask(ResumePath()); }});
    OnNpcSpawnFinish();
    SetFuncNpcLoadCompleted(true);

    // One figure per frame spreads the cost. This wave needs the scene loop itself; once the scene
    // has left it, the remaining placements are dropped.
    for (const DungeonPlacement& placement : others) {
        co_await NextFrame();
        if (SceneState() != eSceneState::SceneLoop) co_return;
        // DeleteNpc may have removed the placement during the wait.
        if (m_DungeonPlacements.contains(placement.Locator))
            NpcManager::Instance().NpcCommIn(NpcDelegate(placement, sceneKey));
    }
}

/// The loading screen still covers the scene while it fades out.
static bool IsSceneCovered() {
    return UIStack::Instance()->IsLoadingScreenUp() || UIStack::Instance()->IsUIBlockingScreen();
}

Task SceneLogic::ResumePath() {
    // Taken before the wait as a mark of the path to resume. If it is 3 here and 5 once the
    // screens have gone, the path was replaced and isn't processed.
    const int stepCount = WorldMapPathManager::Instance().GetStepCount();
    // Figures don't answer behind a screen, so a hero that arrives early would stand before them for good.
    while (IsSceneCovered()) co_await NextFrame();
    // Meanwhile, the player may have chosen another way, whose next step belongs to another land.
    WorldMapPathManager& paths = WorldMapPathManager::Instance();
    if (paths.GetStepCount() == stepCount) paths.Process();
}

// Builds the NPCs one after another, from the back of the list to the front. The callback runs
// once at the end, also for an empty list or when the scene state stops the loop early. The list
// is taken by value so that it lives as long as the coroutine.
Task SceneLogic::SpawnFuncNpcPlacementAsync(std::vector<DungeonPlacement> FuncNpcList, Action<> callback) {
    for (const DungeonPlacement& placement : FuncNpcList | std::views::reverse) {
        if (!MaySpawn()) break;
        const SceneObject* locator = LocatorManager::Instance().GetLocator(placement.Locator);
        if (!locator) {
            Debug::LogWarning("No available locator data for npc  at locator [{0}]", placement.Locator);
            continue;
        }
        // Checked again here, because the NPC may have come in by another way while an earlier one
        // was loading.
        if (NpcManager::Instance().IsNpcManaged(placement.Locator)) continue;
        // Copied before the wait, so that the locator pointer isn't used after it.
        const Vec3 position = locator->GetPosition();
        const Quat rotation = locator->GetRotation();
        // If there is nothing to wait for, because the model is ready or wasn't found, one frame
        // still passes. Otherwise a row of NPCs with the same model would all be built in a single
        // frame.
        const TaskHandle preload = PreloadAsync(placement.Encounter, {});
        if (preload.IsRunning()) co_await preload;
        else co_await NextFrame();
        // Both the scene and the placement may have gone during the wait.
        const bool hasLeft = !m_DungeonPlacements.contains(placement.Locator);
        if (MaySpawn() && !hasLeft) SpawnFuncNpc(placement, position, rotation);
    }
    callback();
}

// Registers the NPC with the manager only once its figure exists, so a failed spawn leaves it
// unmanaged.
void SceneLogic::SpawnFuncNpc(const DungeonPlacement& placement, const Vec3& position, const Quat& rotation) {
    EnemyController* npc = SpawnNpc(placement.Locator, placement.Encounter, placement.Role, position, rotation);
    if (!npc) return;
    NpcManager::Instance().RegisterNpc(placement.Locator, NpcDelegate(placement, GetSceneKey()));
    npc->SetNpcName(CurrentSceneName);
    if (!placement.IsAppearing) npc->DisAppearBody();
    // The key is the scene name directly followed by the locator, just as SpawnTasksDelegate joins
    // sceneid and npcid. Marks for other scenes therefore don't match.
    const auto task = mTaskDelegates.find(CurrentSceneName + placement.Locator);
    if (task != mTaskDelegates.end()) SpawnOneTask(task->second.taskid, task->second.sceneid, task->second.npcid);
    if (placement.Encounter.find("Zade") != std::string::npos) npc->SetNpcAction();
}

// Instantiates the template and returns its controller, or null after logging the reason. An
// object without the controller is destroyed, since nobody would hold it afterwards.
static EnemyController* CreateNpc(const std::string& templateName, const Vec3& position, const Quat& rotation) {
    auto* prefab = Assets::Load<SceneObject>(templateName);
    if (ObjectManager::IsPoolable(prefab)) ObjectManager::Pool(*prefab, 1);
    SceneObject* object = prefab ? Replication::Instantiate(prefab, position, rotation) : nullptr;
    if (!object) {
        Debug::LogError("EnemySpawnLogic::Trying to initialize null spawned enemy");
        return nullptr;
    }
    if (auto* npc = object->Get<EnemyController>()) return npc;
    Debug::LogError("EnemySpawnLogic::Update can't obtain EnemyController component from spawned enemy object");
    Destroy(object);
    return nullptr;
}

// Returns null when no new figure was made, which includes a name that is already taken; that case
// isn't logged. Callers must stop on null and not set up the figure any further.
EnemyController* SceneLogic::SpawnNpc(const std::string& name, const std::string& model_name, const std::string& role,
                                      const Vec3& pos, const Quat& qt) {
    // Only the key counts: an entry whose figure is already gone still occupies the name until it
    // is taken out of the map.
    if (m_EnemyControllers.contains(name)) return nullptr;
    const bool isBox = role == kBoxRole;
    CharacterModel* model = CharacterCatalog::Instance().GetModel(model_name);
    if (!model) {
        const std::string message = "EnemySpawnLogic:: No model in CharacterModel for Name:" + model_name;
        // A box may lack a model without this being reported as an error.
        if (isBox) Debug::Log("{0}", message);
        else Debug::LogError("{0}", message);
        return nullptr;
    }
    EnemyController* npc = CreateNpc(isBox ? "Box" : "EnemyCharacter", pos, qt);
    if (!npc) return nullptr;
    SceneObject& object = npc->GetSceneObject();
    // The object bears the same string that is its key in m_EnemyControllers.
    object.SetName(name);
    // A battle forgets the NPCs without destroying them: they must end with the level.
    object.SetParent(GetSceneRootObject());
    m_EnemyControllers[name] = npc;
    npc->OnSpawn(model);
    npc->SetRole(role);
    // Raised last, so that listeners meet a figure that is already filed and has its model and
    // role.
    EventManager::Raise(SpawnEndedEvent{.instigator = &object});
    return npc;
}

// Uses the placement's own position if it can be read, with the default rotation, and otherwise
// the position and rotation of the locator. A chest goes to its locator even if it has a position,
// and becomes an interactable object, not an NPC.
void SceneLogic::SpawnPlacement(const DungeonPlacement& placement) {
    const bool isChest = placement.Script == "ChestBox";
    if (const auto position = ReadPosition(placement.Pos); position && !isChest) {
        EnemyController* npc = SpawnNpc(placement.Locator, placement.Encounter, placement.Role, *position, Quat());
        if (!npc) return;
        npc->SetBarHudState(eHeadBarHud::FightStateHud, {}, placement.IsFighting);
        return npc->SetNpcName(CurrentSceneName);
    }
    const SceneObject* locator = LocatorManager::Instance().GetLocator(placement.Locator);
    if (!locator)
        return Debug::LogWarning("No available locator data for dungeon placement at locator [{0}]", placement.Locator);
    const Vec3 position = locator->GetPosition();
    const Quat rotation = locator->GetRotation();
    if (isChest)
        return InteractableObjectManager::Instance().LoadInteractableObject(placement.Encounter, position, rotation);
    EnemyController* npc = SpawnNpc(placement.Locator, placement.Encounter, placement.Role, position, rotation);
    if (!npc) return;
    npc->SetNpcName(CurrentSceneName);
    if (!placement.IsAppearing) npc->DisAppearBody();
}

// Erases the placement as well, so that a spawning loop that is still waiting doesn't bring the
// NPC back.
void SceneLogic::DeleteNpc(const std::string& locator) {
    m_DungeonPlacements.erase(locator);
    RemoveNpcModel(locator);
}

// Removes the figure but keeps its placement, so it can be spawned again. The entry leaves the map
// before Destroy runs, so nothing called from there finds it. The stored handle may already be
// empty.
void SceneLogic::RemoveNpcModel(const std::string& locator) {
    const auto stored = m_EnemyControllers.extract(locator);
    if (stored && stored.mapped()) stored.mapped()->Destroy();
}

// Null means either that the locator is unknown or that its figure no longer exists.
EnemyController* SceneLogic::GetEnemyController(const std::string& locator) const {
    const auto found = m_EnemyControllers.find(locator);
    return found == m_EnemyControllers.end() ? nullptr : found->second.Get();
}

// The figure must be spawned and still placed; one whose placement has been cleared doesn't count,
// even while it stands.
bool SceneLogic::IsValidEnemy(const EnemyController* ec) const {
    return ec && m_EnemyControllers.contains(ec->GetName()) && m_DungeonPlacements.contains(ec->GetName());
}

// Measures the way to walk, not the straight line: an enemy behind a wall may lose to one that is
// farther off but easier to reach. It searches a path for each enemy, so it costs far more than
// GetNearestEnemyDirection.
EnemyController* SceneLogic::GetNearestEnemy() const {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    const NavigationRoot* navigation = NavigationRoot::Active();
    const auto* seeker = player ? player->Get<PathRequester>() : nullptr;
    if (!seeker || !navigation || !navigation->GetGraph()) return nullptr;
    EnemyController* nearest = nullptr;
    float best = std::numeric_limits<float>::max();
    for (const auto& [locator, enemy] : m_EnemyControllers) {
        if (!enemy || enemy->Role() == kBoxRole) continue;
        const Vec3 target = enemy->GetSceneObject().GetPosition();
        const NavPath path = navigation->GetGraph()->FindPath(player->GetPosition(), target, seeker->obstaclePadding);
        // No waypoints means that the enemy can't be reached.
        if (path.waypoints.empty()) continue;
        const float length = LocomotionComponentAPP::CalculateDistanceOnPath(path, 0, target);
        // On a tie the later enemy wins: with lengths 12, 8 and 8 the third is returned.
        if (length > best) continue;
        best = length;
        nearest = enemy.Get();
    }
    return nearest;
}

// Compares straight lines and hands out the squared length: an enemy at offset (3, 0, 4) gives
// distance 25 and direction (0.6, 0, 0.8).
bool SceneLogic::GetNearestEnemyDirection(Vec3& EnemyDirection, float& distance) const {
    EnemyDirection = Vec3(1);
    distance = 0;
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    if (!player || m_EnemyControllers.empty()) return false;
    float best = std::numeric_limits<float>::max();
    for (const auto& [locator, enemy] : m_EnemyControllers) {
        if (!enemy || enemy->Role() == kBoxRole) continue;
        const Vec3 offset = enemy->GetSceneObject().GetPosition() - player->GetPosition();
        const float squared = glm::dot(offset, offset);
        if (squared > best) continue;
        best = squared;
        distance = squared;
        // Normalizing a zero offset would divide by zero, so an enemy on the player's own spot
        // yields a zero direction.
        EnemyDirection = squared > 0 ? glm::normalize(offset) : Vec3(0);
    }
    return true;
}

// A position of zero means that none is known, and the spawn entry is used instead. The look and
// the uid come from userid, while ownId only goes into UserId.
void SceneLogic::CreateOtherPlayer(Vec3 pos, Quat rot, int64_t userid, int64_t ownId) {
    if (pos == Vec3(0)) {
        pos = m_PlayerSpawnEntry.position;
        rot = m_PlayerSpawnEntry.rotation;
    }
    const std::string modelClass = BuddyAttributesManager::GetModelClass(userid);
    if (modelClass.empty()) return Debug::Log("CreateOtherPlayer ModelClassIsNullOrEmpty for userid={0}", userid);
    SceneObject* object = Replication::Instantiate(Assets::Load<SceneObject>("OtherPlayer"), pos, rot);
    auto* player = object ? object->Get<PlayerController>() : nullptr;
    if (!player) return Debug::LogError("The player {0} can't be created from the template OtherPlayer", userid);
    object->SetParent(GetSceneRootObject());
    player->SetPlayerSpawnLocation(pos);
    player->CreateOtherPlayer(modelClass, userid);
    player->UserId = ownId;
    player->SetPlayerUid(userid);
}

// Resolves the user's model class and hands over to the other overload. If there is none, the
// callback gets false before this returns, and the handle is empty.
TaskHandle SceneLogic::PreloadAsync(int64_t userid, const Action<bool>& callback) {
    const std::string modelClass = BuddyAttributesManager::GetModelClass(userid);
    if (!modelClass.empty()) return PreloadAsync(modelClass, callback);
    Debug::LogError("PreloadAsync ModelClassIsNullOrEmpty for userid= {0}", userid);
    callback(false);
    return {};
}

// Preloads the model's own data and then its prefab. For an empty or unknown class the callback is
// called with false at once, so a caller can't count on it running later.
TaskHandle SceneLogic::PreloadAsync(const std::string& characterClass, const Action<bool>& callback) {
    CharacterModel* model = characterClass.empty() ? nullptr : CharacterCatalog::Instance().GetModel(characterClass);
    if (model) {
        model->Preload();
        return ObjectManager::PreloadAsync(model->PrefabNameFromGenderMain(eGender::Male), callback);
    }
    if (characterClass.empty())
        Debug::LogError("PreloadAsync ModelClassIsNullOrEmpty for characterClass= {0}", characterClass);
    else Debug::LogError("PreloadAsync model not found for characterClass = {0}", characterClass);
    callback(false);
    return {};
}

// Clears the flag at once; LoadMainHero sets it again on every way out, also after an error, so
// that whoever waits for it isn't held up for good.
void SceneLogic::PreLoadMainHero() {
    SetMainHeroLoadComplete(false);
    Coroutines::Run(LoadMainHero());
}

Task SceneLogic::LoadMainHero() {
    co_await NextFrame();
    co_await NextFrame();
    const auto* flow = GameFlowControlManager::Instance();
    // The session may have ended meanwhile.
    if (!flow) co_return SetMainHeroLoadComplete(true);
    // A combat scene doesn't load the hero here. It loads the standard effects, and only when the
    // previous state was QuickCombatView.
    if (SceneLogicManager::isCombat()) {
        if (flow->m_PrevStateName == "QuickCombatView") co_await PSPoolManager::Instance()->LoadStandardCombatFX();
    } else if (const std::string modelClass = BuddyAttributesManager::GetModelClass(GetLocalUserId());
               modelClass.empty()) {
        Debug::LogError("PreLoadMainHero: classname not found for uid = {0}", GetLocalUserId());
    } else {
        co_await PreloadAsync(modelClass, {});
    }
    SetMainHeroLoadComplete(true);
}

}  // namespace game
