/*
 * Keeps the sprite records of an atlas by name, counts their users, and places sprites either in a
 * fixed grid or in squares from an allocator. A client first tries TryAddSpriteReference and adds
 * a sprite only if that finds no record. Records without users remain as a cache and are handed
 * out again through GetFreeSpriteData. When a record gets another texture, the OnTextureReplaced
 * hook lets the derived class place it afresh.
 */
#include "render/atlas/DynamicSpriteManagerBase.h"

#include "core/runtime/Debug.h"

namespace game {

bool DynamicSpriteManagerBase::SynchronizeTexture(Texture& texture) {
    DynamicSpriteData* sprite = GetSpriteData(texture.GetName());
    if (sprite) ReplaceTexture(*sprite, texture);
    return sprite != nullptr;
}

void DynamicSpriteManagerBase::ReplaceTexture(DynamicSpriteData& sprite, Texture& texture) {
    // Stops here for the same texture, which would otherwise be placed again for nothing.
    if (sprite.GetTextureReference() == &texture) return;
    sprite.ReplaceTexture(texture);
    OnTextureReplaced(sprite);
}

DynamicSpriteData* DynamicSpriteManagerBase::GetSpriteData(std::string_view spriteName) const {
    // Empty cells have no name either.
    if (spriteName.empty()) return nullptr;
    for (const auto& sprite : m_DynamicSpriteDatas) {
        if (sprite->name == spriteName) return sprite.get();
    }
    return nullptr;
}

DynamicSpriteData* DynamicSpriteManagerBase::GetFreeSpriteData() const {
    for (const auto& sprite : m_DynamicSpriteDatas) {
        if (sprite->IsFree()) return sprite.get();
    }
    return nullptr;
}

DynamicSpriteData* DynamicSpriteManagerBase::TryAddSpriteReference(std::string_view spriteName) {
    DynamicSpriteData* sprite = GetSpriteData(spriteName);
    if (!sprite) return nullptr;
    sprite->AddReference();
    // From its first use on, a sprite loaded ahead is treated like the others: once its count is
    // back at 0 it may be reused.
    sprite->RuntimeFlag = true;
    return sprite;
}

void DynamicSpriteManagerBase::RemoveSpriteReference(std::string_view spriteName) {
    DynamicSpriteData* sprite = GetSpriteData(spriteName);
    if (!sprite) return;
    sprite->RemoveReference();
    sprite->RuntimeFlag = true;
}

DynamicSpriteManagerFixedSize::DynamicSpriteManagerFixedSize(int width, int height, int cellWidth, int cellHeight) {
    // A cell size of 0 would keep the loops below from ever advancing.
    if (cellWidth < 1 || cellHeight < 1) return;
    for (int y = 0; y + cellHeight <= height; y += cellHeight) {
        for (int x = 0; x + cellWidth <= width; x += cellWidth) {
            DynamicSpriteData& cell = AddRecord();
            cell.x = x;
            cell.y = y;
            cell.width = cellWidth;
            cell.height = cellHeight;
            cell.isPlaced = true;
        }
    }
}

void DynamicSpriteManagerFixedSize::AddDynamicSpriteData(const std::string& spriteName, Texture& textureReference,
                                                         eSpriteResTypes type, bool is_runtime) {
    if (DynamicSpriteData* cell = GetFreeSpriteData())
        return cell->Assign(spriteName, textureReference, type, is_runtime);
    QZ::Debug::LogError("Try to load two many fixed-size textures in dynamic atlas");
    // The texture was handed over to be kept, so a temporary record takes it just to release it in
    // the way its type demands.
    DynamicSpriteData refused;
    refused.Assign(spriteName, textureReference, type, is_runtime);
    refused.UnloadTexture();
}

void DynamicSpriteManagerSquare::AddDynamicSpriteData(const std::string& spriteName, Texture& textureReference,
                                                      eSpriteResTypes type, bool is_runtime) {
    DynamicSpriteData* sprite = GetFreeSpriteData();
    if (!sprite) sprite = &AddRecord();
    // Assign comes before Place because it sets the size that Place allocates for. A reused record
    // still holds its former square, which Place gives back.
    sprite->Assign(spriteName, textureReference, type, is_runtime);
    Place(*sprite);
    // Nothing would place it later, and its name would keep a new request from trying again.
    if (sprite->isPlaced) return;
    sprite->UnloadTexture();
    // No square is lost with the record, as the failed allocation left UserData null.
    std::erase_if(m_DynamicSpriteDatas, [&](const auto& each) { return each.get() == sprite; });
}

void DynamicSpriteManagerSquare::Place(DynamicSpriteData& sprite) {
    // The old square is freed first, so that its space can serve the new request.
    m_Allocator.Free(sprite.UserData);
    sprite.UserData = m_Allocator.Allocate(sprite.width, sprite.height);
    sprite.isPlaced = sprite.UserData != nullptr;
    if (!sprite.isPlaced) return QZ::Debug::LogError("Failed to allocate squre![{0}]", sprite.name);
    sprite.x = sprite.UserData->X;
    sprite.y = sprite.UserData->Y;
}

}  // namespace game
