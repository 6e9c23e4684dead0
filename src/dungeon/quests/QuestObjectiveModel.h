#pragma once

#include "characters/data/CharacterModel.h"
#include "dungeon/quests/QuestInteractionModel.h"

namespace game {

class DialogueModel;
class DungeonModel;
class QuestObjectiveModel;

/// What completes an objective. Those from equip on count the player's actions with items and spirits.
ENUM(eCompletionType, killAll = 0, killType, interactWith, subObjectives, equip, spiritEquip, ultimateSpiritEquip,
     spiritFuse, lootItem, lootSpirit)
ENUM(eCompletionOrder, linear = 0, concurrent)
ENUM(eLocationHint, npcType = 0, gameObject)

/// The value that a field of a quest event must have.
struct CompletionParam {
    DESCRIBE_RECORD(CompletionParam)
    std::string name;
    std::string stringParamValue;
    int32_t intParamValue = 0;
    float floatParamValue = 0;
    bool boolParamValue = false;
    int32_t enumParamValue = 0;
    /// If off, any value is accepted.
    bool careAbout = false;
};

class QuestObjectiveSetModel : public DataAsset {
    DESCRIBE(QuestObjectiveSetModel, DataAsset)
public:
    static constexpr int32_t QuestObjectiveInvalidIndex = -1;

    bool isExpanded = false;
    eCompletionOrder objectiveCompletionOrder = eCompletionOrder::linear;
    std::vector<Ref<QuestObjectiveModel>> objectives;

    /// A sub-objective has the index of its parent.
    int32_t GetObjectiveIndex(const QuestObjectiveModel* objective) const;
    /// Adds them to the list, each parent before its children.
    void GetAllObjectives(bool includeSubObjectives, std::vector<QuestObjectiveModel*>& list) const;
};

/// One step of a quest.
class QuestObjectiveModel : public DataAsset {
    DESCRIBE(QuestObjectiveModel, DataAsset)
public:
    using eCompletionType = game::eCompletionType;

    bool isExpanded = false;
    std::string objectiveName;
    /// The name of an eCompletionType or of a quest event, such as "QuestVolumeEnteredEvent".
    std::string completionType = "killAll";
    int32_t numHitsRequiredforCompletion = 1;
    /// What the fields of the quest event must be.
    std::vector<CompletionParam> allParamValues;
    Ref<QuestInteractionContainerModel> interact;
    Ref<DialogueModel> dialogue;

    // The location of the objective. With useLocationHint, it goes before the one that the completion type defines.
    bool useLocationHint = false;
    eLocationHint locationHintType = eLocationHint::gameObject;
    std::string locationHintGameObject;
    std::string locationHintNPC;
    Ref<CharacterModel> locationHintNPCModel;
    Ref<DungeonModel> dungeon;
    bool autoLoadDungeon = false;
    bool onlyCompleteObjectiveInDungeon = false;
    std::string dungeonLayout;

    std::string displayText = "Objective To Complete";
    Ref<QuestObjectiveSetModel> subObjectives;
    /// Level scripts wait for these.
    std::vector<std::string> completionEventStrings;
    Ref<CharacterModel> NPCToKillModel;
    /// Saves the character when the objective is completed.
    bool saveOnCompletion = false;

    /// Null if there is none.
    const CompletionParam* GetCompletionParam(std::string_view name) const;
    /// Adds the parameter if there is none.
    CompletionParam& GetCompletionParamEditorOnly(const std::string& name);
    void ClearCompletionParams() { allParamValues.clear(); }
};

}  // namespace game
