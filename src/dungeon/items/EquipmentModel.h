#pragma once

#include "characters/data/CharacterModel.h"
#include "dungeon/items/ItemTypes.h"
#include "shell/events/CharacterEvents.h"
#include "shell/util/objects/ResourcesReference.h"

namespace game {

/// The art of an item when it is worn, and its slot.
class EquipmentModel : public BaseDataModel {
    DESCRIBE(EquipmentModel, BaseDataModel)
public:
    std::string equipmentName = "New Equipment";
    /// The classes that can wear it.
    eClassSet availableClass{};
    eEquipmentSlot slot = eEquipmentSlot::Chest;
    std::string iconNameMale;
    std::string iconNameFemale;
    ResourcesReference iconMaleRef;
    ResourcesReference iconFemaleRef;
    bool noGenderedIcons = false;
    ResourcesReference rightHandPrefabRef;
    ResourcesReference leftHandPrefabRef;
    ResourcesReference femalePrefabRef;
    ResourcesReference malePrefabRef;
    /// True for hair, which is a piece of equipment, too.
    bool isHair = false;

    const std::string& GetName() const override { return equipmentName; }
    bool IsWeapon() const { return slot == eEquipmentSlot::Weapon; }

    // The templates are null if the art is missing. A number that is no gender has neither template nor icon.

    SceneObject* RightHandPrefab() const { return rightHandPrefabRef.Value<SceneObject>(); }
    SceneObject* LeftHandPrefab() const { return leftHandPrefabRef.Value<SceneObject>(); }
    SceneObject* FemalePrefab() const { return femalePrefabRef.Value<SceneObject>(); }
    SceneObject* MalePrefab() const { return malePrefabRef.Value<SceneObject>(); }
    SceneObject* GetPrefabForGender(eGender gender) const;
    std::string GetIconPathForGender(eGender gender) const;
    std::string GetIconNameForGender(eGender gender) const;
};

}  // namespace game
