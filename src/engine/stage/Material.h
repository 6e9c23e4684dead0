#pragma once

#include "engine/assets/Asset.h"
#include "engine/stage/Texture.h"

namespace engine {

/// How a surface is drawn.
class Material : public Asset {
    DESCRIBE(Material, Asset)
public:
    std::string shaderName;
    Ref<Texture> mainTexture;
    /// Surfaces with a higher one are drawn later.
    int renderQueue = 3000;
};

}  // namespace engine
