/*
 * Lists by name the members that describe a dye.
 */
#include "dungeon/items/DyeModel.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(DyeModel, dyeName, type, displayColor, gradientMapRef)

}  // namespace game
