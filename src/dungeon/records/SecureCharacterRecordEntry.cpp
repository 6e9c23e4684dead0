#include "dungeon/records/SecureCharacterRecordEntry.h"

#include "dungeon/records/RecordCodec.h"
#include "engine/base/maths/Random.h"

namespace game {

int32_t SecureCharacterRecordEntry::GetNextUID() {
    int32_t id = 0;
    // Saved slots use both for "none".
    while (id == 0 || id == -1) id = static_cast<int32_t>(GetRandom()());
    return id;
}

void SecureCharacterRecordEntry::Load(const Table& table) {
    RecordCodec::ReadFromHashtable(*this, table);
    // The hash of the entry's own table, since the server's may represent the same content differently.
    _lastRecordHash = RecordCodec::Hash(RecordCodec::GetRecordHashtable(*this));
}

bool SecureCharacterRecordEntry::HasRecordChanged(const Table& table) const {
    return RecordCodec::Hash(table) != _lastRecordHash;
}

}  // namespace game
