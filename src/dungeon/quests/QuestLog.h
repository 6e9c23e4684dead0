#pragma once

#include "dungeon/records/CharacterRecordEntryQuests.h"

namespace game {
class CharacterRecord;
}

/// The progress of the current character's quests. Position 0 is the current quest, and higher ones are earlier quests.
/// Without a character, nothing is complete and texts are empty.
namespace game::QuestLog {

using Entry = CharacterRecordEntryQuests::QuestLog;

/// Null outside the dungeon world.
CharacterRecord* GetCurrentCharacterRecord();
/// Null for an invalid position. Valid until the log changes.
Entry* GetQuestFromLog(int32_t position);
inline Entry* GetCurrentQuestLog() {
    return GetQuestFromLog(0);
}

bool IsQuestComplete(const QuestModel* quest);
/// A sub-objective is complete when its parent is.
bool IsQuestObjectiveComplete(const QuestModel* quest, const QuestObjectiveModel* objective);

std::string GetQuestDisplayNameFromLog(int32_t position);
/// The objective so many steps before the current one.
QuestObjectiveModel* GetQuestObjective(int32_t position, int32_t stepsBack);
std::string GetQuestObjectiveText(int32_t position, int32_t stepsBack);
/// The rewards; -1 for an invalid position.
int32_t GetQuestXP(int32_t position);
int32_t GetQuestSoftCurrency(int32_t position);
/// The first question of the quest's start, and what the player answered.
std::string GetQuestStartDialogueCallFromLog(int32_t position);
std::string GetQuestStartDialogueResponseFromLog(int32_t position);

// Steps of a conversation about the current quest.
void InteractionQuestionAsked();
void InteractionAnswerClicked(int32_t option);

}  // namespace game::QuestLog
