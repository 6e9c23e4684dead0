#pragma once

#include "engine/frame/Task.h"

#include <string_view>

namespace game {

/// True if the name has at least one character, and only Chinese ideographs, Latin letters and digits.
bool IsNormalName(std::string_view name);

}  // namespace game
