/*
 * Compares the mine's current level with the next one and lists the tasks that stand between them.
 * The current values come from the mine's manager, the next ones from the level table, and the
 * tasks from the cached player data. The outcome of the task check only decides the colour of the
 * level-up button.
 */
#include "mining/field/screens/JQMineFieldUplevelView.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMineFieldUplevelView, OldMineIcon, NewMineIcon, OldMineLevelLable, NewMineLevelLable,
                 dorinReservesLabel, NextDorinLabel, goldReservesLabel, NextGoldLabel, conditionsLabel, UplevelBtn)

void JQMineFieldUplevelView::ShowMineLevel(Sprite& icon, Label& name, int32_t level) {
    icon.SetSpriteName("Mine_Icon_" + ToText(level));
    name.SetText(Localizer::Format("ID_Mine_Name", level));
}

void JQMineFieldUplevelView::Show() {
    Open();
    const int32_t level = JQMineFieldDataManager::GetmineLevel();
    const bool isFull = level >= JQMineFieldDataManager::kMaxMineLevel;
    ShowMineLevel(*OldMineIcon, *OldMineLevelLable, level);
    // At the highest level both sides show the same mine, and the labels for the next reserves are
    // empty.
    ShowMineLevel(*NewMineIcon, *NewMineLevelLable, isFull ? level : level + 1);
    dorinReservesLabel->SetText(FormatAmount(JQMineFieldDataManager::GetresDiamond(), 4));
    goldReservesLabel->SetText(FormatAmount(JQMineFieldDataManager::GetresGold(), 4));

    const auto next = isFull ? nullptr : MinersTitleupManager::Instance().GetMineLevelInfo(level + 1);
    NextDorinLabel->SetText(next ? "[00ff00]" + FormatAmount(next->maxDorin, 4) : "");
    NextGoldLabel->SetText(next ? "[00ff00]" + FormatAmount(next->maxGold, 4) : "");

    if (isFull) conditionsLabel->SetText("[ff0000]" + Localizer::GetString("ID_Uplevel_Maxlevel"));
    // The short circuit matters: at the highest level ShowConditions must not run, as it could
    // overwrite the text set just above.
    const bool isAllowed = !isFull && ShowConditions();
    UplevelBtn->SetDefaultColour(isAllowed ? ZVUIUtil::NormalColor : ZVUIUtil::DisenableColor);
}

bool JQMineFieldUplevelView::ShowConditions() {
    std::string lines;
    bool areDone = true;
    for (const Value& entry : MineUtil::Read<List>("mineLevelUpTasks")) {
        const int32_t id = Dot::Integer("", entry, 0);
        const auto row = TaskTemplateManager::Instance().GetTask(id);
        const auto task = MineUtil::Read<Value>("tasks." + ToText(id));
        // Only the running state counts as unfinished. A task in another state, or without a
        // state, is shown in green and doesn't block the level-up.
        const bool isRunning = Dot::String("state", task, "") == TaskSystem::RUNNING;
        // A task without a table row has no name to show, so it gets no line, but it still keeps
        // the result false.
        if (isRunning || !row) areDone = false;
        if (!row) {
            Debug::LogError("The mine's next level asks for the task {0}, which the tables lack", id);
            continue;
        }
        if (!lines.empty()) lines += "\n\n";
        lines +=
            Format("{0}{1}: {2}/{3}", isRunning ? "[ffffff]" : "[00ff00]", row->task_name,
                   Dot::Integer("event_count.current_num", task, 0), Dot::Integer("event_count.target_num", task, 0));
    }
    // If there are no lines, the label keeps its text; with an empty task list the result is true.
    if (!lines.empty()) conditionsLabel->SetText(lines);
    return areDone;
}

}  // namespace game
