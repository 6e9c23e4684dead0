#pragma once

#include "characters/abilities/AbilityModel.h"
#include "dungeon/items/SpiritModel.h"
#include "shell/util/objects/ModelCatalog.h"

namespace game {

/// The abilities that a spirit gives to characters of each class: one for every slot, and an auto-attack.
class AbilitySetModel : public BaseDataModel {
    DESCRIBE(AbilitySetModel, BaseDataModel)
public:
    std::string internalName = "New_Ability_Set";
    std::string displayName = "New Ability Set";
    eSpiritType abilitySetType = eSpiritType::EvoMaterial;
    eElement element = eElement::None;
    std::vector<ClassAbilitySet> classAbilitySets;

    const std::string& GetName() const override { return internalName; }

    /// The first set for the class; an empty one is added if there is none. The next call may invalidate the reference.
    ClassAbilitySet& GetAbilitySetForClass(eClass classId);
    AbilityModel* GetAbilityForClassAndSlot(eClass classId, int slotNumber);
    void SetAbilityForClassAndSlot(AbilityModel* abilityModel, eClass classId, int slotNumber);
    AutoAttackSetModel* GetAutoAttackForClass(eClass classId);
    EffectModel* GetAutoAttackProcsForClass(eClass classId);
    void SetAutoAttackForClass(AutoAttackSetModel* autoAttack, EffectModel* autoAttackProcs, eClass classId);
};

class AbilitySetCatalog : public ModelCatalog<AbilitySetModel> {
public:
    AbilitySetCatalog() : ModelCatalog("AbilitySets") {}
    static AbilitySetCatalog& Instance();
};

}  // namespace game
