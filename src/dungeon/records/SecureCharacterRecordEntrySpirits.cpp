/*
 * Keeps a character's spirits and the sets that arrange them. The sets refer to the same objects
 * as the list of spirits but are saved as lists of unique ids, so loading must restore the spirits
 * first, then size the sets, and then resolve the ids. Update sends the table only if its hash
 * differs from that of the last Load, and ForceUpdate sends it regardless.
 */
#include "dungeon/records/SecureCharacterRecordEntrySpirits.h"

#include "characters/data/GlobalBalanceData.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "dungeon/items/SpiritSet.h"
#include "dungeon/levels/Leaderboards.h"
#include "dungeon/records/CharacterRecord.h"
#include "dungeon/records/RecordCodec.h"
#include "dungeon/services/SpiritsAPI.h"
#include "engine/base/Global.h"

namespace game {

using namespace QZ;
using Lumox::SpiritsAPI;

SecureCharacterRecordEntrySpirits::SecureCharacterRecordEntrySpirits(CharacterRecord& record)
    : SecureCharacterRecordEntry(record) {}
// Needs the complete SpiritsAPI type for the unique_ptr, which the header only declares.
SecureCharacterRecordEntrySpirits::~SecureCharacterRecordEntrySpirits() = default;

/// Created on demand, since records of previews and tests exist without a server.
SpiritsAPI& SecureCharacterRecordEntrySpirits::Api() {
    if (!_api) _api = std::make_unique<SpiritsAPI>();
    return *_api;
}

int32_t& SecureCharacterRecordEntrySpirits::NumSpiritSlots() {
    struct Count {
        int32_t value = 5;
    };
    // Returned by reference, so that callers and the loading code write to the one shared value.
    // It starts at 5.
    static Global<Count> slots(Lifetime::Account);
    return slots->value;
}

SpiritSet SecureCharacterRecordEntrySpirits::GetSpiritSet(int index) const {
    if (index < 0 || index >= static_cast<int>(spiritSets.size())) return SpiritSet(NumSpiritSlots());
    return spiritSets[index];
}

// An index outside the sets is ignored; the list never grows here.
void SecureCharacterRecordEntrySpirits::UpdateSpiritSet(int index, const SpiritSet& set) {
    if (index >= 0 && index < static_cast<int>(spiritSets.size())) spiritSets[index] = set;
}

// Null if no spirit has the id. On loading, this leaves a set's slot empty when its spirit is no
// longer owned.
std::shared_ptr<SpiritInstance> SecureCharacterRecordEntrySpirits::GetSpiritByUID(int32_t uid) const {
    const auto found = std::ranges::find(spirits, uid, &SpiritInstance::UID);
    return found == spirits.end() ? nullptr : *found;
}

bool SecureCharacterRecordEntrySpirits::IsSlotUnlocked(int slotIndex) const {
    const std::vector<int>& levels = GlobalBalanceData::Instance().spiritSlotLevelUnlocks;
    // Slots beyond the list of levels stay locked. With levels 1, 5 and 10, a character at level 5
    // has slots 0 and 1, but not slot 2.
    if (slotIndex < 0 || slotIndex >= static_cast<int>(levels.size())) return false;
    return _characterRecord.GetLevel() >= levels[slotIndex];
}

void SecureCharacterRecordEntrySpirits::Update() {
    const Table table = RecordCodec::GetRecordHashtable(*this);
    if (HasRecordChanged(table)) Api().Update(_characterRecord.Id, table, {}, false);
}

void SecureCharacterRecordEntrySpirits::ForceUpdate() {
    Api().Update(_characterRecord.Id, RecordCodec::GetRecordHashtable(*this), {}, true);
}

void SecureCharacterRecordEntrySpirits::Load(const Table& table) {
    SecureCharacterRecordEntry::Load(table);
    Leaderboards::ReportSpiritScore();
    Leaderboards::ReportOffenseAndDefenseScores();
}

std::vector<ScalarField> SecureCharacterRecordEntrySpirits::ScalarFields() {
    // This address is that of the shared count, so reading a table into it changes the count for
    // the other records too.
    return {{"NumSpiritSlots", &NumSpiritSlots()},
            {"NumSpiritSets", &NumSpiritSets},
            {"currentSpiritSet", &currentSpiritSet},
            {"maxSpirits", &maxSpirits}};
}

void SecureCharacterRecordEntrySpirits::MakeEmptySets() {
    // The counts may have come from a table, so they are limited before they size anything: 40
    // sets become 32, and a negative count becomes 0.
    NumSpiritSlots() = std::clamp(NumSpiritSlots(), 0, kMaxSpiritSlots);
    NumSpiritSets = std::clamp(NumSpiritSets, 0, kMaxSpiritSets);
    // With no sets at all, the index is still 0, and GetSpiritSet then returns an empty set.
    if (currentSpiritSet < 0 || currentSpiritSet >= NumSpiritSets) currentSpiritSet = 0;
    // Replaces the existing sets, so that none keeps a spirit from before the load.
    spiritSets.assign(NumSpiritSets, SpiritSet(NumSpiritSlots()));
}

void SecureCharacterRecordEntrySpirits::SaveUniqueData(Table& table) {
    List savedSpirits;
    for (const auto& spirit : spirits) savedSpirits.Add(spirit->ToHashtable());
    table.Set("spirits", savedSpirits);

    List savedSets;
    for (const SpiritSet& set : spiritSets) {
        List ids;
        // Empty slots are written as 0 to keep the positions of the others, as in 12, 0, 7.
        for (const auto& spirit : set) ids.Add(spirit ? spirit->UID() : 0);
        savedSets.Add(ids);
    }
    table.Set("sets", savedSets);
    table.Set("spiritsSeen", JSON::ToTree(spiritIdsSeen));
}

void SecureCharacterRecordEntrySpirits::LoadUniqueData(const Table& table) {
    spirits.clear();
    for (const Value& saved : Dot::Array("spirits", table)) {
        // Entries that aren't tables or give no spirit are left out, so the list never holds null.
        auto spirit = saved.As<Table>() ? SpiritInstance::FromHashtable(saved) : nullptr;
        if (spirit) spirits.push_back(std::move(spirit));
    }

    MakeEmptySets();
    const List savedSets = Dot::Array("sets", table);
    // The saved list and the number of sets can differ. Extra saved sets are dropped, and sets
    // without saved data stay empty.
    for (size_t i = 0; i < std::min(savedSets.Size(), spiritSets.size()); ++i) {
        int32_t slot = 0;
        // SetSpirit ignores entries after the last slot.
        for (const Value& id : Dot::Array("", savedSets[i]))
            spiritSets[i].SetSpirit(slot++, GetSpiritByUID(Dot::Integer("", id, 0)));
    }

    spiritIdsSeen.clear();
    for (const Value& id : Dot::Array("spiritsSeen", table)) spiritIdsSeen.push_back(Dot::Integer("", id, 0));
    // Raised last, so that listeners find the spirits, sets and seen ids complete.
    LoadEvent();
}

}  // namespace game
