#pragma once

#include "playerdata/widgets/lists/ListViewDataLookup.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace engine {
class TextWidget;
}

namespace game {

// The parts of the layout TaskTracker, the short task list on the main screen.

class PlayerIdleTaskTip;

/// A row of the tracker, bound to a task. A tap continues the task.
class TaskFlollowListItem : public ListItemDataLookup {
    DESCRIBE(TaskFlollowListItem, ListItemDataLookup)
public:
    Ref<TextWidget> m_NameLabel;
    Ref<TextWidget> m_TipsLabel;
    Ref<TextWidget> m_TypeLabel;
    /// Marks a finished task.
    Ref<SceneObject> m_StateSprite;
    /// The id of the text with a task's required level.
    std::string m_LevelCondition = "ID_TASK_NEEDS_LEVEL";

    void OnItemClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    std::string m_taskid;
    std::string m_state;
};

struct TaskFollowScrollItemData {
    std::string task_id;
    int32_t task_type = 0;
    std::string state;
    int32_t index = 0;
};

class TaskFollowScrollItem : public DynamicCellController<TaskFollowScrollItemData> {
    DESCRIBE(TaskFollowScrollItem, DynamicCellController<TaskFollowScrollItemData>)
public:
    Ref<DataLookup> m_Item;

    void Fill(const TaskFollowScrollItemData& item) override;
    void Clean() override {}
};

class TaskFollowScroll : public DynamicGridScroll<TaskFollowScrollItem> {
    DESCRIBE(TaskFollowScroll, DynamicGridScroll<TaskFollowScrollItem>)
};

/// Selects the five tasks for the tracker: finished ones first, then sorted by type.
class TaskFollowScrollLogic : public PagedDataLookup {
    DESCRIBE(TaskFollowScrollLogic, PagedDataLookup)
public:
    Ref<PlayerIdleTaskTip> m_PlayerIdleTaskTip;
    Ref<TaskFollowScroll> m_TaskFollowScroll;
    /// Optional; shown while the list is empty.
    Ref<SceneObject> m_DefaultTip;

    void DrawList() override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// The buttons above the tracker for the tasks and the team. If the tasks are already shown, their button opens the
/// task screen.
class UITaskFollowTaskBtnLogic : public Component {
    DESCRIBE(UITaskFollowTaskBtnLogic, Component)
public:
    void OnTaskIconPress();
    void OnTeamIconPress() { state = false; }

private:
    /// True if the tasks are shown, not the team.
    bool state = true;
};

}  // namespace game
