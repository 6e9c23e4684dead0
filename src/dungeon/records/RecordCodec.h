#pragma once

#include "dungeon/records/ICharacterRecordEntry.h"

#include <cstdint>
#include <map>

/// Turns the entries of a character's record into tables and back.
namespace game::RecordCodec {

Table GetRecordHashtable(ICharacterRecordEntry& entry);
/// Scalar fields that the table lacks keep their values.
void ReadFromHashtable(ICharacterRecordEntry& entry, const Table& table);

/// The hash of the table's JSON text, regardless of the order of the keys.
int32_t Hash(const Table& table);

/// Skips keys that are no integers.
std::map<int32_t, int32_t> ReadIntMap(const Table& table);

}  // namespace game::RecordCodec
