/*
 * Gives each objective of a quest its position, and puts the quests into playing order. Positions
 * come from one list that GetAllObjectives builds: the start if it has a valid conversation, then
 * the set's objectives, then the end under the same condition. GetQuestObjectiveIndex computes the
 * same positions without the list, so the two must be changed together. QuestCatalog links quests
 * by matching the preReqGuid of one with the questGuid of another.
 */
#include "dungeon/quests/QuestModel.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"

namespace game {

using namespace QZ;

static bool IsValid(const Ref<QuestObjectiveModel>& objective) {
    return objective && QuestInteractionContainerModel::IsInteractionContainerValid(objective->interact.Get());
}

int32_t QuestModel::QuestIndex() const {
    const std::vector<Ref<QuestModel>>& quests = QuestCatalog::Instance().GetAllModels();
    const auto found = std::ranges::find_if(quests, [this](const Ref<QuestModel>& quest) { return quest == this; });
    // An unknown quest gives the same 0 as the first quest, so the result can't tell whether a
    // quest is in the catalog.
    return found == quests.end() ? 0 : static_cast<int32_t>(found - quests.begin());
}

bool QuestModel::IsStartInteractionContainerValid() const {
    return IsValid(questStartObjective);
}

bool QuestModel::IsEndInteractionContainerValid() const {
    return IsValid(questEndObjective);
}

int32_t QuestModel::CalculateNumQuestObjectives(bool includeSubObjectives) const {
    if (includeSubObjectives) {
        Debug::LogError("QuestModel.CalculateNumQuestObjectives() includeSubObjectives cannot be true");
        return 0;
    }
    return static_cast<int32_t>(GetAllObjectives(false).size());
}

QuestObjectiveModel* QuestModel::GetQuestObjective(int32_t position) const {
    const std::vector<QuestObjectiveModel*> objectives = GetAllObjectives(false);
    // The result can also be null for a valid position, if the set has an empty slot there.
    return position >= 0 && position < static_cast<int32_t>(objectives.size()) ? objectives[position] : nullptr;
}

int32_t QuestModel::GetQuestObjectiveIndex(const QuestObjectiveModel* objective) const {
    constexpr int32_t kNone = QuestObjectiveSetModel::QuestObjectiveInvalidIndex;
    if (!objective) return kNone;
    const bool hasStart = IsStartInteractionContainerValid();
    if (hasStart && questStartObjective == objective) return 0;
    const int32_t index = questObjectives ? questObjectives->GetObjectiveIndex(objective) : kNone;
    // The bool adds 1 when the start takes position 0: the set's index 2 becomes 3 with a valid
    // start and stays 2 without one.
    if (index != kNone) return index + hasStart;
    const bool isEnd = IsEndInteractionContainerValid() && questEndObjective == objective;
    // The end is last in the list. With a start, 3 objectives and an end, the count is 5 and its
    // position is 4.
    return isEnd ? CalculateNumQuestObjectives() - 1 : kNone;
}

bool QuestModel::DoesQuestContainObjective(const QuestObjectiveModel* objective) const {
    return GetQuestObjectiveIndex(objective) != QuestObjectiveSetModel::QuestObjectiveInvalidIndex;
}

std::vector<QuestObjectiveModel*> QuestModel::GetAllObjectives(bool includeSubObjectives) const {
    std::vector<QuestObjectiveModel*> objectives;
    if (IsStartInteractionContainerValid()) objectives.push_back(questStartObjective.Get());
    if (questObjectives) questObjectives->GetAllObjectives(includeSubObjectives, objectives);
    if (IsEndInteractionContainerValid()) objectives.push_back(questEndObjective.Get());
    return objectives;
}

QuestCatalog::QuestCatalog() : ModelCatalog("Quests") {
    // The chain is computed with Find before SetModels stores it, so it works on what the base
    // constructor has set up.
    SetModels(CalculateOrderedQuests());
}

QuestCatalog& QuestCatalog::Instance() {
    static Global<QuestCatalog> catalog;
    return *catalog;
}

QuestModel* QuestCatalog::CalculateQuestFromGUID(std::string_view guid) const {
    if (guid.empty()) return nullptr;
    return Find([&](const QuestModel& quest) { return quest.questGuid == guid; });
}

QuestModel* QuestCatalog::CalculatePreReqQuest(const QuestModel* quest) const {
    return quest ? CalculateQuestFromGUID(quest->preReqGuid) : nullptr;
}

QuestModel* QuestCatalog::CalculateNextQuest(const QuestModel* quest) const {
    const std::string_view guid = quest ? std::string_view(quest->questGuid) : "";
    // One quest is returned even if several name the same prerequisite, so the others don't get
    // into the chain.
    return Find([&](const QuestModel& next) { return next.preReqGuid == guid; });
}

std::vector<Ref<QuestModel>> QuestCatalog::CalculateOrderedQuests() const {
    std::vector<Ref<QuestModel>> chain;
    for (QuestModel* quest = CalculateNextQuest(nullptr); quest; quest = CalculateNextQuest(quest)) {
        // Without this check, guids that lead back to an earlier quest would make the loop append
        // the same quests forever. The part found so far is kept.
        if (std::ranges::find(chain, Ref(quest)) != chain.end()) {
            Debug::LogError("The quest {0} requires a quest that comes after it; the chain ends before it",
                            quest->questName);
            break;
        }
        chain.emplace_back(quest);
    }
    return chain;
}

}  // namespace game
