/*
 * Lists the fields of a projector by name, its material among them.
 */
#include "engine/stage/Projector.h"

#include "engine/base/Describe.h"
#include "engine/stage/Material.h"

namespace engine {

DESCRIBE_MEMBERS(Projector, material, fieldOfView, isOrthographic, orthographicSize, nearPlane, farPlane, aspect,
                 ignoredLayers)

}  // namespace engine
