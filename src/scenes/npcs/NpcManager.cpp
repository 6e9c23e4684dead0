/*
 * Keeps a record of each NPC by its locator and brings the models into the scene one queue entry
 * at a time. Pushed data and MergeNpc add and remove records, while the cells around the player
 * decide whose model is shown. A new record passes through the queue up to three times, to get a
 * cell, to preload its model and to spawn, and each step queues the locator for the next.
 * BeginShowNpc has to run first: without a current scene logic, Update moves nothing forward and
 * MergeNpc adds nothing.
 */
#include "scenes/npcs/NpcManager.h"

#include "characters/control/EnemyController.h"
#include "characters/control/PlayerManager.h"
#include "characters/headbars/HeadBarHud.h"
#include "content/bundles/AssetManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/players/PlayerManagerForFilter.h"
#include "shell/boot/GamePart.h"
#include "shell/hooks/MineHooks.h"

namespace game {

using namespace QZ;

constexpr size_t kLongestUncheckedQueue = 100;

static Global<NpcManager> instance(Lifetime::Account);
static const GamePart part(eGamePart::Npcs, {.update = NpcManager::Process, .exit = NpcManager::Dispose});

NpcDelegate::NpcDelegate(std::string locator, const Vec3& pos, const Quat& quater, std::string sceneid,
                         std::string modelname, std::string role, bool isfighting)
    : locator(std::move(locator)),
      pos(pos),
      quater(quater),
      sceneid(std::move(sceneid)),
      modelname(std::move(modelname)),
      role(std::move(role)),
      isfighting(isfighting) {}

// A position that cannot be read becomes the origin. That matters only for ghosts, since Advance
// takes the place of all others from their locator.
NpcDelegate::NpcDelegate(const DungeonPlacement& placement, std::string sceneid)
    : NpcDelegate(placement.Locator, ReadPosition(placement.Pos).value_or(Vec3(0)), Quat(), std::move(sceneid),
                  placement.Encounter, placement.Role, placement.IsFighting) {}

NpcManager::NpcManager() {
    m_GroupCellManager.onShow.Add(this, &NpcManager::ShowForGroupCell);
}

NpcManager& NpcManager::Instance() {
    return *instance;
}

// The manager is updated only if it exists, so nothing happens here after Dispose until it is used
// again.
void NpcManager::Process() {
    if (instance.Exists()) instance->Update();
}

void NpcManager::Dispose() {
    instance.Reset();
}

void NpcManager::BeginShowFigures() {
    instance->BeginShowNpc();
    GetMineHooks().showMiners(true);
    const std::string type = SceneLogicManager::getSceneType();
    PlayerManagerForFilter::Instance().BeginShowPlayer();
    // Adds the players who are already in the data.
    PlayerManagerForFilter::Instance().MergePlayer(type, Dot::Find(type, GetPlayerData()));
}

void NpcManager::StopShowFigures() {
    instance->StopShowNpc();
    GetMineHooks().showMiners(false);
    PlayerManagerForFilter::Instance().StopShowPlayerForGoToCombat();
}

void NpcManager::BeginShowNpc() {
    const std::string type = SceneLogicManager::getSceneType();
    // Type and id are joined, so "mainlands" with id 7 gives "mainlands7". NpcCommIn builds the
    // scene id of a record in the same way, and the two must match exactly for the NPC to appear.
    m_CurrentSceneID = type + ToText(Dot::Long(type + ".id", GetPlayerData(), 0));
    std::erase_if(m_ManagedNpcs, [&](const auto& entry) { return entry.second.sceneid != m_CurrentSceneID; });
    m_GroupCellManager.Clear();
    // NPCs that stay have lost their cells, and would never be shown or hidden again.
    for (auto& [locator, npc] : m_ManagedNpcs) {
        if (std::exchange(npc.key, std::nullopt)) m_NpcQueue.push_back(locator);
    }
    m_CurrentSceneLogic = &SceneLogicManager::CurrentSceneLogic();
}

// Only pauses the display: records and queue stay, and Update stops after trimming the queue.
void NpcManager::StopShowNpc() {
    m_CurrentSceneLogic = nullptr;
}

void NpcManager::StopShowNpcForGoToCombat() {
    Clear();
}

void NpcManager::Clear() {
    m_ManagedNpcs.clear();
    m_NpcQueue.clear();
    StopShowNpc();
}

// Records that were never spawned are kept. The others can be added afresh by MergeNpc, which
// would skip them if they were still managed.
void NpcManager::ForgetSpawned() {
    std::erase_if(m_ManagedNpcs, [](const auto& entry) { return entry.second.created; });
    StopShowNpc();
}

NpcDelegate* NpcManager::Find(const std::string& locator) {
    const auto found = m_ManagedNpcs.find(locator);
    return found == m_ManagedNpcs.end() ? nullptr : &found->second;
}

// For an NPC whose model already stands in the scene. Both flags are set and nothing is queued, so
// it is not spawned a second time. If the id is taken, the first record stays.
void NpcManager::RegisterNpc(const std::string& id, NpcDelegate npc) {
    npc.preloaded = true;
    npc.created = true;
    if (!m_ManagedNpcs.emplace(id, std::move(npc)).second) Debug::LogError("Npc already have {0}", id);
}

void NpcManager::NpcCommIn(NpcDelegate npc) {
    // Copied first, because the record is moved from before the locator is queued. A locator that
    // is already known keeps its old record and gets no second queue entry.
    const std::string locator = npc.locator;
    if (m_ManagedNpcs.emplace(locator, std::move(npc)).second) m_NpcQueue.push_back(locator);
}

void NpcManager::NpcCommIn(const std::string& locator, const Value& data, const std::string& scenename,
                           const std::string& scenetype) {
    const std::string role = Dot::String("role", data, "");
    // These NPCs are not managed here.
    if (role == "func") return;
    NpcCommIn({locator, ReadPosition(Dot::String("pos", data, "")).value_or(Vec3(0)), Quat(),
               scenetype + ToText(Dot::Long("sid", data, 0)),
               SceneTemplateManager::GetNPCModel(scenename, role, locator), role, Dot::Bool("busy", data, false)});
}

void NpcManager::NpcLeave(const std::string& locator, SceneLogic* currentlogic) {
    // The argument may be the registry's own key, or the model's name.
    const std::string name = locator;
    // A queue entry for the name may stay behind; Update finds no record for it and drops it.
    m_ManagedNpcs.erase(name);
    if (currentlogic) currentlogic->DeleteNpc(name);
    m_GroupCellManager.ObjectLeave(name);
}

static Table GetPushedNpcs(const Value& payload) {
    return Dot::Object(Dot::String("scenetype", payload, "") + ".npc_list", payload);
}

void NpcManager::ProcessNpcCommInSync(const Value& payload) {
    const std::string& scene = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    for (const auto& [key, data] : GetPushedNpcs(payload)) {
        const std::string locator(key);
        if (!data.As<Table>() || IsNpcManaged(locator)) continue;
        NpcCommIn(locator, data, scene, Dot::String("scenetype", payload, ""));
    }
}

void NpcManager::ProcessNpcLeaveSync(const Value& payload) {
    SceneLogic& logic = SceneLogicManager::CurrentSceneLogic();
    for (const auto& [key, data] : GetPushedNpcs(payload)) NpcLeave(std::string(key), &logic);
}

void NpcManager::ProcessNpcUpdateSync(const Value& payload) {
    const SceneLogic& logic = SceneLogicManager::CurrentSceneLogic();
    for (const auto& [key, data] : GetPushedNpcs(payload)) {
        const std::string locator(key);
        const bool isBusy = Dot::Bool("busy", data, false);
        // With a model in the scene the change shows at once on its head bar. Otherwise it is
        // stored in the record, and Spawn applies it later.
        if (EnemyController* model = logic.GetEnemyController(locator)) {
            if (model->Role() != "c_box") model->SetBarHudState(eHeadBarHud::FightStateHud, {}, isBusy);
        } else if (NpcDelegate* npc = Find(locator)) {
            npc->isfighting = isBusy;
        }
    }
}

// Brings the registry in line with a full list: NPCs that are not listed leave, except task
// monsters, and listed ones that are not yet managed come in.
void NpcManager::MergeNpc(const std::string& scenetype, const Value& scenedata) {
    if (!scenedata.As<Table>()) return Debug::LogWarning("MergeNpc SceneData is null");
    const auto* listed = Dot::Find("npc_list", scenedata).As<Table>();
    if (!listed) return Debug::LogWarning("MergeNpc npc_list is null");
    if (!m_CurrentSceneLogic) return;
    // Collected first, because NpcLeave erases from the map that the loop walks through.
    std::vector<std::string> gone;
    for (const auto& [locator, npc] : m_ManagedNpcs) {
        if (!listed->Contains(locator) && !m_CurrentSceneLogic->IsTaskMonster(locator)) gone.push_back(locator);
    }
    for (const std::string& locator : gone) NpcLeave(locator, m_CurrentSceneLogic.Get());
    for (const auto& [key, data] : *listed) {
        const std::string locator(key);
        if (!data.As<Table>() || IsNpcManaged(locator)) continue;
        // Cloned because "sid" is added to the entry, and the player data must not change. The
        // scene's own id supplies it, as NpcCommIn needs it for the scene id.
        Value entry = DataLookupsCache::CloneData(data);
        entry.As<Table>()->Set("sid", Dot::Find("id", scenedata));
        NpcCommIn(locator, entry, m_CurrentSceneLogic->CurrentSceneName, scenetype);
    }
}

// Showing only queues the locator. Hiding clears both flags, so the next showing preloads and
// spawns again, but the record keeps its cell.
void NpcManager::ShowForGroupCell(const std::string& locator, bool state) {
    NpcDelegate* npc = Find(locator);
    if (!npc) return;
    if (state) return m_NpcQueue.push_back(locator);
    npc->preloaded = false;
    npc->created = false;
    if (m_CurrentSceneLogic) m_CurrentSceneLogic->RemoveNpcModel(locator);
}

// Entries of NPCs that have left pile up while the display is paused, since nothing is taken from
// the queue then. This is why Update calls it before it checks the scene; 100 entries are still
// left alone, 101 are filtered.
void NpcManager::FreshQueue() {
    if (m_NpcQueue.size() <= kLongestUncheckedQueue) return;
    std::erase_if(m_NpcQueue, [this](const std::string& locator) { return !IsNpcManaged(locator); });
}

void NpcManager::Update() {
    FreshQueue();
    if (!m_CurrentSceneLogic) return;
    if (const SceneObject* player = PlayerManager::LocalPlayerGameObject())
        m_GroupCellManager.Update(player->GetPosition());
    // At most one entry is handled per call, and only while no assets are loading, which spreads
    // the work over many frames.
    if (m_NpcQueue.empty() || !AssetManager::IsIdle()) return;
    NpcDelegate* npc = Find(m_NpcQueue.front());
    m_NpcQueue.pop_front();
    // An entry of another scene is dropped from the queue, though its record stays.
    if (npc && npc->sceneid == m_CurrentSceneID) Advance(*npc);
}

void NpcManager::Advance(NpcDelegate& npc) {
    const bool isGhost = npc.role == "ghost";
    // Ghosts stand where the data puts them; all others need a locator in the scene and are
    // dropped from the queue without one.
    const SceneObject* place = isGhost ? nullptr : LocatorManager::Instance().GetLocator(npc.locator);
    if (!isGhost && !place)
        return Debug::LogWarning("No available locator data for npc  at locator [{0}]", npc.locator);
    const Vec3 position = place ? place->GetPosition() : npc.pos;
    // The first pass only assigns a cell. If that cell is not showing, the NPC waits until
    // ShowForGroupCell queues it.
    if (!npc.key) {
        npc.key = m_GroupCellManager.ObjectIn(npc.locator, position);
        if (m_GroupCellManager.IsCellShowing(*npc.key)) m_NpcQueue.push_back(npc.locator);
        return;
    }
    // The cell may have been hidden while the entry was waiting in the queue.
    if (!m_GroupCellManager.IsCellShowing(*npc.key)) return;
    if (npc.preloaded) return Spawn(npc, position, place ? place->GetRotation() : npc.quater);

    // A model that is missing is tried again when its cell is next shown, and not with an error line in every frame.
    const auto onPreloaded = [this, locator = npc.locator](bool success) {
        // Looked up again by name, because the record may have been erased during loading and a
        // kept reference would dangle.
        NpcDelegate* waiting = Find(locator);
        if (!waiting || !success) return;
        waiting->preloaded = true;
        m_NpcQueue.push_back(locator);
    };
    SceneLogic::PreloadAsync(npc.modelname, {this, onPreloaded});
}

void NpcManager::Spawn(NpcDelegate& npc, const Vec3& position, const Quat& rotation) {
    // Set before the spawn, so a second queue entry for the same NPC ends here.
    if (std::exchange(npc.created, true)) return;
    // Record and scene logic are held locally, so they stay usable even if the registry or the
    // current scene changes during the spawn.
    const NpcDelegate record = npc;
    const Ref<SceneLogic> logic = m_CurrentSceneLogic;
    EnemyController* model = logic->SpawnNpc(record.locator, record.modelname, record.role, position, rotation);
    // The created flag stays set after a failure, so the spawn is not tried again until the cell
    // has been hidden and shown once more.
    if (!model) return;
    model->SetBarHudState(eHeadBarHud::FightStateHud, {}, record.isfighting);
    model->SetNpcName(logic->CurrentSceneName);
}

}  // namespace game
