#pragma once

#include "core/Names.h"
#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Gradient.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Material;
}

namespace game {

/// Pulses the fresnel intensity and the emissive colour of some materials.
class HeroPulse : public Component {
    DESCRIBE(HeroPulse, Component)
public:
    std::vector<Ref<Material>> materials;
    /// How it goes on after its last key is up to its wrap setting.
    Curve fresnelCurve;
    float fresnelLoopTime = 3;
    Gradient emissiveGradient{.colours = {{Colour::black, 0}}};
    float emissiveLoopTime = 3;

    void OnFrame() override;

private:
    float lifetime = 0;
};

}  // namespace game
