#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class RenderTexture;
}

namespace game {

/// Gives the projector beside it a live image of the shadow casters, from a camera of its own.
class ShadowProjector : public Component {
    DESCRIBE(ShadowProjector, Component)
public:
    std::string shadowReplaceShader;
    /// How often the screen's size is halved for the texture.
    int downSample = 1;
    /// The layers of the casters, which receive no shadow themselves.
    uint32_t layerMask = 0;

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Ref<RenderTexture> _shadowTex;
};

}  // namespace game
