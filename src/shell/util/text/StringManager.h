#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace game::StringManager {

/// Fills in a skill's numbers at a level: "<21001,2>" is replaced by the second number of the impact 21001,
/// "<21001,2,%>" by the same as a percentage. Unknown placeholders stay as they are.
std::string ChangeDescription(std::string_view description, int32_t skillLevel);

}  // namespace game::StringManager
