#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <optional>
#include <string>

namespace game {

/// The formula that a data file gives as a text or a plain number; none for anything else.
std::optional<std::string> FormulaTextFrom(const Value& value);

}  // namespace game
