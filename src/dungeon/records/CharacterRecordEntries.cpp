/*
 * Converts the simple character entries to and from tables. ScalarFields pairs saved names with
 * pointers to members, while SaveUniqueData and LoadUniqueData handle the maps and arrays that
 * don't fit that form.
 */
#include "dungeon/records/CharacterRecordEntries.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "dungeon/records/RecordCodec.h"

namespace game {

using namespace QZ;

// The pointers lead into this entry, so the list must not outlive it. Renaming a key would cut the
// link to values already saved under it.
std::vector<ScalarField> CharacterRecordEntryCustomization::ScalarFields() {
    return {{"skinDyeID", &skinDyeID},
            {"hairDyeID", &hairDyeID},
            {"armorDyeID", &armorDyeID},
            {"hairID", &hairID},
            {"headID", &headID}};
}

int32_t CharacterRecordEntryAbilities::GetAbilityLevel(int32_t abilityId) const {
    const auto found = abilityLevels.find(abilityId);
    return found == abilityLevels.end() ? 0 : found->second;
}

int32_t CharacterRecordEntryAbilities::GetCurrentAbility(int32_t slotId) const {
    const auto found = currentAbilities.find(slotId);
    return found == currentAbilities.end() ? -1 : found->second;
}

void CharacterRecordEntryAbilities::SetAbilityLevel(int32_t abilityId, int32_t level) {
    // Erasing matches the getter: after level 0 is set for ability 12, GetAbilityLevel(12) finds
    // nothing and returns 0.
    if (level < 1) abilityLevels.erase(abilityId);
    else abilityLevels[abilityId] = level;
}

void CharacterRecordEntryAbilities::SetCurrentAbility(int32_t slotId, int32_t abilityId) {
    // Empty slots are not stored, so -1 never appears as a value set here.
    if (abilityId == -1) currentAbilities.erase(slotId);
    else currentAbilities[slotId] = abilityId;
}

std::vector<ScalarField> CharacterRecordEntryAbilities::ScalarFields() {
    return {{"specPointsAvailable", &specPointsAvailable}, {"specPointsTotal", &specPointsTotal}};
}

void CharacterRecordEntryAbilities::SaveUniqueData(Table& table) {
    table.Set("abilityLevel", JSON::ToTree(abilityLevels));
    table.Set("currentAbility", JSON::ToTree(currentAbilities));
}

void CharacterRecordEntryAbilities::LoadUniqueData(const Table& table) {
    // Both maps are replaced, so abilities missing from the table are forgotten.
    abilityLevels = RecordCodec::ReadIntMap(Dot::Object("abilityLevel", table));
    currentAbilities = RecordCodec::ReadIntMap(Dot::Object("currentAbility", table));
}

std::vector<ScalarField> CharacterRecordEntryStatistics::ScalarFields() {
    return {{"killCount", &killCount}};
}

// With five slots, 2, 3 and 4 start as false, while 0 and 1 get no key.
void CharacterRecordEntryProgressFlags::Initialize() {
    // The slots from the charge ability on. The mobility ability needs no lesson.
    for (int32_t slot = 2; slot < static_cast<int32_t>(kAbilitySlots); ++slot) abilityUsedFlags[slot] = false;
}

std::vector<ScalarField> CharacterRecordEntryProgressFlags::ScalarFields() {
    return {{"hardCurrencySpent", &hardCurrencySpent}, {"debugUnlockAllDungeons", &debugUnlockAllDungeons}};
}

void CharacterRecordEntryProgressFlags::SaveUniqueData(Table& table) {
    table.Set("abilityUsedFlags", JSON::ToTree(abilityUsedFlags));
    table.Set("abilitySlotsOpenedFlags", JSON::ToTree(abilitySlotsOpenedFlags));
}

void CharacterRecordEntryProgressFlags::LoadUniqueData(const Table& table) {
    // Merged into the map without clearing it, so slots missing from the table keep their value.
    // Names that aren't numbers are skipped.
    for (const auto& [name, value] : Dot::Object("abilityUsedFlags", table)) {
        if (const auto slot = ParseInt32(name)) abilityUsedFlags[*slot] = Dot::Bool("", value, false);
    }
    // Without a saved value the count becomes 0.
    hardCurrencySpent = Dot::Integer("hardCurrencySpent", table, 0);
    const List opened = Dot::Array("abilitySlotsOpenedFlags", table);
    // Bounded by both sizes: a list of three sets slots 0 to 2 and leaves the rest, and a list of
    // seven is cut after five.
    for (size_t slot = 0; slot < std::min(opened.Size(), kAbilitySlots); ++slot)
        abilitySlotsOpenedFlags[slot] = Dot::Bool("", opened[slot], false);
}

}  // namespace game
