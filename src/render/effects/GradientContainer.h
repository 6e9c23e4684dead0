#pragma once

#include "core/Names.h"
#include "engine/base/maths/Gradient.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Keeps gradients that the authors of effects reuse.
class GradientContainer : public Component {
    DESCRIBE(GradientContainer, Component)
public:
    Gradient ColorGradient;
    Gradient LifeGradient;
    Gradient DynamicLightGradient;
    std::vector<Gradient> EnvMultiplyGradientList;
    std::vector<Gradient> EnvAddGradientList;
};

}  // namespace game
