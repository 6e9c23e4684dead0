/*
 * Keeps a sprite record's texture, size, name and origin in step as textures are taken, swapped
 * and released. The old texture is released before the new name and origin are stored, since the
 * release depends on the old ones.
 */
#include "render/atlas/DynamicSpriteData.h"

#include "content/bundles/TextureManager.h"

namespace game {

void DynamicSpriteData::SetTextureReference(Texture* value) {
    texture = value;
    width = value ? value->GetWidth() : 0;
    height = value ? value->GetHeight() : 0;
}

void DynamicSpriteData::UnloadTexture() {
    if (!texture) return;
    // The name serves as the key for a bundle texture, so it is cleared last.
    if (SpriteResourceType == eSpriteResTypes::Local_Resource) texture->GiveUp();
    else VQ::TextureManager::ReleaseTexture(name);
    texture = nullptr;
    name.clear();
}

void DynamicSpriteData::ReplaceTexture(Texture& value) {
    // UnloadTexture clears the name. The usage count is left alone, so clients keep their hold on
    // the sprite.
    const std::string spriteName = name;
    if (texture != &value) UnloadTexture();
    name = spriteName;
    SetTextureReference(&value);
    SpriteResourceType = eSpriteResTypes::Asset_Bundle;
}

void DynamicSpriteData::Assign(const std::string& spriteName, Texture& value, eSpriteResTypes type, bool is_runtime) {
    if (texture != &value) UnloadTexture();
    name = spriteName;
    SetTextureReference(&value);
    SpriteResourceType = type;
    RuntimeFlag = is_runtime;
    // A sprite loaded ahead starts with no user, yet its cleared RuntimeFlag keeps IsFree false
    // until its first use.
    UsageReference = is_runtime ? 1 : 0;
}

}  // namespace game
