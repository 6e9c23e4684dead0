#pragma once

#include "characters/data/CharacterModel.h"
#include "dungeon/records/SecureCharacterRecordEntry.h"

#include <set>

namespace game {

/// The character's name, class and progress.
class SecureCharacterRecordEntryGeneral : public SecureCharacterRecordEntry {
public:
    using SecureCharacterRecordEntry::SecureCharacterRecordEntry;

    std::string name = "New Character";
    eClass characterClass{};
    eGender gender = eGender::Male;
    int32_t xp = 0;
    int32_t level = 1;
    /// Model ids.
    std::set<int32_t> completedDungeons;

    eClass Class() const { return characterClass; }
    void SetClass(eClass value) { characterClass = value; }
    /// The model named like the class, or null.
    game::CharacterModel* CharacterModel();

    /// Also reports the resulting scores to the leaderboards.
    void Load(const Table& table) override;
    std::vector<ScalarField> ScalarFields() override;
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;

private:
    Ref<game::CharacterModel> _characterModel;
};

}  // namespace game
