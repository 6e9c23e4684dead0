#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Material.h"

namespace game {

/// A picture drawn into another one through a pass of a material's shader.
struct ImagePass {
    const Texture& source;
    RenderTexture& destination;
    const Material& material;
    int pass = 0;

    /// The engine has none of these shaders, so the picture arrives unchanged.
    void Run() const;

    /// Called for every pass, when its material has the values for it.
    static Delegate<void(const ImagePass&)>& Listeners();
};

/// A new material with a shader of this name.
Material& MakeMaterial(std::string shaderName);

}  // namespace game
