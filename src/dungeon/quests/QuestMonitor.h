#pragma once

#include "dungeon/quests/QuestObjectiveMonitor.h"

namespace game {

class QuestModel;

/// Runs the chain of quests for the current character, one objective after the other. The record's quest log has the
/// progress.
class QuestMonitor {
public:
    /// Starts with the quest in the log. Does nothing if a guid is given.
    void Start(const std::string& questGuid);
    void Update();
    void OnLevelStart();
    void AbandonInteraction();

    void MonitorQuestObjectives(const QuestProgress& progress);
    void MonitorSimpleQuestObjectives(eCompletionType simpleEvent);

    /// True if all quests are complete.
    bool IsQuestThreadComplete() const { return !_objectiveScratchPad; }
    /// The current objective, or null.
    QuestObjectiveMonitor* CurrentObjectiveMonitor() const { return _objectiveScratchPad.get(); }
    QuestObjectiveModel* GetCurrentObjective() const;
    std::string GetCurrentObjectiveText() const;
    QuestModel* GetCurrentQuest() const;

private:
    /// Passes an event to the current objective, and starts the next one if that completes it.
    template <class Handle>
    void Monitor(const Handle& handle);
    void ObjectiveHasBeenCompleted();
    void CalculateNextObjective(bool callQuestCompletion);
    /// Adds the next quest to the log; false if there is none.
    bool CalculateNextQuest();
    void QuestComplete();

    /// Shared, since an event that it raises may restart the quests.
    std::shared_ptr<QuestObjectiveMonitor> _objectiveScratchPad;
};

}  // namespace game
