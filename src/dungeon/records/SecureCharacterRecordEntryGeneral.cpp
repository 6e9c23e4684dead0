/*
 * Holds a character's basic data and converts it to and from a table. Plain values are offered as
 * a list of addresses, while the class, gender and completed dungeons are converted by hand. The
 * model is looked up by the class name when first asked for and then kept until the next load.
 */
#include "dungeon/records/SecureCharacterRecordEntryGeneral.h"

#include "characters/data/Catalogs.h"
#include "core/json/Dot.h"
#include "dungeon/levels/Leaderboards.h"
#include "dungeon/records/RecordCodec.h"

namespace game {

using namespace QZ;

CharacterModel* SecureCharacterRecordEntryGeneral::CharacterModel() {
    if (!_characterModel)
        _characterModel = CharacterCatalog::Instance().GetModel(ClassEnumExtensions::ToString(characterClass));
    return _characterModel.Get();
}

void SecureCharacterRecordEntryGeneral::Load(const Table& table) {
    SecureCharacterRecordEntry::Load(table);
    Leaderboards::ReportAccountXP();
}

std::vector<ScalarField> SecureCharacterRecordEntryGeneral::ScalarFields() {
    // These point into the entry, so the list must not outlive it.
    return {{"name", &name}, {"xp", &xp}, {"level", &level}};
}

void SecureCharacterRecordEntryGeneral::SaveUniqueData(Table& table) {
    Table completed;
    // The set is saved as a table with the ids as keys, so 3 and 8 become "3": 1 and "8": 1.
    // Loading uses the keys alone.
    for (const int32_t id : completedDungeons) completed.Set(ToText(id), 1);
    table.Set("completedDungeons", completed);
    table.Set("class", characterClass);
    table.Set("gender", gender);
}

void SecureCharacterRecordEntryGeneral::LoadUniqueData(const Table& table) {
    completedDungeons.clear();
    for (const auto& [id, completed] : RecordCodec::ReadIntMap(Dot::Object("completedDungeons", table)))
        completedDungeons.insert(id);
    characterClass = static_cast<eClass>(Dot::Integer("class", table, static_cast<int32_t>(eClass::Barbarian)));
    gender = static_cast<eGender>(Dot::Integer("gender", table, 0));
    // The class may have changed, so the next call of CharacterModel has to look the model up
    // again.
    _characterModel = nullptr;
}

}  // namespace game
