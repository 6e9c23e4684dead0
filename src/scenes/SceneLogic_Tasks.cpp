/*
 * Connects the player's tasks with the figures of the scene, and leads the player to NPCs,
 * locators and other lands. The state of a task comes from the player data and its NPCs, scenes
 * and targets from the templates. Marks for task NPCs are either stored for figures that are still
 * to spawn or put on those that stand already, while monsters of running tasks become placements.
 * Walking requests are followed only in the current scene; a transfer goes through MainLandLogic,
 * with input and navigation held until the reply.
 */
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/headbars/HeadBars2D.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/moves/effects/FXHelper.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/progress/TaskTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneScreens.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "scenes/paths/AutoPathMove.h"
#include "ui/framework/stack/InputBlockerManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

/// The player always leaves and arrives facing this way.
constexpr float kTransferDirection = 90;
// One hour. Normally the reply to the transfer lifts the block, long before this limit.
constexpr float kLongestTransferSeconds = 3600;

// Read anew for each call, so results follow the player data of that moment and aren't kept in
// step afterwards.
static Table GetTasks() {
    return Dot::Object("tasks", GetPlayerData());
}

/// Only main tasks are accepted and handed in at their NPCs.
static bool WaitsAtNpc(const TaskTemplate& task, std::string_view state) {
    return task.task_type == eTaskType::Main && (state == "acceptable" || state == "finished");
}

/// A task marks its giver until it is accepted, and then its receiver. An NPC shows the last of its tasks in this list,
/// so the tasks that the player can accept or hand in come last.
static std::vector<SceneLogic::TaskDelegate> FindTaskNpcs() {
    // If an NPC has an acceptable main task A and a running task B, A goes to waiting and B to
    // marks. The result is B, A, so A is applied last and its mark remains.
    std::vector<SceneLogic::TaskDelegate> marks;
    std::vector<SceneLogic::TaskDelegate> waiting;
    for (const auto& [key, data] : GetTasks()) {
        const std::string id(key);
        const auto task = TaskTemplateManager::Instance().GetTask(id);
        if (!task) {
            Debug::LogError("taskTpl is null for{0}", id);
            continue;
        }
        // A daily task shows no mark, and mustn't take away that of another task.
        if (task->task_type == eTaskType::Normal) continue;
        // A missing state becomes empty text, which matches neither case below, so the task leaves
        // no mark.
        const std::string state = Dot::String("state", data, "");
        auto& list = WaitsAtNpc(*task, state) ? waiting : marks;
        if (state == "acceptable" || state == "unacceptable") list.push_back({id, task->scene_id, task->npc_id});
        if (state == "running" || state == "finished") list.push_back({id, task->commit_scene_id, task->commit_npc_id});
    }
    std::ranges::copy(waiting, std::back_inserter(marks));
    return marks;
}

// Stores the marks for NPCs that are still to spawn; SpawnFuncNpc applies them. A later task
// overwrites an earlier one at the same NPC, which is why the order of FindTaskNpcs matters.
void SceneLogic::SpawnTasksDelegate() {
    for (const TaskDelegate& mark : FindTaskNpcs()) mTaskDelegates[mark.sceneid + mark.npcid] = mark;
}

// Marks the NPCs that already stand. Those that haven't spawned are skipped by SpawnOneTask and
// need SpawnTasksDelegate instead.
void SceneLogic::SpawnTasks() {
    for (const TaskDelegate& mark : FindTaskNpcs()) SpawnOneTask(mark.taskid, mark.sceneid, mark.npcid);
}

