/*
 * Places sprites of mixed sizes by repacking the whole set, and drops unused ones when space runs
 * out. A failed attempt leaves m_Packed false; adding a sprite then only makes room, and
 * PackSprites must be called to place what is left.
 */
#include "render/atlas/DynamicSpriteManagerPacker.h"

#include "core/runtime/Debug.h"

#include <climits>

namespace game {

void DynamicSpriteManagerPacker::AddDynamicSpriteData(const std::string& spriteName, Texture& textureReference,
                                                      eSpriteResTypes type, bool is_runtime) {
    if (DynamicSpriteData* existing = GetSpriteData(spriteName)) {
        QZ::Debug::LogError("AddDynamicSpriteData: spriteName {0} exists", spriteName);
        return existing->AddReference();
    }
    // The reference outlives the sorting done while packing, because the list holds pointers to
    // the records.
    DynamicSpriteData& sprite = AddRecord();
    sprite.Assign(spriteName, textureReference, type, is_runtime);
    m_Packed = m_SpritePacker.PackSprites(m_DynamicSpriteDatas);
    if (m_Packed) return;
    // The new record cannot be chosen itself: Assign gives it either one user or a cleared
    // RuntimeFlag, so IsFree is false.
    if (DynamicSpriteData* unused = FindFreeSpriteData(sprite.width, sprite.height)) Evict(*unused);
    else EvictUnused();
}

void DynamicSpriteManagerPacker::PackSprites() {
    if (!m_Packed) m_Packed = m_SpritePacker.PackSprites(m_DynamicSpriteDatas);
    if (m_Packed) return;
    EvictUnused();
    m_Packed = m_SpritePacker.PackSprites(m_DynamicSpriteDatas);
    if (!m_Packed) QZ::Debug::LogError("PackSprites: CAN NOT pack all of the sprites in the atlas!");
}

DynamicSpriteData* DynamicSpriteManagerPacker::FindFreeSpriteData(int width, int height) const {
    DynamicSpriteData* nearest = nullptr;
    int leastDistance = INT_MAX;
    for (const auto& sprite : m_DynamicSpriteDatas) {
        const int spareWidth = sprite->width - width;
        const int spareHeight = sprite->height - height;
        if (!sprite->IsFree() || spareWidth < 0 || spareHeight < 0) continue;
        // For a 60 x 60 request, a free 64 x 64 record scores 16 + 16 = 32 and beats a 70 x 60 one
        // at 100.
        const int distance = spareWidth * spareWidth + spareHeight * spareHeight;
        if (distance >= leastDistance) continue;
        leastDistance = distance;
        nearest = sprite.get();
    }
    return nearest;
}

void DynamicSpriteManagerPacker::OnTextureReplaced(DynamicSpriteData&) {
    m_Packed = false;
    PackSprites();
}

void DynamicSpriteManagerPacker::Evict(DynamicSpriteData& sprite) {
    sprite.UnloadTexture();
    std::erase_if(m_DynamicSpriteDatas, [&](const auto& each) { return each.get() == &sprite; });
}

void DynamicSpriteManagerPacker::EvictUnused() {
    while (DynamicSpriteData* unused = GetFreeSpriteData()) Evict(*unused);
}

}  // namespace game
