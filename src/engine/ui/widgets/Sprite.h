#pragma once

#include "engine/ui/widgets/BasicSprite.h"

namespace engine {

/// Shows a picture of an atlas by its name. An empty name draws nothing; a picture that the atlas lacks is looked
/// for among the named sprites.
class Sprite : public BasicSprite {
    DESCRIBE(Sprite, BasicSprite)
public:
    Atlas* GetAtlas() const { return atlas.Get(); }
    void SetAtlas(Atlas* value) { Change(atlas, value); }
    const std::string& GetSpriteName() const { return spriteName; }
    void SetSpriteName(std::string value) { Change(spriteName, std::move(value)); }

    const SpriteData* GetSpriteData() const override;
    float GetPixelSize() const override { return atlas ? atlas->pixelSize : 1; }
    Texture* GetTexture() const override;
    /// A picture from outside of the atlas has no size of its own, and keeps the one that its layout gave it.
    void MakePixelPerfect() override;

protected:
    void OnFill(Geometry& geometry) override;

private:
    const SpriteData* FindInAtlas() const { return atlas ? atlas->Find(spriteName) : nullptr; }

    Ref<Atlas> atlas;
    std::string spriteName;
};

}  // namespace engine
