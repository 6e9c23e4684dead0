#pragma once

#include "engine/ui/BasicSprite.h"

namespace engine {

/// Shows a picture of an atlas by its name. An empty name draws nothing; a picture that isn't there leaves a place
/// without a texture.
class Sprite : public BasicSprite {
    DESCRIBE(Sprite, BasicSprite)
public:
    Atlas* GetAtlas() const { return atlas.Get(); }
    void SetAtlas(Atlas* value) { Change(atlas, value); }
    const std::string& GetSpriteName() const { return spriteName; }
    void SetSpriteName(std::string value) { Change(spriteName, std::move(value)); }

    const SpriteData* GetSpriteData() const override { return atlas ? atlas->Find(spriteName) : nullptr; }
    float GetPixelSize() const override { return atlas ? atlas->pixelSize : 1; }
    Texture* GetTexture() const override { return GetSpriteData() ? atlas->texture.Get() : nullptr; }

protected:
    void OnFill(Geometry& geometry) override;

private:
    Ref<Atlas> atlas;
    std::string spriteName;
};

}  // namespace engine
