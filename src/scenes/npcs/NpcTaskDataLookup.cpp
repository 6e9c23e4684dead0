/*
 * Works out which NPC a task belongs to at the moment and keeps the mark over an NPC's head in
 * line with that. On an update, the NPC's lookup first releases a bound task that has passed to
 * someone else, then draws the mark from what is bound afterwards. The other lookup passes changes
 * on to the scene logic on its own object, which spawns the tasks again.
 */
#include "scenes/npcs/NpcTaskDataLookup.h"

#include "characters/headbars/HeadBars2D.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "gamedata/templates/progress/TaskTemplateManager.h"
#include "scenes/MainLandLogic.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NpcTaskDataLookup, m_npcName)
DESCRIBE_MEMBERS(TaskManagerDataLookup)

TaskNpc GetTaskNpc(const TaskTemplate& task, std::string_view state) {
    // Any other state, including the "" that stands in for a missing one, leads to the giver.
    if (state == "running" || state == "finished") return {task.commit_scene_id, task.commit_npc_id};
    return {task.scene_id, task.npc_id};
}

static std::shared_ptr<const TaskTemplate> GetTaskAt(const std::string& path) {
    // The path "tasks.12" gives the template id "12"; an unbound lookup has an empty path and gets
    // null.
    return path.empty() ? nullptr : TaskTemplateManager::Instance().GetTask(Replace(path, "tasks.", ""));
}

bool NpcTaskDataLookup::IsMainTask() const {
    const auto task = GetTaskAt(DefaultDataID());
    return task && task->task_type == eTaskType::Main;
}

bool NpcTaskDataLookup::IsRunning() const {
    return Dot::String("state", GetDefaultLookupData<Value>(), "") == "running";
}

bool NpcTaskDataLookup::isMyTask() const {
    const Value entry = GetDefaultLookupData<Value>();
    if (!entry) return false;
    const auto task = GetTaskAt(DefaultDataID());
    // Without a template the owner can't be determined, so the task stays bound.
    if (!task) return true;
    if (task->task_type == eTaskType::Normal) return false;
    const auto [scene, npc] = GetTaskNpc(*task, Dot::String("state", entry, ""));
    const MainLandLogic* land = MainLandLogic::Find();
    // The NPC's id alone isn't enough: the task must also name the current main land, and outside
    // a main land nothing matches.
    return npc == m_npcName && land && scene == land->CurrentSceneName;
}

void NpcTaskDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const std::string path = DefaultDataID();
    // Must come before ShowMark, which reads the binding again.
    if (!path.empty() && !isMyTask()) UnregisterDataID(path);
    ShowMark(GetDefaultLookupData<Value>());
}

void NpcTaskDataLookup::OnDestroyed() {
    Super::OnDestroyed();
    ShowMark({});
}

void NpcTaskDataLookup::ShowMark(const Value& task) const {
    auto* bars = GetSceneObject().Get<HeadBars2D>();
    // Anything but a table, such as the empty value from OnDestroyed, hides the mark.
    if (bars) bars->SetBarHudState(eHeadBarHud::TaskBarHud, task, task.As<Table>() != nullptr);
}

void TaskManagerDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    if (auto* scene = GetSceneObject().Get<SceneLogic>()) scene->SpawnTasks();
}

}  // namespace game
