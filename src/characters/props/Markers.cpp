/*
 * Describes two components that work purely by being present.
 */
#include "characters/props/Markers.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(SequencerCommand)
DESCRIBE_MEMBERS(SplitMeshHelper)

}  // namespace game
