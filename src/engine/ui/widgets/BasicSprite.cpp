/*
 * Turns a picture of an atlas into the quads of its widget. OnFill gets the place from
 * GetDrawingDimensions, which takes off the padding, and the texture coordinates from the sprite.
 * It turns both coordinates and borders round for a flip and then hands them to the helper for the
 * type. Simple and filled pictures go through Stretcher, while sliced and tiled ones add whole
 * quads.
 */
#include "engine/ui/widgets/BasicSprite.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"

#include <algorithm>
#include <utility>

namespace engine {

DESCRIBE_MEMBERS(BasicSprite, type, flip, fillDirection, fillAmount, fillInverted)

namespace {

/// Draws parts of a picture where they lie in the whole, both given from 0 to 1.
struct Stretcher {
    Geometry& geometry;
    Vec4 sides;
    Rect uv;
    Colour colour;

    // The same part picks the position and the texture coordinate, so a picture that is partly
    // shown is cut off and not squeezed.
    void AddCorner(const Vec2& part) {
        // The sides are left, bottom, right and top, so the first two make the low corner and the
        // last two the high one.
        geometry.vertices.emplace_back(glm::mix(Vec2(sides), Vec2(sides.z, sides.w), part), 0);
        geometry.uvs.push_back(glm::mix(uv.Min(), uv.Max(), part));
        geometry.colours.push_back(colour);
    }
    void AddPart(const Vec2& low, const Vec2& high) {
        AddCorner(low);
        AddCorner({low.x, high.y});
        AddCorner(high);
        AddCorner({high.x, low.y});
    }
};

/// The point of the unit square's edge in the direction of a part of the full turn, clockwise from the top.
Vec2 EdgePoint(float turn) {
    const float angle = turn * 2 * float(M_PI);
    const Vec2 direction(std::sin(angle), std::cos(angle));
    // Dividing by the longer component pushes the point out to the edge: an eighth of a turn gives
    // (1, 1). The divisor can't be 0, as sine and cosine are never 0 together.
    return Vec2(0.5f) + direction * 0.5f / std::max(std::abs(direction.x), std::abs(direction.y));
}

/// A fan around the middle, two triangles a quad.
void FillRound(Stretcher& stretcher, float amount, bool inverted) {
    // The fan must stop at each corner it passes, or a triangle would cut that corner off. An
    // amount of 0.5 gives the turns 0, 0.125, 0.375 and 0.5.
    std::vector<float> turns{0};
    for (float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
        if (corner < amount) turns.push_back(corner);
    }
    turns.push_back(amount);
    // A quad takes three turns and shares its last one with the next quad, so their number must be
    // odd. For 0.5 the end is repeated, which makes five turns, two quads and one triangle without
    // area.
    if (turns.size() % 2 == 0) turns.push_back(amount);
    for (size_t i = 0; i + 2 < turns.size(); i += 2) {
        stretcher.AddCorner(Vec2(0.5f));
        for (size_t corner = i; corner < i + 3; ++corner) {
            const Vec2 point = EdgePoint(turns[corner]);
            // Mirroring only x keeps the start at the top and lets the fan run anticlockwise.
            stretcher.AddCorner({inverted ? 1 - point.x : point.x, point.y});
        }
    }
}

void Fill(Stretcher& stretcher, FillDirection direction, float amount, bool inverted) {
    if (amount <= 0) return;
    if (direction == FillDirection::Radial360) return FillRound(stretcher, amount, inverted);
    Vec2 low(0), high(1);
    auto axis = direction == FillDirection::Horizontal ? &Vec2::x : &Vec2::y;
    // An amount of 0.25 leaves the part from 0.75 to 1, which grows from the right or from the
    // top.
    if (inverted) low.*axis = 1 - amount;
    else high.*axis = amount;
    stretcher.AddPart(low, high);
}

/// Nine parts, of which the corners keep their size.
void Slice(Geometry& geometry, const Vec4& sides, const Vec4& border, const Rect& uv, const Vec4& uvBorder,
           const Colour& colour) {
    // Four lines each way bound three strips. The outer strips are as wide as the borders, and the
    // middle one takes what is left.
    const float xs[] = {sides.x, sides.x + border.x, sides.z - border.z, sides.z};
    const float ys[] = {sides.y, sides.y + border.y, sides.w - border.w, sides.w};
    const float us[] = {uv.x, uv.x + uvBorder.x, uv.x + uv.width - uvBorder.z, uv.x + uv.width};
    const float vs[] = {uv.y, uv.y + uvBorder.y, uv.y + uv.height - uvBorder.w, uv.y + uv.height};
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            // Nine quads are added even if a border is 0 and its quads have no area.
            geometry.AddQuad({xs[x], ys[y], xs[x + 1] - xs[x], ys[y + 1] - ys[y]},
                             {us[x], vs[y], us[x + 1] - us[x], vs[y + 1] - vs[y]}, colour);
        }
    }
}

