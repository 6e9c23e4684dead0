/*
 * Describes the click handlers; the header holds the behaviour.
 */
#include "characters/props/MeshClick.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(MeshClick, delegate)

}  // namespace game
