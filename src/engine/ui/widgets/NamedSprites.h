#pragma once

#include "engine/ui/widgets/Atlas.h"

#include <string>

namespace engine {

/// A picture that no atlas has, with a texture of its own.
struct NamedSprite {
    Ref<Texture> texture;
    SpriteData data;
};

/// The art at "Sprites/NAME", else a stand-in as the kit's sprite rules describe it (assets/UI/Sprites.kit). A surface
/// gets stretched, so it is never a symbol. Null for an empty name, and without a kit.
const NamedSprite* FindNamedSprite(const std::string& name, bool isSurface = false);

/// The texture of that picture, or null.
Texture* FindSpriteTexture(const std::string& name);

}  // namespace engine
