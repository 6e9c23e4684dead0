#pragma once

#include "render/atlas/DynamicSpritePacker.h"

namespace game {

/// Places sprites of any size by packing all of them anew whenever the set changes.
class DynamicSpriteManagerPacker : public DynamicSpriteManagerBase {
public:
    DynamicSpriteManagerPacker(int width, int height) : m_SpritePacker(width, height, false) {}

    void AddDynamicSpriteData(const std::string& spriteName, Texture& textureReference, eSpriteResTypes type,
                              bool is_runtime = true) override;
    void PackSprites() override;
    /// The unused record that is large enough and nearest in size; null when there is none.
    DynamicSpriteData* FindFreeSpriteData(int width, int height) const;

private:
    void OnTextureReplaced(DynamicSpriteData&) override;
    void Evict(DynamicSpriteData& sprite);
    void EvictUnused();

    DynamicSpritePacker m_SpritePacker;
    bool m_Packed = false;
};

}  // namespace game
