/*
 * Describes the controller to the engine with an empty member list.
 */
#include "combat/hud/CombatReadyController.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CombatReadyController)

}  // namespace game
