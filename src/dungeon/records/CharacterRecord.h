#pragma once

#include "characters/control/CurrentCharacter.h"
#include "core/runtime/Action.h"
#include "dungeon/records/CharacterRecordEntries.h"
#include "dungeon/records/CharacterRecordEntryQuests.h"
#include "dungeon/records/SecureCharacterRecordEntryEquipment.h"
#include "dungeon/records/SecureCharacterRecordEntryGeneral.h"
#include "dungeon/records/SecureCharacterRecordEntrySpirits.h"
#include "dungeon/services/CharacterData.h"

namespace game {

ENUM(LoadStateType, Loading = 0, Loaded, Failed)

/// The client's copy of one character, created by the character manager from the server's data.
class CharacterRecord : public Tracked, public ICharacterRecord {
public:
    /// A new character, which isn't loaded yet.
    CharacterRecord();
    /// The character that the server sent. A negative id gives a record that has failed to load.
    explicit CharacterRecord(std::shared_ptr<QZ::Lumox::CharacterData> data);

    int32_t Id = 0;
    /// "" for none.
    std::string PortraitId;
    LoadStateType LoadState = LoadStateType::Loading;
    bool Locked = false;
    /// The data from which the record was loaded, with the gold and the stamina. Null before the first load.
    std::shared_ptr<QZ::Lumox::CharacterData> LumoxCharacterData;
    /// Raised after each load.
    QZ::Action<> LoadEvent;

    CharacterRecordEntryCustomization CustomizationRecord;
    CharacterRecordEntryAbilities AbilitiesRecord;
    CharacterRecordEntryStatistics StatisticsRecord;
    CharacterRecordEntryQuests QuestsRecord;
    CharacterRecordEntryProgressFlags ProgressFlagsRecord;

    SecureCharacterRecordEntryGeneral GeneralRecord;
    SecureCharacterRecordEntryEquipment EquipmentRecord;
    SecureCharacterRecordEntrySpirits SpiritsRecord;

    /// Fills all entries. If the id is negative, only the state changes.
    void Load(std::shared_ptr<QZ::Lumox::CharacterData> data);
    /// Adds the tables of the entries that the client may write, by their names.
    void Dump(Table& properties);

    eClass GetCharacterClass() const override { return GeneralRecord.characterClass; }
    eGender GetGender() const override { return GeneralRecord.gender; }
    int32_t GetLevel() const override { return GeneralRecord.level; }
    int32_t GetXP() const override { return GeneralRecord.xp; }
    int32_t GetKillCount() const override { return StatisticsRecord.killCount; }
    void SetKillCount(int32_t count) override { StatisticsRecord.killCount = count; }

private:
    struct NamedEntry {
        std::string_view name;
        ICharacterRecordEntry& entry;
    };
    std::array<NamedEntry, 5> PlainEntries();
};

}  // namespace game
