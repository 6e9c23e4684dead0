/*
 * Draws the quads it is given in a single colour, using one white pixel as the texture that all
 * marks share.
 */
#include "engine/ui/controls/TextMark.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Texture.h"

namespace engine {

DESCRIBE_MEMBERS(TextMark)

namespace {

struct Blank {
    Blank() { texture.SetPixel(0, 0, Colour::white); }
    Texture texture{1, 1};
};
Global<Blank> blank;

}  // namespace

void TextMark::SetCorners(std::vector<Vec3> value) {
    corners = std::move(value);
    MarkAsChanged();
}

Texture* TextMark::GetTexture() const {
    return &blank->texture;
}

void TextMark::OnFill(Geometry& geometry) {
    geometry.vertices = corners;
    // Every corner samples the middle of the pixel. Uvs and colours need one entry for each
    // vertex.
    geometry.uvs.assign(corners.size(), Vec2(0.5f));
    geometry.colours.assign(corners.size(), GetFinalColour());
}

}  // namespace engine
