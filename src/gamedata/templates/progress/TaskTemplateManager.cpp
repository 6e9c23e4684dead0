/*
 * Builds the task templates from the server's task table and finds them by id. Each row is parsed
 * into a template whose name and target tips come from the localizer instead of the table. The
 * same function fetches these texts again when the language changes, so parsing and switching
 * can't drift apart.
 */
#include "gamedata/templates/progress/TaskTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "gamedata/schema/Task.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::TaskTemplateManager, &TaskTemplateManager::InitFromDataCache);
static const LanguageSwitch languageSwitch(TextReader::TaskTemplateManager, &TaskTemplateManager::SwitchLanguage);

static void ReadTexts(TaskTemplate& task) {
    const std::string id = ToText(task.task_id);
    // The text ids are derived from the task's id: task 1001 is named by "ID_task_name_1001".
    task.task_name = Localizer::GetString("ID_task_name_" + id);
    task.target_tips = Localizer::GetString("ID_task_target_tips_" + id);
}

static std::array<int32_t, 2> ParseAmounts(const flatbuffers::Vector<int32_t>* amounts) {
    auto list = GetList(amounts);
    // Makes both elements exist before they are read: a list of just 50 becomes {50, 0}, and
    // further numbers are cut off. A row without the column ends up with {0, 0}.
    list.resize(2);
    return {list[0], list[1]};
}

static std::optional<TaskTemplate> ParseTask(const VQ::DataCache::TaskInfo& row) {
    const auto id = GetId(row.TaskId(), "Tasks");
    // The id is a text in the table, and a row whose id can't be used yields no template.
    if (!id) return std::nullopt;
    // The reward slots count only up to the first empty one, so a "0" in the second also drops the
    // third. An item named twice keeps the later count: 501 with 2 and then with 3 gives 3. A
    // hero_shard that is no number becomes 0.
    TaskTemplate task{
        .task_id = *id,
        .scene_id = GetString(row.SceneId()),
        .npc_id = GetString(row.NpcId()),
        .commit_scene_id = GetString(row.CommitSceneId()),
        .commit_npc_id = GetString(row.CommitNpcId()),
        .tips = GetString(row.Tips()),
        .task_type = static_cast<eTaskType>(row.TaskType()),
        .target_type = static_cast<eTaskTargetType>(row.TargetType()),
        .target_parameter_1 = GetString(row.TargetParameter1()),
        .target_parameter_2 = GetString(row.TargetParameter2()),
        .xp = ParseAmounts(row.Xp()),
        .gold = ParseAmounts(row.Gold()),
        .hc = row.Hc(),
        .rewards = {.Items = GetItems(
                        {{row.Reward1(), row.Count1()}, {row.Reward2(), row.Count2()}, {row.Reward3(), row.Count3()}},
                        "ParseTask: reward {0} exists")},
        .hero_shard = GetNumber(row.HeroShard()),
        .shard_count = row.ShardCount(),
        .accept_dialogue = row.AcceptDialogue(),
        .complete_dialogue = row.CompleteDialogue(),
        .achievement_point = row.AchievementPoint(),
        .activity_point = row.ActivityPoint(),
        .compute_buff = row.ComputeBuff(),
    };
    // Needs the task_id set above, from which it forms the text ids.
    ReadTexts(task);
    return task;
}

TaskTemplateManager& TaskTemplateManager::Instance() {
    static Global<TaskTemplateManager> manager;
    return *manager;
}

void TaskTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionTask& tables) {
    tasks.Read(tables.Tasks(), ParseTask, &TaskTemplate::task_id, "InitTasks: {0} exists");
}

void TaskTemplateManager::SwitchLanguage() {
    tasks.ChangeAll(ReadTexts);
}

std::shared_ptr<const TaskTemplate> TaskTemplateManager::GetTask(const TemplateId& id) const {
    // The id may be a number or a text, so 1002 and "1002" find the same task, while "hunt" finds
    // none.
    return tasks.Get(id, "GetTask: task not found, id = {0}");
}

}  // namespace game