// Does nothing if the task belongs to another scene, or if the NPC isn't there or has no effects
// helper. The mark goes on the object that carries the helper, not on the root. Components are
// reused, so a second call switches the mark to the new task and adds no second one.
void SceneLogic::SpawnOneTask(const std::string& taskid, const std::string& sceneid, const std::string& npcid) {
    const EnemyController* npc = sceneid == CurrentSceneName ? GetEnemyController(npcid) : nullptr;
    const auto* effects = npc ? npc->GetSceneObject().GetBelow<MoveEditor::FXHelper>() : nullptr;
    if (!effects) return;
    SceneObject& body = effects->GetSceneObject();
    body.GetOrAdd<HeadBars2D>();
    auto& mark = body.GetOrAdd<NpcTaskDataLookup>();
    mark.m_npcName = npc->GetName();
    // The data id is the path of the task in the player data, the same branch that GetTasks reads:
    // task 12 gives "tasks.12".
    mark.SetDefaultDataID("tasks." + taskid);
}

// A Hant task counts whatever its target is; a main task only if its target is to beat a monster.
static bool HasMonster(eTaskType type, const TaskTemplate& task) {
    return type == eTaskType::Hant || (type == eTaskType::Main && task.target_type == eTaskTargetType::BeatMonster);
}

std::vector<DungeonPlacement> SceneLogic::FindTaskMonsters() const {
    std::vector<DungeonPlacement> monsters;
    for (const auto& [id, data] : GetTasks()) {
        // Here a missing state counts as running and a missing type as a main task, unlike in
        // FindTaskNpcs, where a task without a state is passed over.
        if (Dot::String("state", data, "running") != "running") continue;
        const auto task = TaskTemplateManager::Instance().GetTask(std::string(id));
        if (!task || !HasMonster(Dot::Enum("task_type", data, eTaskType::Main), *task)) continue;
        if (const auto monster = FindTaskMonster(*task)) monsters.push_back(*monster);
    }
    return monsters;
}

// For these tasks the first target parameter names the scene and the second the NPC in it. The
// result is empty if the monster belongs to another scene or the scene's template doesn't know it.
std::optional<DungeonPlacement> SceneLogic::FindTaskMonster(const TaskTemplate& task) const {
    if (task.target_parameter_1 != CurrentSceneName) return {};
    const auto monster = SceneTemplateManager::GetMainLandsNPCData(task.target_parameter_1, task.target_parameter_2);
    return monster ? std::optional(DungeonPlacement(*monster)) : std::nullopt;
}

// Builds the whole list of monsters on each call, so it is better not called in a tight loop.
bool SceneLogic::IsTaskMonster(const std::string& locator) const {
    const auto monsters = FindTaskMonsters();
    return std::ranges::find(monsters, locator, &DungeonPlacement::Locator) != monsters.end();
}

// Places the monster of a single task, without looking at the task's state in the player data. The
// placement is recorded at once and the figure follows a frame later. If a figure already stands
// at that locator, SpawnNpc refuses the name, so no double appears.
void SceneLogic::PlaceOneTaskMonster(const std::string& taskid) {
    const auto task = TaskTemplateManager::Instance().GetTask(taskid);
    if (!task) return Debug::LogWarning("No such task in table!!!");
    const auto placement = HasMonster(task->task_type, *task) ? FindTaskMonster(*task) : std::nullopt;
    if (!placement) return;
    m_DungeonPlacements[placement->Locator] = *placement;
    // The monster is captured by value, because the local placement is gone when the task resumes.
    StartTask([this, monster = *placement]() -> Task {
        co_await NextFrame();
        SpawnPlacement(monster);
    });
}

// Decides by the event_count of the player's Hant tasks, where both the monster and the scene must
// match. The state of the task plays no part.
bool SceneLogic::IsHantMonster(const std::string& npc_id) const {
    if (npc_id.empty()) return false;
    for (const auto& [id, data] : GetTasks()) {
        // The default is None here, so that an entry without a type is never taken for a Hant
        // task.
        if (Dot::Enum("task_type", data, eTaskType::None) != eTaskType::Hant) continue;
        if (Dot::String("event_count.monster_id", data, "") != npc_id) continue;
        if (Dot::String("event_count.scene_name", data, "") == CurrentSceneName) return true;
    }
    return false;
}

