#pragma once

#include "dungeon/quests/QuestObjectiveMonitor.h"

namespace game {

class QuestModel;

/// Leads the current character through the chain of quests, one objective after the other. The record's quest log says
/// where to go on.
class QuestMonitor {
public:
    /// Quests start from the log, so a guid starts nothing.
    void Start(const std::string& questGuid);
    void Update();
    void OnLevelStart();
    void AbandonInteraction();

    void MonitorQuestObjectives(const QuestProgress& progress);
    void MonitorSimpleQuestObjectives(eCompletionType simpleEvent);

    /// Nothing is left to do.
    bool IsQuestThreadComplete() const { return !_objectiveScratchPad; }
    /// The objective in progress, or null.
    QuestObjectiveMonitor* CurrentObjectiveMonitor() const { return _objectiveScratchPad.get(); }
    QuestObjectiveModel* GetCurrentObjective() const;
    std::string GetCurrentObjectiveText() const;
    QuestModel* GetCurrentQuest() const;

private:
    /// Hands something to the objective in progress, and goes on if that completes it.
    template <class Handle>
    void Monitor(const Handle& handle);
    void ObjectiveHasBeenCompleted();
    void CalculateNextObjective(bool callQuestCompletion);
    /// Adds the next quest to the log; false if there is none.
    bool CalculateNextQuest();
    void QuestComplete();

    /// Shared, since an event that it raises may start the quests anew.
    std::shared_ptr<QuestObjectiveMonitor> _objectiveScratchPad;
};

}  // namespace game
