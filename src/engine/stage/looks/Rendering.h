#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/stage/looks/ShaderValues.h"

#include <vector>

namespace engine {

/// What lightmaps store: the colour of the light, or also its direction.
ENUM(LightmapsMode, NonDirectional, Directional)

/// The light that was worked out for the still parts of a scene.
struct Lightmap {
    Ref<Texture> colour;
    Ref<Texture> direction;
};

/// Render settings of the whole scene. Only ambientLight and showsBacks change the picture; the rest is there to be
/// read back.
struct Rendering {
    /// Global values, which all shaders read in addition to those of their material.
    ShaderValues shaderValues;

    Colour ambientLight = Colour::grey;
    std::vector<Lightmap> lightmaps;
    LightmapsMode lightmapsMode = LightmapsMode::NonDirectional;

    /// The largest level of detail that shaders may have.
    int shaderDetail = 1000;
    int bonesPerVertex = 4;
    /// Keeps textures sharp that are seen from the side: 0 for none, 1 for those that ask for it, 2 for all.
    int anisotropicFiltering = 1;
    /// How many lights are worked out for each pixel.
    int pixelLights = 4;
    /// Shows the back of surfaces instead of their front, as for a mirror.
    bool showsBacks = false;
};

Rendering& GetRendering();

}  // namespace engine
