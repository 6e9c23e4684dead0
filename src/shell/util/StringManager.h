#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace game::StringManager {

/// Fills in what a skill does at a level: "<21001,2>" stands for the second number of the impact 21001, "<21001,2,%>"
/// for the same as a percentage. What stands for no number stays as it is.
std::string ChangeDescription(std::string_view description, int32_t skillLevel);

}  // namespace game::StringManager