/// Repeats the picture from the bottom left corner on; the last ones are cut off.
void Tile(Geometry& geometry, const Vec4& sides, const Vec2& size, const Rect& uv, const Colour& colour) {
    // Smaller pictures would make too many quads to be of any use.
    if (size.x < 1 || size.y < 1) return;
    for (float y = sides.y; y < sides.w; y += size.y) {
        for (float x = sides.x; x < sides.z; x += size.x) {
            // In a width of 25, pictures 10 wide start at 0, 10 and 20. The last has room for
            // half, so both its quad and its texture coordinates are halved.
            const Vec2 part = glm::min((Vec2(sides.z, sides.w) - Vec2(x, y)) / size, Vec2(1));
            geometry.AddQuad({x, y, size.x * part.x, size.y * part.y},
                             {uv.x, uv.y, uv.width * part.x, uv.height * part.y}, colour);
        }
    }
}

}  // namespace

int BasicSprite::GetMinWidth() const {
    const SpriteData* sprite = type == SpriteType::Sliced ? GetSpriteData() : nullptr;
    if (!sprite) return Super::GetMinWidth();
    // The border grows with the pixel size but the padding doesn't, just as GetDrawnPadding leaves
    // it unscaled for sliced pictures.
    return RaiseToEven(int(RoundToEven(float(sprite->border.Width()) * GetPixelSize())) + sprite->padding.Width());
}

int BasicSprite::GetMinHeight() const {
    const SpriteData* sprite = type == SpriteType::Sliced ? GetSpriteData() : nullptr;
    if (!sprite) return Super::GetMinHeight();
    return RaiseToEven(int(RoundToEven(float(sprite->border.Height()) * GetPixelSize())) + sprite->padding.Height());
}

Vec4 BasicSprite::GetDrawnPadding(const SpriteData& sprite) const {
    Vec4 padding(sprite.padding.left, sprite.padding.bottom, sprite.padding.right, sprite.padding.top);
    // The sizes are checked because they are divisors below.
    if (type != SpriteType::Sliced && sprite.PaddedWidth() > 0 && sprite.PaddedHeight() > 0) {
        // A widget of the picture's own size is one pixel larger when that is odd.
        padding.z += float(sprite.PaddedWidth() % 2);
        padding.w += float(sprite.PaddedHeight() % 2);
        const Vec2 scale = GetSize() / Vec2(sprite.PaddedWidth(), sprite.PaddedHeight());
        padding *= Vec4(scale, scale);
    }
    // A flipped picture shows its right edge on the left, so its clear edges change places too.
    if (flip == Flip::Horizontally || flip == Flip::Both) std::swap(padding.x, padding.z);
    if (flip == Flip::Vertically || flip == Flip::Both) std::swap(padding.y, padding.w);
    return padding;
}

