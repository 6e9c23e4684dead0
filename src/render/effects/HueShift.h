#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Material;
}

namespace game {

/// Whose material is shifted.
ENUM(HueShiftType, ParticleSystem = 0, TrailRenderer = 1, Renderer = 2, CustomMaterial = 3)

/// Turns a material's "_HueShift", "_Sat" and "_Value" into the colour matrix that its shader multiplies by.
class HueShift : public Component {
    DESCRIBE(HueShift, Component)
public:
    Ref<Material> _Material;
    HueShiftType _Type = HueShiftType::CustomMaterial;

    void SetMaterial(Material* material);
    /// Writes into the shared material, so all that is drawn with it is shifted.
    void DoHueShift();

    void OnCreated() override;

private:
    Material* FindMaterial() const;
};

}  // namespace game
