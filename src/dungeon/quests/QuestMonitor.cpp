/*
 * Leads a character through the quests in catalog order. Start sets up the objective that the
 * quest log points to. Events then go through Monitor to the QuestObjectiveMonitor of that
 * objective, and once it is complete, ObjectiveHasBeenCompleted calls CalculateNextObjective,
 * which adds the next quest when the current one has no further objective. The position is kept in
 * the character's log, while _objectiveScratchPad holds the hit count and conversation state of
 * the current objective, so these begin anew when Start is called again.
 */
#include "dungeon/quests/QuestMonitor.h"

#include "characters/control/PlayerManager.h"
#include "characters/stats/XPComponent.h"
#include "content/texts/Localizer.h"
#include "dungeon/quests/QuestLog.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/CharacterManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/events/CorvaneTelemetry.h"

namespace game {

using CorvaneTelemetry::eTelemetryEvents;

static void PostTelemetry(eTelemetryEvents event, const QuestModel& quest, const Table& details) {
    Table data{{"quest_id", quest.questGuid}, {"quest_index", quest.QuestIndex()}, {"quest_name", quest.questName}};
    for (const auto& [name, value] : details) data.Set(name, value);
    CorvaneTelemetry::PostEvent(event, 1, data, true);
}

// A position from the log is set one step back, because CalculateNextObjective steps forward
// before it looks up the objective. A quest at position 1 goes to 0 and then to 1 again. The lower
// limit of -1 leads to the first objective.
void QuestMonitor::Start(const std::string& questGuid) {
    const CharacterRecord* record = QuestLog::GetCurrentCharacterRecord();
    if (!questGuid.empty() || !record) return;
    QuestLog::Entry* current = QuestLog::GetCurrentQuestLog();
    if (!current) {
        CalculateNextQuest();
        CalculateNextObjective(true);
        return;
    }
    // The current objective starts again. A quest that was saved as complete has been rewarded already.
    const bool wasComplete = current->IsQuestComplete();
    // At the full count the quest would still be complete and CalculateNextObjective would return
    // at once. With 2 objectives the position goes from 2 back to 1 and forward to 2, where there
    // is no objective, so the next quest follows.
    if (wasComplete) current->currentObjective = current->theQuest->CalculateNumQuestObjectives();
    current->currentObjective = std::max(-1, current->currentObjective - 1);
    CalculateNextObjective(!wasComplete);
}

void QuestMonitor::Update() {
    // Retries until there is a location, for example when a character appears later. The search by
    // name is left to OnLevelStart and CalculateNextObjective.
    if (_objectiveScratchPad && !_objectiveScratchPad->HasLocation()) _objectiveScratchPad->CalculateLocation(false);
}

void QuestMonitor::OnLevelStart() {
    if (_objectiveScratchPad) _objectiveScratchPad->CalculateLocation(true);
}

void QuestMonitor::AbandonInteraction() {
    if (_objectiveScratchPad) _objectiveScratchPad->AbandonInteraction();
}

template <class Handle>
void QuestMonitor::Monitor(const Handle& handle) {
    // This copy keeps the monitor alive while its own method runs, even if a listener replaces
    // _objectiveScratchPad meanwhile.
    const auto monitor = _objectiveScratchPad;
    if (!monitor) return;
    handle(*monitor);
    // A dialogue that ended at once may have led to the next objective already.
    if (monitor == _objectiveScratchPad && monitor->IsComplete()) ObjectiveHasBeenCompleted();
}

void QuestMonitor::MonitorQuestObjectives(const QuestProgress& progress) {
    Monitor([&](QuestObjectiveMonitor& monitor) { monitor.HandleEvents(progress); });
}

void QuestMonitor::MonitorSimpleQuestObjectives(eCompletionType simpleEvent) {
    Monitor([&](QuestObjectiveMonitor& monitor) { monitor.HandleSimpleEvents(simpleEvent); });
}

void QuestMonitor::ObjectiveHasBeenCompleted() {
    // CalculateNextObjective clears the member, but the finished monitor is still asked afterwards
    // whether to save.
    const auto finished = _objectiveScratchPad;
    if (const QuestModel* quest = GetCurrentQuest()) {
        const QuestObjectiveModel* objective = finished->Objective();
        // This has to come before the step forward, which may put another quest into the log as
        // the current one.
        PostTelemetry(eTelemetryEvents::QUEST_OBJECTIVE_COMPLETE, *quest,
                      {{"objective_name", objective->objectiveName},
                       {"objective_index", quest->GetQuestObjectiveIndex(objective)}});
    }
    CorvaneAudio::PostEvent(eSoundEvent::Misc_QuestObjectiveComplete);
    finished->ObjectiveHasBeenCompleted();
    CalculateNextObjective(true);
    // The saved log has the next objective.
    if (finished->SaveOnCompletion())
        CharacterManager::Instance().SaveProperties(QuestLog::GetCurrentCharacterRecord());
}

void QuestMonitor::CalculateNextObjective(bool callQuestCompletion) {
    QuestManager& quests = QuestManager::Instance();
    do {
        _objectiveScratchPad = nullptr;
        // Looked up again in each pass, since CalculateNextQuest inserts into the vector and so
        // invalidates pointers to its entries.
        QuestLog::Entry* current = QuestLog::GetCurrentQuestLog();
        if (!current || !current->theQuest || current->IsQuestComplete()) return;
        current->numQuestionsAskedInCurrentInteraction = 0;
        ++current->currentObjective;
        if (QuestObjectiveModel* objective = current->theQuest->GetQuestObjective(current->currentObjective)) {
            const auto monitor = std::make_shared<QuestObjectiveMonitor>(*objective);
            // Set before the callbacks below, so that they can already read the new objective and
            // its text.
            _objectiveScratchPad = monitor;
            quests.displayMarkerMonitor.DisplayObjectiveMarkers();
            quests.onObjectiveChange();
            monitor->CalculateLocation(true);
            return;
        }
        if (callQuestCompletion) QuestComplete();
        // Just the quest that the loop began with may have had its reward before. Those added by
        // later passes haven't.
        callQuestCompletion = true;
    } while (CalculateNextQuest());
    quests.displayMarkerMonitor.DisplayObjectiveMarkers();
    quests.onObjectiveChange();
}

bool QuestMonitor::CalculateNextQuest() {
    CharacterRecord* record = QuestLog::GetCurrentCharacterRecord();
    const std::vector<Ref<QuestModel>>& quests = QuestCatalog::Instance().GetAllModels();
    if (!record || record->QuestsRecord.allQuestsLog.size() >= quests.size()) return false;
    std::vector<QuestLog::Entry>& log = record->QuestsRecord.allQuestsLog;
    // The newest quest goes to the front, and the size before the insertion is the catalog index
    // of the next one. With 2 quests in the log, quests[2] is added.
    log.insert(log.begin(), QuestLog::Entry{.theQuest = quests[log.size()]});
    QuestManager::Instance().onQuestChange();
    return true;
}

void QuestMonitor::QuestComplete() {
    if (const QuestModel* quest = GetCurrentQuest()) {
        const SceneObject* player = PlayerManager::LocalPlayerGameObject();
        // Without a player object or an XPComponent no XP is given, but the completion is still
        // reported.
        if (auto* experience = player ? player->Get<XPComponent>() : nullptr) experience->AddXP(quest->xPReward, false);
        PostTelemetry(eTelemetryEvents::QUEST_COMPLETE, *quest, {});
    }
    QuestManager::Instance().onQuestComplete();
}

QuestObjectiveModel* QuestMonitor::GetCurrentObjective() const {
    return _objectiveScratchPad ? _objectiveScratchPad->Objective() : nullptr;
}

std::string QuestMonitor::GetCurrentObjectiveText() const {
    if (!QuestLog::GetCurrentQuestLog()) return "";
    if (!_objectiveScratchPad) return QZ::Localizer::GetString("ID_DUNGEON_QUESTS_COMPLETE");
    return _objectiveScratchPad->GetDisplayText();
}

// This comes from the log, so the last quest is still returned when all are complete and
// GetCurrentObjective gives null.
QuestModel* QuestMonitor::GetCurrentQuest() const {
    const QuestLog::Entry* current = QuestLog::GetCurrentQuestLog();
    return current ? current->theQuest.Get() : nullptr;
}

}  // namespace game
