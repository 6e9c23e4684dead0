/*
 * Describes Label, which has no members of its own to list.
 */
#include "engine/ui/widgets/Label.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Label)

}  // namespace engine
