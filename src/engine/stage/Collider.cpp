/*
 * Lists the fields of the colliders by name.
 */
#include "engine/stage/Collider.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Collider, isTrigger)
DESCRIBE_MEMBERS(BoxCollider, centre, size)

}  // namespace engine
