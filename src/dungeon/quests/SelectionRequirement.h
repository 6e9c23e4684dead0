#pragma once

#include "characters/data/ClassModel.h"
#include "dungeon/quests/QuestModel.h"

namespace game {

class AbilityModel;
class CharacterRecord;
class ItemModel;

ENUM(eSelectionRequirementType, None = 0, Quest, Item, Ability, Level, Class)

/// A condition on a character for which an arrangement of a zone is meant. Nothing evaluates them yet.
class SelectionRequirement : public DataAsset {
    DESCRIBE(SelectionRequirement, DataAsset)
public:
    virtual bool IsMet(const CharacterRecord* /*record*/) const { return true; }

    /// A new requirement; null for None and for what is no kind.
    static SelectionRequirement* CreateRequirement(eSelectionRequirementType requirementType);
    static eSelectionRequirementType GetTypeFromRequirement(const SelectionRequirement& requirement);
};

class QuestRequirement : public SelectionRequirement {
    DESCRIBE(QuestRequirement, SelectionRequirement)
public:
    Ref<QuestModel> quest;
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class ItemRequirement : public SelectionRequirement {
    DESCRIBE(ItemRequirement, SelectionRequirement)
public:
    Ref<ItemModel> item;
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class SkillRequirement : public SelectionRequirement {
    DESCRIBE(SkillRequirement, SelectionRequirement)
public:
    Ref<AbilityModel> ability;
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class LevelRequirement : public SelectionRequirement {
    DESCRIBE(LevelRequirement, SelectionRequirement)
public:
    int32_t levelRequired = 0;
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class ClassRequirement : public SelectionRequirement {
    DESCRIBE(ClassRequirement, SelectionRequirement)
public:
    Ref<ClassModel> classModel;
    bool IsMet(const CharacterRecord*) const override { return false; }
};

}  // namespace game
