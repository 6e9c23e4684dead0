#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>

namespace game {

/// Typed reads of the player's data. Numbers, booleans and their texts are converted into each other, since the server
/// isn't consistent about them. Fractions are rounded to even: 2.5 gives 2. If the value can't be converted, returns
/// false and sets the result to 0 or empty.
bool ReadValue(const Value& value, bool& result);
bool ReadValue(const Value& value, int32_t& result);
bool ReadValue(const Value& value, int64_t& result);
bool ReadValue(const Value& value, float& result);
bool ReadValue(const Value& value, double& result);
bool ReadValue(const Value& value, std::string& result);
bool ReadValue(const Value& value, List& result);
bool ReadValue(const Value& value, Table& result);
bool ReadValue(const Value& value, Value& result);

}  // namespace game
