/*
 * Fills a character's entries from the server's data and dumps those that are sent back. Load and
 * Dump both walk PlainEntries, so each plain entry is read and written under the same name;
 * equipment, spirits and general data are loaded but not dumped. Listeners are told last, when the
 * record is complete.
 */
#include "dungeon/records/CharacterRecord.h"

#include "dungeon/records/RecordCodec.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;

CharacterRecord::CharacterRecord() : GeneralRecord(*this), EquipmentRecord(*this), SpiritsRecord(*this) {
    for (const NamedEntry& plain : PlainEntries()) plain.entry.Initialize();
    EquipmentRecord.Initialize();
    SpiritsRecord.Initialize();
    GeneralRecord.Initialize();
}

CharacterRecord::CharacterRecord(std::shared_ptr<Lumox::CharacterData> data) : CharacterRecord() {
    Load(std::move(data));
}

// The pairs hold references into this record, so they must not outlive it.
std::array<CharacterRecord::NamedEntry, 5> CharacterRecord::PlainEntries() {
    return {{{CharacterRecordEntryCustomization::kName, CustomizationRecord},
             {CharacterRecordEntryAbilities::kName, AbilitiesRecord},
             {CharacterRecordEntryStatistics::kName, StatisticsRecord},
             {CharacterRecordEntryQuests::kName, QuestsRecord},
             {CharacterRecordEntryProgressFlags::kName, ProgressFlagsRecord}}};
}

void CharacterRecord::Load(std::shared_ptr<Lumox::CharacterData> data) {
    if (data->Id < 0) {
        LoadState = LoadStateType::Failed;
        return;
    }
    LoadState = LoadStateType::Loading;
    Id = data->Id;
    PortraitId = data->PortraitId;
    for (const auto& [name, entry] : PlainEntries()) {
        // A missing table, or a value of another type, is read as an empty table.
        const Table* table = data->Properties[name].As<Table>();
        RecordCodec::ReadFromHashtable(entry, table ? *table : Table());
    }
    // Set first, since listeners to the entries may read the gold and the stamina.
    LumoxCharacterData = data;
    EquipmentRecord.Load(data->Equipment.value_or(Table()));
    SpiritsRecord.Load(data->Spirits.value_or(Table()));
    GeneralRecord.Load(data->General.value_or(Table()));

    // Set before the events, so that listeners find the record loaded.
    LoadState = LoadStateType::Loaded;
    LoadEvent();
    EventManager::Raise(CharacterRecordReloadEvent());
}

void CharacterRecord::Dump(Table& properties) {
    for (const auto& [name, entry] : PlainEntries()) {
        // Lets the entry bring its fields up to date before they are read into the table.
        entry.PrepareData();
        properties.Set(name, RecordCodec::GetRecordHashtable(entry));
    }
}

}  // namespace game