Vec4 BasicSprite::GetDrawingDimensions() const {
    const Corners corners = GetLocalCorners();
    Vec2 low = corners[0], high = corners[2], border(0);
    if (const SpriteData* sprite = GetSpriteData()) {
        // Tiles start right at the widget's corner, without padding.
        if (type != SpriteType::Tiled) {
            const Vec4 padding = GetDrawnPadding(*sprite);
            low += Vec2(padding);
            high -= Vec2(padding.z, padding.w);
        }
        border = Vec2(sprite->border.Width(), sprite->border.Height()) * GetPixelSize();
    }
    // However small the region is, there is room for the borders.
    const Vec4& region = GetDrawRegion();
    // With a width of 100 and borders of 20 together, a region from 0.25 to 0.5 gives 20 to 60: a
    // quarter of the 80 between the borders, plus the 20. An empty region still leaves the 20.
    return {glm::mix(low, high - border, Vec2(region)), glm::mix(low + border, high, Vec2(region.z, region.w))};
}

void BasicSprite::MakePixelPerfect() {
    Super::MakePixelPerfect();
    const SpriteData* sprite = GetSpriteData();
    if (!sprite || !GetTexture() || type == SpriteType::Tiled) return;
    // With borders, any size suits the picture, so the widget keeps the one it has. A sliced
    // picture without borders goes on like a simple one.
    if (type == SpriteType::Sliced && sprite->border != Edges()) return;
    SetSize(RaiseToEven(int(RoundToEven(GetPixelSize() * float(sprite->PaddedWidth())))),
            RaiseToEven(int(RoundToEven(GetPixelSize() * float(sprite->PaddedHeight())))));
}

bool BasicSprite::IsGrey() const {
    return IsGreyLook(GetColour());
}

void BasicSprite::OnFill(Geometry& geometry) {
    const Texture* texture = GetTexture();
    const SpriteData* sprite = GetSpriteData();
    if (!texture || !sprite) return;

    // The list may already hold vertices. Listeners of onPostFill learn from this where those of
    // the picture begin.
    const int start = geometry.Size();
    const Vec4 sides = GetDrawingDimensions();
    const Colour colour = GetFinalColour();
    Rect uv = sprite->GetUV(*texture);
    Vec4 border(sprite->border.left, sprite->border.bottom, sprite->border.right, sprite->border.top);
    // This must come before the border is scaled: it is a share of the texture, in which the pixel
    // size plays no part.
    Vec4 uvBorder = border / Vec4(texture->GetWidth(), texture->GetHeight(), texture->GetWidth(), texture->GetHeight());
    border *= GetPixelSize();
    if (flip == Flip::Horizontally || flip == Flip::Both) {
        // The picture is read backwards: x 0.2 and width 0.4 become 0.6 and -0.4. The borders in
        // the texture change sign as well, so that Slice still steps inwards from either end.
        uv = {uv.x + uv.width, uv.y, -uv.width, uv.height};
        std::swap(border.x, border.z);
        uvBorder = {-uvBorder.z, uvBorder.y, -uvBorder.x, uvBorder.w};
    }
    if (flip == Flip::Vertically || flip == Flip::Both) {
        uv = {uv.x, uv.y + uv.height, uv.width, -uv.height};
        std::swap(border.y, border.w);
        uvBorder = {uvBorder.x, -uvBorder.w, uvBorder.z, -uvBorder.y};
    }

    Stretcher stretcher{geometry, sides, uv, colour};
    switch (type) {
        case SpriteType::Simple: stretcher.AddPart(Vec2(0), Vec2(1)); break;
        case SpriteType::Sliced: Slice(geometry, sides, border, uv, uvBorder, colour); break;
        case SpriteType::Tiled:
            Tile(geometry, sides, Vec2(sprite->width, sprite->height) * GetPixelSize(), uv, colour);
            break;
        case SpriteType::Filled: Fill(stretcher, fillDirection, fillAmount, fillInverted); break;
    }
    onPostFill(*this, start, geometry);
}

}  // namespace engine
