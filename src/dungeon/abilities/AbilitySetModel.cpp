/*
 * Finds and stores, for each class, the abilities by slot and the auto-attack with its procs. The
 * other accessors of the model go through GetAbilitySetForClass, so even a getter may add an entry
 * and thereby move the existing ones in the vector.
 */
#include "dungeon/abilities/AbilitySetModel.h"

#include "characters/effects/EffectModel.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(AbilitySetModel, internalName, displayName, abilitySetType, element, classAbilitySets)

AbilitySetCatalog& AbilitySetCatalog::Instance() {
    static Global<AbilitySetCatalog> catalog;
    return *catalog;
}

ClassAbilitySet& AbilitySetModel::GetAbilitySetForClass(eClass classId) {
    const auto found = std::ranges::find(classAbilitySets, classId, &ClassAbilitySet::classId);
    if (found != classAbilitySets.end()) return *found;
    // The class is set at once, so that the next search finds this entry instead of adding
    // another.
    classAbilitySets.emplace_back().classId = classId;
    return classAbilitySets.back();
}

AbilityModel* AbilitySetModel::GetAbilityForClassAndSlot(eClass classId, int slotNumber) {
    return GetAbilitySetForClass(classId).GetAbilityForSlot(slotNumber);
}

void AbilitySetModel::SetAbilityForClassAndSlot(AbilityModel* abilityModel, eClass classId, int slotNumber) {
    GetAbilitySetForClass(classId).SetAbilityForSlot(abilityModel, slotNumber);
}

AutoAttackSetModel* AbilitySetModel::GetAutoAttackForClass(eClass classId) {
    return GetAbilitySetForClass(classId).autoAttack.Get();
}

EffectModel* AbilitySetModel::GetAutoAttackProcsForClass(eClass classId) {
    return GetAbilitySetForClass(classId).autoAttackProcs.Get();
}

void AbilitySetModel::SetAutoAttackForClass(AutoAttackSetModel* autoAttack, EffectModel* autoAttackProcs,
                                            eClass classId) {
    // Looked up once for both fields; nothing below grows the vector, so the reference stays
    // valid.
    ClassAbilitySet& set = GetAbilitySetForClass(classId);
    set.autoAttack = autoAttack;
    set.autoAttackProcs = autoAttackProcs;
}

}  // namespace game
