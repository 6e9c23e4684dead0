/*
 * Describes a component that adds no fields or hooks of its own.
 */
#include "engine/ui/events/TakesQuickClicks.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(TakesQuickClicks)

}  // namespace engine
