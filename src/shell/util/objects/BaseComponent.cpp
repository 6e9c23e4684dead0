/*
 * Supplies the description of BaseComponent, which names no members of its own.
 */
#include "shell/util/objects/BaseComponent.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(BaseComponent)

}  // namespace game
