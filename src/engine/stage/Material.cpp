/*
 * Lists the fields of a material by name.
 */
#include "engine/stage/Material.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Material, shaderName, mainTexture, renderQueue)

}  // namespace engine
