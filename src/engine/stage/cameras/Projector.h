#pragma once

#include "engine/scene/SceneObject.h"

#include <cstdint>

namespace engine {

class Material;

/// Throws a material onto the ground before it, as for a ring or a shadow.
class Projector : public Component {
    DESCRIBE(Projector, Component)
public:
    Ref<Material> material;
    /// As those of a Camera.
    float fieldOfView = 45;
    bool isOrthographic = false;
    float orthographicSize = 5;
    float nearPlane = 0.1f;
    float farPlane = 100;
    float aspect = 1;
    /// One bit for each layer that stays free of it.
    uint32_t ignoredLayers = 0;

    /// The enabled projectors, the oldest first.
    static const std::vector<Projector*>& GetAll();

    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace engine
