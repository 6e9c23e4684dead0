/*
 * Answers questions about the current character's quests from the log in the character's record,
 * and writes the steps of a conversation into the same log. Nothing is cached here: the record is
 * fetched again on each call, and an entry is found by its position or, through FindEntry, by its
 * quest. Names, rewards and texts come from the QuestModel that the entry points to.
 * InteractionQuestionAsked has to come before InteractionAnswerClicked, which fills in the answer
 * to the latest question.
 */
#include "dungeon/quests/QuestLog.h"

#include "dungeon/records/CharacterManager.h"

namespace game {

using Entry = QuestLog::Entry;

/// The entry of a quest, or null.
static const Entry* FindEntry(const QuestModel* quest) {
    const CharacterRecord* record = QuestLog::GetCurrentCharacterRecord();
    if (!record || !quest) return nullptr;
    const std::vector<Entry>& log = record->QuestsRecord.allQuestsLog;
    // If a quest is in the log twice, the entry with the lower position wins, which is the later
    // one.
    const auto found = std::ranges::find_if(log, [&](const Entry& entry) { return entry.theQuest == quest; });
    return found == log.end() ? nullptr : &*found;
}

CharacterRecord* QuestLog::GetCurrentCharacterRecord() {
    return CharacterManager::Instance().CurrentCharacter();
}

Entry* QuestLog::GetQuestFromLog(int32_t position) {
    CharacterRecord* record = GetCurrentCharacterRecord();
    if (!record) return nullptr;
    std::vector<Entry>& log = record->QuestsRecord.allQuestsLog;
    return position >= 0 && position < static_cast<int32_t>(log.size()) ? &log[position] : nullptr;
}

bool QuestLog::IsQuestComplete(const QuestModel* quest) {
    const Entry* entry = FindEntry(quest);
    return entry && entry->IsQuestComplete();
}

bool QuestLog::IsQuestObjectiveComplete(const QuestModel* quest, const QuestObjectiveModel* objective) {
    const Entry* entry = FindEntry(quest);
    // The second test is needed because an unknown objective has the index -1, which would pass as
    // complete in the comparison below.
    if (!entry || !quest->DoesQuestContainObjective(objective)) return false;
    // With currentObjective 2, the objectives 0 and 1 are complete, and 2 is still in progress.
    return quest->GetQuestObjectiveIndex(objective) < entry->currentObjective;
}

std::string QuestLog::GetQuestDisplayNameFromLog(int32_t position) {
    const Entry* entry = GetQuestFromLog(position);
    return entry && entry->theQuest ? entry->theQuest->questDisplayName : "";
}

QuestObjectiveModel* QuestLog::GetQuestObjective(int32_t position, int32_t stepsBack) {
    const Entry* entry = GetQuestFromLog(position);
    if (!entry || !entry->theQuest) return nullptr;
    // For a complete quest, currentObjective is the index after the last objective.
    const int32_t latest = entry->IsQuestComplete() ? entry->currentObjective - 1 : entry->currentObjective;
    // For a complete quest with 3 objectives, latest is 2, so stepsBack 0 gives the last one.
    // Going back too far makes the index negative, for which the quest returns null.
    return entry->theQuest->GetQuestObjective(latest - stepsBack);
}

std::string QuestLog::GetQuestObjectiveText(int32_t position, int32_t stepsBack) {
    const QuestObjectiveModel* objective = GetQuestObjective(position, stepsBack);
    return objective ? objective->displayText : "";
}

int32_t QuestLog::GetQuestXP(int32_t position) {
    const Entry* entry = GetQuestFromLog(position);
    // -1 tells a missing quest from one whose reward is 0.
    return entry && entry->theQuest ? entry->theQuest->xPReward : -1;
}

int32_t QuestLog::GetQuestSoftCurrency(int32_t position) {
    const Entry* entry = GetQuestFromLog(position);
    return entry && entry->theQuest ? entry->theQuest->softcurrencyReward : -1;
}

/// The first question of a quest that has begun with a conversation, or null.
static const QuestConversationModel* StartConversation(const Entry* entry) {
    if (!entry || !entry->theQuest || entry->conversationHistory.empty()) return nullptr;
    // This check covers the pointers and lists that the next line goes through, except the first
    // conversation itself. That one may be null, so callers test the result.
    if (!entry->theQuest->IsStartInteractionContainerValid()) return nullptr;
    return entry->theQuest->questStartObjective->interact->interactions.front()->conversations.front().Get();
}

std::string QuestLog::GetQuestStartDialogueCallFromLog(int32_t position) {
    const QuestConversationModel* conversation = StartConversation(GetQuestFromLog(position));
    return conversation ? conversation->question : "";
}

std::string QuestLog::GetQuestStartDialogueResponseFromLog(int32_t position) {
    const Entry* entry = GetQuestFromLog(position);
    const QuestConversationModel* conversation = StartConversation(entry);
    if (!conversation || !entry->conversationHistory.contains(0)) return "";
    const int32_t answer = entry->conversationHistory.at(0);
    const std::vector<std::string>& options = conversation->answerOptions;
    // The stored value may be something other than an option's index, such as the mark for a
    // question still awaiting its answer, so the range is checked first.
    return answer >= 0 && answer < static_cast<int32_t>(options.size()) ? options[answer] : "";
}

void QuestLog::InteractionQuestionAsked() {
    Entry* entry = GetCurrentQuestLog();
    if (!entry) return;
    ++entry->numQuestionsAskedInCurrentInteraction;
    // Questions are numbered from 0 in the order asked: with 0 and 1 in the history, the next is
    // 2. This only works while no question is removed.
    const auto question = static_cast<int32_t>(entry->conversationHistory.size());
    entry->conversationHistory[question] = CharacterRecordEntryQuests::AwaitingAnswer;
}

void QuestLog::InteractionAnswerClicked(int32_t option) {
    Entry* entry = GetCurrentQuestLog();
    if (!entry || entry->conversationHistory.empty()) return;
    // The last question has the key size - 1. Another click before the next question replaces the
    // answer.
    entry->conversationHistory[static_cast<int32_t>(entry->conversationHistory.size()) - 1] = option;
}

}  // namespace game
