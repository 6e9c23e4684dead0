#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"

#include <optional>
#include <string>

namespace engine {

class Texture;

/// Surfaces, which can be sliced to any size: a flat panel, a raised button, a hollow frame. Symbols: a glyph on a
/// rounded square, on a disc, or alone.
ENUM(StandInShape, Panel, Button, Frame, Tile, Disc, Glyph)

/// Describes the picture that replaces missing art.
struct StandInLook {
    StandInShape shape = StandInShape::Tile;
    Colour colour = Colour::white;
    /// The outline of a panel, or of a frame that tints what it surrounds with its own colour.
    std::optional<Colour> edge;
    /// The radius of a surface's corners.
    int radius = 0;
    /// A name in the icon font; empty for none.
    std::string glyph;

    bool IsSurface() const { return shape < StandInShape::Tile; }
    /// How much of each side keeps its size when the picture is sliced.
    int GetBorder() const { return IsSurface() ? radius + 2 : 0; }
};

/// A new texture asset. A glyph that the font lacks is logged and left out.
Texture& DrawStandIn(const std::string& name, const StandInLook& look);

}  // namespace engine
