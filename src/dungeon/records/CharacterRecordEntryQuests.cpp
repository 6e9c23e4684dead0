#include "dungeon/records/CharacterRecordEntryQuests.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "dungeon/records/RecordCodec.h"

namespace game {

using namespace QZ;

/// The names of a quest's values, which end in its guid.
static std::string ConversationKey(const QuestModel& quest) {
    return "QuestLogConversationEntry_" + quest.questGuid;
}
static std::string ObjectiveKey(const QuestModel& quest) {
    return "QuestLogCurrentObjectiveEntry_" + quest.questGuid;
}

/// The answers without those of the current conversation, whose questions will be asked again.
static std::map<int32_t, int32_t> FinishedConversations(const CharacterRecordEntryQuests::QuestLog& log) {
    auto history = log.conversationHistory;
    for (int i = 0; i < log.numQuestionsAskedInCurrentInteraction && !history.empty(); ++i)
        history.erase(static_cast<int32_t>(history.size()) - 1);
    return history;
}

bool CharacterRecordEntryQuests::QuestLog::IsQuestComplete() const {
    return theQuest && currentObjective >= theQuest->CalculateNumQuestObjectives();
}

void CharacterRecordEntryQuests::SaveUniqueData(Table& table) {
    for (auto log = allQuestsLog.rbegin(); log != allQuestsLog.rend(); ++log) {
        if (!log->theQuest) continue;
        table.Set(ConversationKey(*log->theQuest), JSON::ToTree(FinishedConversations(*log)));
        table.Set(ObjectiveKey(*log->theQuest), log->currentObjective);
    }
}

void CharacterRecordEntryQuests::LoadUniqueData(const Table& table) {
    allQuestsLog.clear();
    for (const Ref<QuestModel>& quest : QuestCatalog::Instance().GetAllModels()) {
        constexpr int32_t kNotBegun = -10000;
        const int32_t objective = Dot::Integer("", table[ObjectiveKey(*quest)], kNotBegun);
        // Quests are played in order, so none behind this one has begun.
        if (objective == kNotBegun) return;
        QuestLog log{.theQuest = quest, .currentObjective = std::max(-1, objective)};
        if (auto* history = table[ConversationKey(*quest)].As<Table>())
            log.conversationHistory = RecordCodec::ReadIntMap(*history);
        allQuestsLog.insert(allQuestsLog.begin(), std::move(log));
    }
}

}  // namespace game
