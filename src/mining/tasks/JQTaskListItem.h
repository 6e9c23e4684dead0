#pragma once

#include "engine/ui/widgets/Label.h"
#include "playerdata/widgets/lists/ListViewDataLookup.h"

namespace game {

/// Shows the button for the state of a task. Bound to that state in the player's data.
class JQTaskListItemState : public DataLookup {
    DESCRIBE(JQTaskListItemState, DataLookup)
public:
    Ref<SceneObject> m_BtnGo;
    Ref<SceneObject> m_BtnReceive;
    Ref<SceneObject> m_BtnHasReceive;
    /// Grey after the reward was claimed.
    Ref<Widget> m_TaskFlag;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// A row in the mine's list of tasks, bound to "tasks." and the task's id.
class JQTaskListItem : public ListItemDataLookup {
    DESCRIBE(JQTaskListItem, ListItemDataLookup)
public:
    Ref<Label> m_NameLabel;
    Ref<Label> m_TipsLabel;
    Ref<Label> m_GainTimeLabel;
    Ref<JQTaskListItemState> m_TaskState;

    void OnGoBtnClick();
    void OnCompleteBtnClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    std::string m_taskid;
};

/// Shows a red point if the reward of any task can be claimed.
class JQTaskStateDataLookup : public DataLookup {
    DESCRIBE(JQTaskStateDataLookup, DataLookup)
public:
    Ref<SceneObject> TaskPoint;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
