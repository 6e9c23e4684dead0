#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

#include <cstdint>
#include <string>

namespace game {

/// The levels at which the equipment functions open. Their keys are "0_Enchant", "1_Refine", "2_Forge", "3_Socket" and
/// "4_Craft".
namespace OpenLevelController {

/// 0, with an error, if the server hasn't told it.
int32_t RoleLevel();
/// 0 for a function without a template.
int32_t GetNeedLevel(const std::string& key);
/// Tells the player the level that is needed when it isn't open.
bool GetStrengthenIsOpen(const std::string& key);
void TipMessage(int32_t level);

}  // namespace OpenLevelController

}  // namespace game
