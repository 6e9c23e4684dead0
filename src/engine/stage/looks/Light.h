#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// A directional light shines from one direction everywhere; a point light shines from its place to all sides.
ENUM(LightKind, Directional, Point)

/// Lights the objects of some layers. Only the first directional light of a layer is drawn.
class Light : public Component {
    DESCRIBE(Light, Component)
public:
    LightKind kind = LightKind::Directional;
    Colour colour = Colour::white;
    float intensity = 1;
    bool castsShadows = false;
    uint32_t cullingMask = kAllLayers;

    /// The enabled lights, the oldest first.
    static const std::vector<Light*>& GetAll();

    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace engine
