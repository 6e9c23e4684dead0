#pragma once

#include "render/effects/FXBillboardBase.h"

namespace game {

/// Draws a quad for each live particle of the system beside it, sized, coloured and tiled by the particle's age. All
/// quads are one mesh on the child "Particle".
class FXBillboardParticle : public FXBillboardBase {
    DESCRIBE(FXBillboardParticle, FXBillboardBase)
public:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Ref<Renderer> m_Renderer;
};

}  // namespace game
