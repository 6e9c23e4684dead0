/*
 * Declares a family of data assets that each hold one condition: a quest, an item, an ability, a
 * level or a class. Type() links the enum to the classes: the factory turns a kind into an object,
 * and GetTypeFromRequirement turns the object back into its kind.
 */
#pragma once

#include "characters/data/ClassModel.h"
#include "dungeon/quests/QuestModel.h"

namespace game {

// Declarations are enough here, as these types are used only through Ref and pointers; the source
// file includes the ability and item models.
class AbilityModel;
class CharacterRecord;
class ItemModel;

// The values count up from 0, so Quest is 1 and Class is 5. A kind inserted in the middle would
// renumber those behind it.
ENUM(eSelectionRequirementType, None = 0, Quest, Item, Ability, Level, Class)

/// A condition on the character for using an arrangement of a zone. Not evaluated yet.
class SelectionRequirement : public DataAsset {
    DESCRIBE(SelectionRequirement, DataAsset)
public:
    virtual eSelectionRequirementType Type() const { return eSelectionRequirementType::None; }
    // The base class sets no condition and doesn't read the record, so null is fine here.
    virtual bool IsMet(const CharacterRecord* /*record*/) const { return true; }

    /// Creates a requirement; null for None and for an invalid type.
    static SelectionRequirement* CreateRequirement(eSelectionRequirementType requirementType);
    // The virtual call gives the kind of the actual object: an ItemRequirement passed as a
    // SelectionRequirement yields Item.
    static eSelectionRequirementType GetTypeFromRequirement(const SelectionRequirement& requirement) {
        return requirement.Type();
    }
};

class QuestRequirement : public SelectionRequirement {
    DESCRIBE(QuestRequirement, SelectionRequirement)
public:
    Ref<QuestModel> quest;
    eSelectionRequirementType Type() const override { return eSelectionRequirementType::Quest; }
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class ItemRequirement : public SelectionRequirement {
    DESCRIBE(ItemRequirement, SelectionRequirement)
public:
    Ref<ItemModel> item;
    eSelectionRequirementType Type() const override { return eSelectionRequirementType::Item; }
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class SkillRequirement : public SelectionRequirement {
    DESCRIBE(SkillRequirement, SelectionRequirement)
public:
    Ref<AbilityModel> ability;
    eSelectionRequirementType Type() const override { return eSelectionRequirementType::Ability; }
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class LevelRequirement : public SelectionRequirement {
    DESCRIBE(LevelRequirement, SelectionRequirement)
public:
    int32_t levelRequired = 0;
    eSelectionRequirementType Type() const override { return eSelectionRequirementType::Level; }
    bool IsMet(const CharacterRecord*) const override { return false; }
};

class ClassRequirement : public SelectionRequirement {
    DESCRIBE(ClassRequirement, SelectionRequirement)
public:
    Ref<ClassModel> classModel;
    eSelectionRequirementType Type() const override { return eSelectionRequirementType::Class; }
    bool IsMet(const CharacterRecord*) const override { return false; }
};

}  // namespace game
