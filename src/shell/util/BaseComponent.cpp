/*
 * Defines the member description of BaseComponent through the engine's macro.
 */
#include "shell/util/BaseComponent.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(BaseComponent)

}  // namespace game
