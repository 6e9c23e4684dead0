/*
 * Counts how often one objective has been fulfilled and finds the place in the scene that belongs
 * to it. Quest events, kills and conversations come in through HandleEvents, and plain completion
 * types through HandleSimpleEvents; both add to the same count, which IsComplete compares with the
 * required number. An objective with sub-objectives owns a monitor for each and passes events down
 * to them. Conversations take two steps, with the state telling whether the objective waits for a
 * character or for the end of the talk, and the location depends on that state too.
 */
#include "dungeon/quests/QuestObjectiveMonitor.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "core/runtime/Debug.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/DungeonModel.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"

namespace game {

using namespace QZ;

// Null for an object without a CharacterComponent, so callers have to check the result before they
// compare models.
static CharacterModel* ModelOf(const SceneObject* object) {
    const auto* character = object ? object->Get<CharacterComponent>() : nullptr;
    return character ? character->Model() : nullptr;
}

static const CharacterModel* TriggerOf(const QuestObjectiveModel& objective) {
    return objective.dialogue ? objective.dialogue->dialogueData.trigger.Get() : nullptr;
}

// The text is first read as an eCompletionType. If that fails, completionType stays empty and the
// objective is compared with quest events by name. Sub-objectives get their monitors here, through
// this same constructor, so they can be nested.
QuestObjectiveMonitor::QuestObjectiveMonitor(QuestObjectiveModel& objective) : objective(&objective) {
    completionType = ParseEnum<eCompletionType>(objective.completionType);
    if (!completionType && !QuestEventValues::IsType(objective.completionType)) {
        Debug::LogError("The quest objective {0} waits for {1}, which never happens", objective.objectiveName,
                        objective.completionType);
    }
    if (completionType != eCompletionType::subObjectives || !objective.subObjectives) return;
    for (const Ref<QuestObjectiveModel>& subObjective : objective.subObjectives->objectives) {
        if (subObjective) subObjectiveMonitors.push_back(std::make_unique<QuestObjectiveMonitor>(*subObjective));
    }
}

// The count may go past the required number, hence the comparison with >=. A required number of 0
// is complete without any event.
bool QuestObjectiveMonitor::IsComplete() const {
    return numTimesObjectiveHasBeenFulfilled >= objective->numHitsRequiredforCompletion;
}

void QuestObjectiveMonitor::ObjectiveHasBeenCompleted() {
    QuestObjectiveCompleteEvent event;
    event.questObjective = objective.Get();
    event.completionStrings = objective->completionEventStrings;
    EventManager::Raise(event);
}

// Each incomplete sub-objective gets the event, whatever its place in the list, so one event can
// complete several. With an empty list the result is true.
template <class Handle>
bool QuestObjectiveMonitor::HandleSubObjectives(const Handle& handle) {
    for (const auto& monitor : subObjectiveMonitors) {
        if (monitor->IsComplete()) continue;
        handle(*monitor);
        // What the objective has set off may have reported it already.
        if (monitor->IsComplete() && !std::exchange(monitor->isReported, true)) monitor->ObjectiveHasBeenCompleted();
    }
    return std::ranges::all_of(subObjectiveMonitors, [](const auto& monitor) { return monitor->IsComplete(); });
}

void QuestObjectiveMonitor::HandleEvents(const QuestProgress& progress) {
    // The dungeon is checked first, because IsFulfilledBy can start a conversation and change the
    // state even when it returns false.
    if (CanObjectiveBeCompletedInCurrentDungeon() && IsFulfilledBy(progress)) ++numTimesObjectiveHasBeenFulfilled;
}

// Returns true if this event adds one to the count. The plain types, such as lootItem, give false
// here because HandleSimpleEvents counts them.
bool QuestObjectiveMonitor::IsFulfilledBy(const QuestProgress& progress) {
    if (!completionType) return progress.event && progress.event->Fulfils(*objective);
    switch (*completionType) {
        case eCompletionType::killType: {
            const CharacterModel* killed = ModelOf(progress.killed);
            // Without the check for null, an objective with no NPCToKillModel would match a killed
            // object that has no model.
            return killed && objective->NPCToKillModel == killed;
        }
        case eCompletionType::interactWith:
            // The first interaction just opens the conversation. The count goes up with a later
            // event that has isObjectiveComplete set.
            if (state == eState::waitingToTrigger) {
                BeginConversation(ModelOf(progress.interactedWith));
                return false;
            }
            if (!progress.isObjectiveComplete) return false;
            // The objective may take several conversations.
            state = eState::waitingToTrigger;
            return true;
        case eCompletionType::subObjectives:
            return HandleSubObjectives([&](QuestObjectiveMonitor& monitor) { monitor.HandleEvents(progress); });
        default: return false;
    }
}

void QuestObjectiveMonitor::BeginConversation(const CharacterModel* with) {
    if (!with) return;
    const bool isConversation = objective->interact && objective->interact->NPCModel == with;
    if (!isConversation && TriggerOf(*objective) != with) return;
    // The character has been reached. QuestMonitor::Update then calculates the location again, and
    // in the new state FindLocation no longer marks the character unless there is a location hint.
    location = nullptr;
    // The end of a running dialogue counts for all objectives that wait for input, so this one mustn't yet.
    Dialogue::Stop();
    // The dialogue may end before Start returns.
    state = eState::waitingForInput;
    // The dialogue can't be null here, since its trigger was equal to a character that isn't null.
    // A conversation from interact isn't started here; for it just the state changes.
    if (!isConversation) QuestManager::Instance().interactionMonitor.Start(*objective->dialogue);
}

// Hits counted so far are kept. Since BeginConversation cleared the location, the next
// QuestMonitor::Update looks for the character again.
void QuestObjectiveMonitor::AbandonInteraction() {
    state = eState::waitingToTrigger;
    for (const auto& monitor : subObjectiveMonitors) monitor->AbandonInteraction();
}

// Fulfilled if the type is the same, so an objective of type lootItem that requires 3 hits needs
// three such events. Objectives that wait for a quest event ignore these calls.
void QuestObjectiveMonitor::HandleSimpleEvents(eCompletionType simpleEvent) {
    if (!completionType || !CanObjectiveBeCompletedInCurrentDungeon()) return;
    const bool isFulfilled =
        completionType == eCompletionType::subObjectives
            ? HandleSubObjectives([&](QuestObjectiveMonitor& monitor) { monitor.HandleSimpleEvents(simpleEvent); })
            : completionType == simpleEvent;
    if (isFulfilled) ++numTimesObjectiveHasBeenFulfilled;
}

void QuestObjectiveMonitor::CalculateLocation(bool doCheckForWorldObjects) {
    QuestDisplayMarkerMonitor& marker = QuestManager::Instance().displayMarkerMonitor;
    // In the overworld the target is the entrance of the dungeon, whatever the completion type
    // says.
    if (GetGameState() == eGameState::Overworld && objective->dungeon) {
        location = marker.GetOverworldEnterLevelMarker(objective->dungeon.Get());
        return;
    }
    const bool isMarked = FindLocation(doCheckForWorldObjects);
    if (isMarked && location) marker.ShowAbove(*location);
    else marker.TurnOnQuestInteractionMarker(false);
}

// Objectives with a hint and those that wait for a conversation get a marker. For a kill or a
// volume the location is set, but the result is false, so no marker is shown.
bool QuestObjectiveMonitor::FindLocation(bool doCheckForWorldObjects) {
    const auto findObject = [&](const std::string& name) {
        // Without the search, a location found earlier is kept. With it, an object that isn't
        // there sets the location to null.
        if (doCheckForWorldObjects && !name.empty()) location = SceneObject::FindInScene(name);
    };
    if (objective->useLocationHint) {
        if (objective->locationHintType == eLocationHint::gameObject) findObject(objective->locationHintGameObject);
        else location = FindCharacter(objective->locationHintNPCModel.Get());
        return true;
    }
    if (!completionType) {
        const CompletionParam* volume = objective->GetCompletionParam("volumeName");
        if (volume && objective->completionType == "QuestVolumeEnteredEvent") findObject(volume->stringParamValue);
        return false;
    }
    if (completionType == eCompletionType::killType) location = FindCharacter(objective->NPCToKillModel.Get());
    if (completionType != eCompletionType::interactWith || state != eState::waitingToTrigger) return false;
    location = FindCharacter(objective->interact ? objective->interact->NPCModel.Get() : TriggerOf(*objective));
    return true;
}

std::string QuestObjectiveMonitor::GetDisplayText() const {
    return objective->displayText;
}

DungeonModel* QuestObjectiveMonitor::GetDungeon() const {
    return objective->dungeon.Get();
}

bool QuestObjectiveMonitor::IsDungeonLoadedAutomatically() const {
    return objective->autoLoadDungeon;
}

bool QuestObjectiveMonitor::SaveOnCompletion() const {
    return objective->saveOnCompletion;
}

// The restriction has no effect if the objective names no dungeon.
bool QuestObjectiveMonitor::CanObjectiveBeCompletedInCurrentDungeon() const {
    if (!objective->onlyCompleteObjectiveInDungeon || !objective->dungeon) return true;
    return objective->dungeon == DungeonModel::Current();
}

SceneObject* QuestObjectiveMonitor::FindCharacter(const CharacterModel* model) {
    if (!model) return nullptr;
    if (PlayerController* player = PlayerManager::LocalPlayerController()) {
        // Each model with isPlayer set stands for the local player, even if the player uses a
        // different one.
        if (model->isPlayer) return &player->GetSceneObject();
        if (IsPixieCharacterModel(model)) return player->Pixie();
    }
    for (const Ref<CharacterComponent>& character : CharacterComponentManager::sCharacterComponents()) {
        if (character && character->Model() == model) return &character->GetSceneObject();
    }
    return nullptr;
}

bool QuestObjectiveMonitor::IsPixieCharacterModel(const CharacterModel* model) {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    const SceneObject* pixie = player ? player->Pixie() : nullptr;
    const auto* component = pixie ? pixie->Get<CharacterComponentPixie>() : nullptr;
    return component && model && component->model == model;
}

}  // namespace game