// Reads a path such as "mainlands.npc_list.guard_1.busy". An empty locator would leave a gap in
// the path, so it counts as false, as does a missing flag.
static bool ReadNpcFlag(const std::string& locator, const std::string& flag) {
    return !locator.empty() && Dot::Bool("mainlands.npc_list." + locator + "." + flag, GetPlayerData(), false);
}

bool SceneLogic::IsBusy(const std::string& npc_id) {
    return ReadNpcFlag(npc_id, "busy");
}

bool SceneLogic::IsGhostMonster(const std::string& npc_id) {
    return ReadNpcFlag(npc_id, "is_ghost");
}

// A request for another scene, or one that comes before the player exists, returns early and stays
// in the cache, so StartNpcPathFinding can follow it later.
void SceneLogic::NpcPathFinding(const std::string& scene_id, const std::string& npc_id) {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    if (scene_id != CurrentSceneName || !player) return;
    if (auto* locomotion = player->GetSceneObject().Get<LocomotionComponentAPP>()) locomotion->TouchTap();
    if (const EnemyController* npc = GetEnemyController(npc_id)) {
        player->TargetingComponent()->SetAttackTarget(&npc->GetSceneObject());
        AutoPathMove::ShowAutoPathMove(true);
    } else {
        Debug::LogWarning("No Such Npc={0}", npc_id);
    }
    // The request is used up, even if the NPC wasn't found; otherwise the next StartNpcPathFinding
    // would follow it again.
    DataLookupsCache::Instance().SetCache("npc_path", {});
}

// Without a pending request the entry isn't a table, and nothing happens.
void SceneLogic::StartNpcPathFinding() {
    const Value request = Dot::Find("npc_path", GetPlayerData());
    if (request.As<Table>()) NpcPathFinding(Dot::String("scene_id", request, ""), Dot::String("npc_id", request, ""));
}

// Walks to a fixed point, whereas NpcPathFinding makes the NPC's object the target.
void SceneLogic::LocatorPathFinding(const std::string& scene_id, const std::string& locator) {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    if (scene_id != CurrentSceneName || !player) return;
    const SceneObject* goal = LocatorManager::Instance().GetLocator(locator);
    if (!goal) return Debug::LogWarning("No available locator data for locator [{0}]", locator);
    player->TargetingComponent()->SetMovementTargetNoRPC(goal->GetPosition(), true);
    AutoPathMove::ShowAutoPathMove(true);
}

// The directions passed in are ignored in favour of kTransferDirection. Input and navigation are
// held from here until the reply.
void SceneLogic::Transfer(const std::string& from_id, const Vec3& from_pos, float, const std::string& to_id,
                          const Vec3& to_pos, float, const Action<bool>& callback) {
    InputBlockerManager::Instance().Block(InputBlockReason::CONVERT_FLY_ANIM, kLongestTransferSeconds);
    PlayerController::LocalPlayerDisableNavigation();
    // Whether granted or not, the block and the navigation are restored before the callback runs,
    // so the callback finds the player free to act. The loading screen comes up only if the
    // transfer was granted. The callback is copied because the reply outlives this call.
    const auto onResult = [callback](bool isGranted) {
        InputBlockerManager::Instance().UnBlock(InputBlockReason::CONVERT_FLY_ANIM);
        PlayerController::LocalPlayerEnableNavigation();
        if (isGranted) SceneScreens::ShowLoading();
        callback(isGranted);
    };
    MainLandLogic::GetInstance().RequestTransfer(from_id, from_pos, kTransferDirection, to_id, to_pos,
                                                 kTransferDirection, onResult);
}

// Has no callback and holds neither input nor navigation itself; the directions are replaced as in
// Transfer.
void SceneLogic::Transfer_RobDart(const std::string& from_id, const Vec3& from_pos, float, const std::string& to_id,
                                  const Vec3& to_pos, float, int64_t uid, const std::string& dart_id) {
    MainLandLogic::GetInstance().RequestTransfer_Rob(from_id, from_pos, kTransferDirection, to_id, to_pos,
                                                     kTransferDirection, uid, dart_id);
}

}  // namespace game
