/*
 * Describes the fields of the quest assets and implements the small lookups that the quest code
 * builds on. A QuestObjectiveSetModel can be nested, since an objective may have a set of
 * sub-objectives, so the search and the listing call themselves for each level. Both count empty
 * slots, which keeps an index from one usable with the list from the other when sub-objectives are
 * left out.
 */
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/quests/QuestModel.h"
#include "dungeon/records/DungeonModel.h"
#include "engine/base/Describe.h"
#include "engine/ui/text/Clusters.h"

namespace game {

// The lists name the fields as declared in the headers, so a renamed or removed field has to be
// changed here too.
DESCRIBE_MEMBERS(QuestConversationModel, question, answerOptions, answerOptionDestinations, isExpanded, caller,
                 cameraBehavior, cameraParameters, animation, bubbleType)
DESCRIBE_MEMBERS(QuestInteractionModel, title, isExpanded, conversations)
DESCRIBE_MEMBERS(QuestInteractionContainerModel, transparentBackground, isExpanded, interactions, NPCModel)
DESCRIBE_MEMBERS(CompletionParam, name, stringParamValue, intParamValue, floatParamValue, boolParamValue,
                 enumParamValue, careAbout)
DESCRIBE_MEMBERS(QuestObjectiveSetModel, isExpanded, objectiveCompletionOrder, objectives)
DESCRIBE_MEMBERS(QuestObjectiveModel, isExpanded, objectiveName, completionType, numHitsRequiredforCompletion,
                 allParamValues, interact, dialogue, useLocationHint, locationHintType, locationHintGameObject,
                 locationHintNPC, locationHintNPCModel, dungeon, autoLoadDungeon, onlyCompleteObjectiveInDungeon,
                 dungeonLayout, displayText, subObjectives, completionEventStrings, NPCToKillModel, saveOnCompletion)
DESCRIBE_MEMBERS(QuestModel, questDisplayName, questName, questGuid, preReqGuid, nextGuid, questLine, questObjectives,
                 questStartObjective, questEndObjective, xPReward, softcurrencyReward, filename, debugToolsFoldout,
                 dungeonToMarkComplete)

void QuestInteractionModel::SetTitleText(const std::string& newTitle) {
    constexpr size_t kMaxLength = 100;
    const std::string start = CutText(newTitle, kMaxLength);
    if (start.empty()) title = "<EMPTY>";
    else title = start == newTitle ? start : start + "...";
}

bool QuestInteractionContainerModel::IsInteractionContainerValid(const QuestInteractionContainerModel* container) {
    if (!container || !container->NPCModel || container->interactions.empty()) return false;
    const Ref<QuestInteractionModel>& first = container->interactions.front();
    // Only the first interaction is checked, and its conversations may still contain null, so
    // callers must test the one they take.
    return first && !first->conversations.empty();
}

int32_t QuestObjectiveSetModel::GetObjectiveIndex(const QuestObjectiveModel* objective) const {
    if (!objective) return QuestObjectiveInvalidIndex;
    for (size_t i = 0; i < objectives.size(); ++i) {
        const Ref<QuestObjectiveModel>& present = objectives[i];
        // An empty slot is skipped but still counts, so the objectives after it keep their index.
        if (!present) continue;
        // The search goes down through all levels, but only whether it succeeds matters. If the
        // second objective has the sub-objective sought, the result is 1, wherever it is in the
        // lower set.
        const bool isBelow = present->subObjectives &&
                             present->subObjectives->GetObjectiveIndex(objective) != QuestObjectiveInvalidIndex;
        if (present == objective || isBelow) return static_cast<int32_t>(i);
    }
    return QuestObjectiveInvalidIndex;
}

void QuestObjectiveSetModel::GetAllObjectives(bool includeSubObjectives,
                                              std::vector<QuestObjectiveModel*>& list) const {
    for (const Ref<QuestObjectiveModel>& objective : objectives) {
        // Null is added for an empty slot, so that list positions match GetObjectiveIndex. A
        // parent comes right before its sub-objectives: A, B, B1, C, or A, B, C without them.
        list.push_back(objective.Get());
        if (includeSubObjectives && objective && objective->subObjectives)
            objective->subObjectives->GetAllObjectives(true, list);
    }
}

const CompletionParam* QuestObjectiveModel::GetCompletionParam(std::string_view name) const {
    const auto found = std::ranges::find(allParamValues, name, &CompletionParam::name);
    // The pointer leads into allParamValues and becomes invalid when a parameter is added. Names
    // are compared exactly, and the first match wins.
    return found == allParamValues.end() ? nullptr : &*found;
}

CompletionParam& QuestObjectiveModel::GetCompletionParamEditorOnly(const std::string& name) {
    const auto found = std::ranges::find(allParamValues, name, &CompletionParam::name);
    // A missing parameter is added with just its name set, so the call changes the objective. The
    // reference lasts until the vector grows again, so finish with one parameter before asking for
    // another.
    return found == allParamValues.end() ? allParamValues.emplace_back(CompletionParam{.name = name}) : *found;
}

}  // namespace game
