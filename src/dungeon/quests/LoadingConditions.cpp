/*
 * Answers questions of the loading code about quests and dungeons through hooks. The functions
 * translate ids into models and compare these with the quest log or the current dungeon; an
 * unknown quest gives false. The step at the end installs them for the Start state.
 */
#include "dungeon/quests/QuestLog.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "shell/boot/StateStep.h"
#include "shell/hierarchy/LoadingCondition.h"

/// Implements the loading conditions for quests and dungeons.
namespace game {

static bool IsQuestComplete(const std::string& guid, int32_t objective) {
    const QuestModel* quest = QuestCatalog::Instance().CalculateQuestFromGUID(guid);
    if (!quest) return false;
    // A completed quest answers yes for whichever objective is asked about.
    return QuestLog::IsQuestComplete(quest) ||
           QuestLog::IsQuestObjectiveComplete(quest, quest->GetQuestObjective(objective));
}

static bool IsQuestCurrent(const std::string& guid, int32_t objective) {
    const QuestModel* quest = QuestCatalog::Instance().CalculateQuestFromGUID(guid);
    const QuestLog::Entry* current = QuestLog::GetCurrentQuestLog();
    if (!quest || !current || current->theQuest != quest) return false;
    // An objective of -1 accepts any stage of the current quest.
    return objective == -1 || current->currentObjective == objective;
}

static bool IsInDungeon(int32_t group, int32_t dungeon) {
    const DungeonModel* current = DungeonModel::Current();
    // Without the first check, being in no dungeon would match a lookup that finds nothing.
    return current && current == DungeonGroupCatalog::GetDungeonModel(group, dungeon);
}

static const StateStep answerConditions(eGameState::Start, "loading conditions", [](const QZ::Action<bool>& done) {
    GetLoadingHooks() = {
        .isQuestComplete = IsQuestComplete, .isQuestCurrent = IsQuestCurrent, .isInDungeon = IsInDungeon};
    done(true);
});

}  // namespace game
