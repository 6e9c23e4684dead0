/*
 * Picks the male or female art and icons of a piece of equipment. Any other gender value gets an
 * empty result.
 */
#include "dungeon/items/EquipmentModel.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(EquipmentModel, equipmentName, availableClass, slot, iconNameMale, iconNameFemale, iconMaleRef,
                 iconFemaleRef, noGenderedIcons, rightHandPrefabRef, leftHandPrefabRef, femalePrefabRef, malePrefabRef,
                 isHair)

template <class T>
static T ForGender(eGender gender, const T& male, const T& female) {
    if (gender == eGender::Male) return male;
    if (gender == eGender::Female) return female;
    return T();
}

// ForGender takes both values as arguments, so calling it here would resolve both templates. The
// branches resolve just the one that is wanted.
SceneObject* EquipmentModel::GetPrefabForGender(eGender gender) const {
    if (gender == eGender::Male) return MalePrefab();
    if (gender == eGender::Female) return FemalePrefab();
    return nullptr;
}

std::string EquipmentModel::GetIconPathForGender(eGender gender) const {
    return ForGender(gender, iconMaleRef.fileName, iconFemaleRef.fileName);
}

std::string EquipmentModel::GetIconNameForGender(eGender gender) const {
    return ForGender(gender, iconNameMale, iconNameFemale);
}

}  // namespace game
