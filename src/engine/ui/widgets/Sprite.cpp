/*
 * Finds a sprite's picture in its atlas first, then among the named sprites, and draws it through
 * the base class. Data and texture follow the same order, so they belong together. A name without
 * a texture becomes a plain quad in the sprite's colour.
 */
#include "engine/ui/widgets/Sprite.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/NamedSprites.h"

namespace engine {

DESCRIBE_MEMBERS(Sprite, atlas, spriteName)

static const NamedSprite* FindNamed(const Sprite& sprite) {
    return FindNamedSprite(sprite.GetSpriteName(), sprite.GetType() == SpriteType::Sliced);
}

const SpriteData* Sprite::GetSpriteData() const {
    if (const SpriteData* data = FindInAtlas()) return data;
    const NamedSprite* named = FindNamed(*this);
    return named ? &named->data : nullptr;
}

Texture* Sprite::GetTexture() const {
    if (FindInAtlas()) return atlas->texture.Get();
    const NamedSprite* named = FindNamed(*this);
    return named ? named->texture.Get() : nullptr;
}

void Sprite::MakePixelPerfect() {
    if (FindInAtlas()) Super::MakePixelPerfect();
    else Widget::MakePixelPerfect();
}

void Sprite::OnFill(Geometry& geometry) {
    if (spriteName.empty()) return;
    if (GetTexture()) return Super::OnFill(geometry);
    // The sides are left, bottom, right and top, while the quad wants a width and height.
    const Vec4 sides = GetDrawingDimensions();
    geometry.AddQuad({sides.x, sides.y, sides.z - sides.x, sides.w - sides.y}, {}, GetFinalColour());
}

}  // namespace engine
