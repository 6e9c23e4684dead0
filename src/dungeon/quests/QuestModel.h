#pragma once

#include "dungeon/quests/QuestObjectiveModel.h"
#include "shell/util/objects/ModelCatalog.h"

namespace game {

/// A quest: a conversation at its start, a number of objectives, and a conversation at its end. The start and end are
/// objectives, too, if they have a conversation. An objective's position is its index among all of these.
class QuestModel : public BaseDataModel {
    DESCRIBE(QuestModel, BaseDataModel)
public:
    static constexpr std::string_view DefaultQuestLine = "Story";

    QuestModel() { id = -1; }

    std::string questDisplayName = "QuestDisplayName";
    std::string questName = "Quest";
    /// Saved records refer to the quest by this id.
    std::string questGuid;
    /// The quest before this one; "" for the first.
    std::string preReqGuid;
    std::string nextGuid;
    std::string questLine{DefaultQuestLine};
    Ref<QuestObjectiveSetModel> questObjectives;
    Ref<QuestObjectiveModel> questStartObjective;
    Ref<QuestObjectiveModel> questEndObjective;
    int32_t xPReward = 0;
    int32_t softcurrencyReward = 0;
    std::string filename;
    bool debugToolsFoldout = false;
    Ref<DungeonModel> dungeonToMarkComplete;

    const std::string& GetName() const override { return questName; }
    void SetName(std::string value) { questName = std::move(value); }
    /// The index in the catalog; 0 if the quest isn't there.
    int32_t QuestIndex() const;

    bool IsStartInteractionContainerValid() const;
    bool IsEndInteractionContainerValid() const;
    /// The number of positions. Sub-objectives have none.
    int32_t CalculateNumQuestObjectives(bool includeSubObjectives = false) const;
    /// Null for an invalid position.
    QuestObjectiveModel* GetQuestObjective(int32_t position) const;
    /// The position, or -1. A sub-objective has that of its parent.
    int32_t GetQuestObjectiveIndex(const QuestObjectiveModel* objective) const;
    bool DoesQuestContainObjective(const QuestObjectiveModel* objective) const;
    std::vector<QuestObjectiveModel*> GetAllObjectives(bool includeSubObjectives) const;
};

/// The quests in the order in which they are played.
class QuestCatalog : public ModelCatalog<QuestModel> {
public:
    QuestCatalog();
    static QuestCatalog& Instance();
    static std::string GetDefaultQuestAssetPath() { return GetDefaultAssetPath() + "Quests"; }

    // All of these give null when there is no such quest.
    QuestModel* GetModelFromQuestName(std::string_view name) const { return GetModel(name); }
    QuestModel* CalculateQuestFromGUID(std::string_view guid) const;
    QuestModel* CalculatePreReqQuest(const QuestModel* quest) const;
    /// For null, the first quest.
    QuestModel* CalculateNextQuest(const QuestModel* quest) const;

    /// The chain of quests, each after the one that it requires.
    std::vector<Ref<QuestModel>> CalculateOrderedQuests() const;
};

}  // namespace game
