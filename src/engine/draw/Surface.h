#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"
#include "engine/stage/looks/Texture.h"

#include <array>

namespace engine {

class Material;

/// How a surface mixes with what lies behind it. Only opaque ones hide what is drawn later.
enum class Blending { Opaque, Alpha, Additive, Hidden };

/// All that the one shader reads: texture × colour × vertex colour × light.
struct Surface {
    /// Tells by the name of the material's shader how it blends and whether it is lit or grey.
    static Surface Of(const Material& material);

    Blending blending = Blending::Alpha;
    bool isLit = false;
    /// The texture loses its hues, and so does all of a lit surface.
    bool isGrey = false;
    Ref<const Texture> texture;
    Colour colour = Colour::white;
    /// Replace the colour of vertices whose u is 1 to 4, as far as they are opaque (see Sculptor.h).
    std::array<Colour, 4> tints{Colour::clear, Colour::clear, Colour::clear, Colour::clear};

    Colour ambient;
    Colour light;
    Vec3 towardsLight = worldUp;
};

}  // namespace engine
