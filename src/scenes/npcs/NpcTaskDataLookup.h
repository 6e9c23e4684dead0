#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

struct TaskTemplate;

struct TaskNpc {
    std::string scene_id;
    std::string npc_id;
};
/// The NPC to whom an accepted task is handed in; before that, the one who gives the task.
TaskNpc GetTaskNpc(const TaskTemplate& task, std::string_view state);

/// Updates the mark above an NPC's head for the bound task, and releases a task that has moved on to another NPC.
class NpcTaskDataLookup : public DataLookup {
    DESCRIBE(NpcTaskDataLookup, DataLookup)
public:
    /// The NPC's id in the task templates.
    std::string m_npcName;

    bool IsMainTask() const;
    bool IsRunning() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnDestroyed() override;

private:
    bool isMyTask() const;
    void ShowMark(const Value& task) const;
};

/// A component of the main land's logic that updates the NPCs' marks whenever the tasks change.
class TaskManagerDataLookup : public DataLookup {
    DESCRIBE(TaskManagerDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
