/*
 * Lists the field of a trail by name.
 */
#include "engine/stage/Trail.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Trail, lifetime)

}  // namespace engine
