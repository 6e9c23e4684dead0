/*
 * Lists the fields of a light by name.
 */
#include "engine/stage/Light.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Light, kind, colour, intensity, castsShadows, cullingMask)

}  // namespace engine
