#pragma once

#include "dungeon/records/ICharacterRecordEntry.h"

#include <cstdint>

namespace game {

class CharacterRecord;

/// A part of the record that the server controls. Changes are sent by separate requests.
class SecureCharacterRecordEntry : public ICharacterRecordEntry {
public:
    explicit SecureCharacterRecordEntry(CharacterRecord& record) : _characterRecord(record) {}

    /// An id for a new item or spirit. It is never 0.
    static int32_t GetNextUID();

    /// Takes the server's table.
    virtual void Load(const Table& table);
    /// Sends the entry if it has changed since it was last loaded.
    virtual void Update() {}
    bool HasRecordChanged(const Table& table) const;

protected:
    CharacterRecord& _characterRecord;

private:
    int32_t _lastRecordHash = 0;
};

}  // namespace game
