#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

#include <cstdint>
#include <string>

namespace game {

/// The levels that unlock the equipment functions. The functions' keys are "0_Enchant", "1_Refine", "2_Forge",
/// "3_Socket" and "4_Craft". Nothing uses it yet.
namespace OpenLevelController {

/// The player's level. Logs an error and returns 0 if the server hasn't sent it.
int32_t RoleLevel();
/// 0 if the function isn't in the tables.
int32_t GetNeedLevel(const std::string& key);
/// If the function is locked, shows the required level and returns false.
bool GetStrengthenIsOpen(const std::string& key);
void TipMessage(int32_t level);

}  // namespace OpenLevelController

}  // namespace game
