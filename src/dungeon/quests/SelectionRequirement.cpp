/*
 * Creates requirement assets by kind and lists each class's members for the engine's descriptions.
 * A new kind needs an enum value, a class, a describe line and a case in the switch.
 */
#include "dungeon/quests/SelectionRequirement.h"

#include "characters/abilities/AbilityModel.h"
#include "dungeon/items/ItemModel.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(SelectionRequirement)
DESCRIBE_MEMBERS(QuestRequirement, quest)
DESCRIBE_MEMBERS(ItemRequirement, item)
DESCRIBE_MEMBERS(SkillRequirement, ability)
DESCRIBE_MEMBERS(LevelRequirement, levelRequired)
DESCRIBE_MEMBERS(ClassRequirement, classModel)

SelectionRequirement* SelectionRequirement::CreateRequirement(eSelectionRequirementType requirementType) {
    switch (requirementType) {
        case eSelectionRequirementType::None: break;
        case eSelectionRequirementType::Quest: return &NewAsset<QuestRequirement>("");
        case eSelectionRequirementType::Item: return &NewAsset<ItemRequirement>("");
        // The kind is called Ability but its class is SkillRequirement, so search for both names.
        case eSelectionRequirementType::Ability: return &NewAsset<SkillRequirement>("");
        case eSelectionRequirementType::Level: return &NewAsset<LevelRequirement>("");
        case eSelectionRequirementType::Class: return &NewAsset<ClassRequirement>("");
    }
    // Reached for None and for numbers outside the enum, so callers must test for null.
    return nullptr;
}

}  // namespace game
