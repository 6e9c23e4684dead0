#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "render/atlas/DynamicSpriteManagerBase.h"

namespace engine {
class Material;
}

namespace game {

ENUM(eDynamicAtlasPackType, FIXED_SIZE = 0, POWER2_SIZE = 1, MULTI_SIZE = 2)

/// Gathers the images that are in use into one texture, so that they can be drawn together. Clients ask for an image by
/// name, release it when they are done, and read their rectangle again after each relayout.
///
/// The pixels are copied in memory, not drawn by a camera: icons also show where there is no graphics device.
class DynamicAtlas : public Component {
    DESCRIBE(DynamicAtlas, Component)
public:
    eDynamicAtlasPackType m_AtlasType = eDynamicAtlasPackType::FIXED_SIZE;
    /// The material that clients draw with; the atlas texture becomes its main texture. Without one, a plain material
    /// is made.
    Ref<Material> m_Material;
    int m_HDAtlasSize = 1024;
    int m_SDAtlasSize = 512;
    int m_HDSpriteFixedSize = 128;
    int m_SDSpriteFixedSize = 64;

    Handlers onSpriteUVsUpdate;
    Handlers onTextureAsyncSucceeded;
    Handlers onTextureAsyncFailed;
    /// The sprite that the load notification being raised is about.
    static const std::string& CurrentAsyncedTexture();

    /// Makes the texture and the sprite manager, unless that was done already.
    void InitRenderTexture();
    bool IsInitialized() const { return m_SpriteManager != nullptr; }
    Texture* GetTexture() const { return texture.Get(); }

    /// Counts a use, loading the image if need be. The notification may come within this call.
    void LoadDynamicSprite(const std::string& spriteName, bool is_runtime = true);
    /// Releases one use, or withdraws one request that still waits.
    void RemoveSpriteReference(const std::string& spriteName);
    /// The record to draw; null while the sprite is loading, unused or without a place.
    const DynamicSpriteData* GetSpriteData(std::string_view spriteName) const;
    /// The record whatever its state.
    const DynamicSpriteData* GetSpirteData(std::string_view spriteName) const;

    void OnStarted() override { InitRenderTexture(); }
    /// Late, so that what has arrived in this frame is in the texture when the frame is drawn.
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void LoadTextureAsync(const std::string& spriteName);
    void LoadTextureAsyncCallback(const std::string& texName, Texture* loaded, bool success);
    /// The texture cache counts no users, so a screen that releases the same image takes it from the atlas, too.
    void ReloadTexture(const std::string& spriteName);
    void Redraw();

    std::unique_ptr<DynamicSpriteManagerBase> m_SpriteManager;
    Ref<Texture> texture;
    /// Null if the template has named a material.
    Ref<Material> ownMaterial;
    bool m_UVUpdateFlag = false;
    /// Some sprite in use found no place at the last relayout.
    bool isOverfull = false;
};

}  // namespace game
