#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>

namespace game {

/// Typed reads of the player's data. Numbers, booleans and their texts turn into each other, since the server sends
/// some fields one way and some the other. Fractions round to even: 2.5 gives 2. What doesn't fit gives false, and 0 or
/// nothing as the result.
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
