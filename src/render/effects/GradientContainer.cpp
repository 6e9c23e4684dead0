/*
 * Describes the component's gradient fields; it has no behaviour of its own.
 */
#include "render/effects/GradientContainer.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(GradientContainer, ColorGradient, LifeGradient, DynamicLightGradient, EnvMultiplyGradientList,
                 EnvAddGradientList)

}  // namespace game
