#pragma once

#include "render/atlas/DynamicSpriteData.h"

namespace game {

using DynamicSpriteList = std::vector<std::unique_ptr<DynamicSpriteData>>;

/// Owns the sprite records of a dynamic atlas. Derived classes decide where each sprite lies.
class DynamicSpriteManagerBase {
public:
    virtual ~DynamicSpriteManagerBase() = default;

    /// Places a new sprite. When there is no room, the name has no record afterwards, or one that is not placed.
    virtual void AddDynamicSpriteData(const std::string& spriteName, Texture& textureReference, eSpriteResTypes type,
                                      bool is_runtime = true) = 0;
    /// Brings all rectangles up to date.
    virtual void PackSprites() {}

    /// Gives the texture to the record that bears its name; false when there is none.
    bool SynchronizeTexture(Texture& texture);
    void ReplaceTexture(DynamicSpriteData& sprite, Texture& texture);

    DynamicSpriteData* GetSpriteData(std::string_view spriteName) const;
    DynamicSpriteData* GetFreeSpriteData() const;
    const DynamicSpriteList& GetDynamicSpriteDatas() const { return m_DynamicSpriteDatas; }

    /// Counts a use; null when there is no such record.
    DynamicSpriteData* TryAddSpriteReference(std::string_view spriteName);
    void RemoveSpriteReference(std::string_view spriteName);
    void Release() { m_DynamicSpriteDatas.clear(); }

protected:
    /// The new texture may have another size.
    virtual void OnTextureReplaced(DynamicSpriteData&) {}
    DynamicSpriteData& AddRecord() { return *m_DynamicSpriteDatas.emplace_back(std::make_unique<DynamicSpriteData>()); }

    DynamicSpriteList m_DynamicSpriteDatas;
};

/// A grid of equal cells.
class DynamicSpriteManagerFixedSize : public DynamicSpriteManagerBase {
public:
    DynamicSpriteManagerFixedSize(int width, int height, int cellWidth, int cellHeight);

    void AddDynamicSpriteData(const std::string& spriteName, Texture& textureReference, eSpriteResTypes type,
                              bool is_runtime = true) override;
};

/// Gives each sprite the smallest power-of-two square that holds it.
class DynamicSpriteManagerSquare : public DynamicSpriteManagerBase {
public:
    DynamicSpriteManagerSquare(int width, int height) : m_Allocator(std::min(width, height)) {}

    void AddDynamicSpriteData(const std::string& spriteName, Texture& textureReference, eSpriteResTypes type,
                              bool is_runtime = true) override;

private:
    void OnTextureReplaced(DynamicSpriteData& sprite) override { Place(sprite); }
    void Place(DynamicSpriteData& sprite);

    SquareAllocator m_Allocator;
};

}  // namespace game
