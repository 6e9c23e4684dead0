#pragma once

#include "dungeon/quests/QuestModel.h"
#include "dungeon/records/ICharacterRecordEntry.h"

#include <map>

namespace game {

/// The quests that a character has begun.
class CharacterRecordEntryQuests : public ICharacterRecordEntry {
public:
    static constexpr std::string_view kName = "CharacterRecordEntryQuests";
    static constexpr int32_t AwaitingAnswer = -1;

    struct QuestLog {
        Ref<QuestModel> theQuest;
        /// The answer to each question, keyed by the order in which they were asked.
        std::map<int32_t, int32_t> conversationHistory;
        /// Questions since the current objective began. They aren't saved.
        int32_t numQuestionsAskedInCurrentInteraction = 0;
        /// The position in the quest's objectives; -1 before the first.
        int32_t currentObjective = -1;

        bool IsQuestComplete() const;
    };

    /// The current quest comes first.
    std::vector<QuestLog> allQuestsLog;

    std::vector<ScalarField> ScalarFields() override { return {}; }
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;
};

}  // namespace game
