/*
 * Loads images by name, keeps a record for each in the sprite manager and copies them into one
 * texture. A request for a known sprite is answered at once; another starts a load, whose callback
 * adds the record. New or replaced images only set m_UVUpdateFlag, and OnLateFrame then packs,
 * redraws and notifies once, however many arrived. InitRenderTexture has to come first, because
 * loading without a sprite manager only logs an error.
 */
#include "render/atlas/DynamicAtlas.h"

#include "content/bundles/TextureManager.h"
#include "core/runtime/Debug.h"
#include "core/util/DeviceClass.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"
#include "render/atlas/AtlasPixels.h"
#include "render/atlas/DynamicSpriteManagerPacker.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DynamicAtlas, m_AtlasType, m_Material, m_HDAtlasSize, m_SDAtlasSize, m_HDSpriteFixedSize,
                 m_SDSpriteFixedSize)

constexpr int kLargestAtlas = 8192;

static Global<std::string> currentAsyncedTexture;

static void Notify(const Handlers& listeners, const std::string& spriteName) {
    // A listener may request another sprite, whose notification comes before the remaining listeners hear this one.
    std::string outer = std::exchange(*currentAsyncedTexture, spriteName);
    listeners();
    *currentAsyncedTexture = std::move(outer);
}

static std::unique_ptr<DynamicSpriteManagerBase> MakeSpriteManager(eDynamicAtlasPackType type, int size, int cell) {
    switch (type) {
        using enum eDynamicAtlasPackType;
        case FIXED_SIZE: return std::make_unique<DynamicSpriteManagerFixedSize>(size, size, cell, cell);
        case POWER2_SIZE: return std::make_unique<DynamicSpriteManagerSquare>(size, size);
        case MULTI_SIZE: return std::make_unique<DynamicSpriteManagerPacker>(size, size);
    }
    // Reached only by a value outside the enum. The atlas then counts as not initialized.
    return nullptr;
}

const std::string& DynamicAtlas::CurrentAsyncedTexture() {
    return *currentAsyncedTexture;
}

void DynamicAtlas::InitRenderTexture() {
    if (texture) return;
    const bool isHD = Misc::HDAtlas();
    // Keeps a configured size usable: 0 becomes 1, and 10000 becomes 8192.
    const int size = std::clamp(isHD ? m_HDAtlasSize : m_SDAtlasSize, 1, kLargestAtlas);
    Debug::Log("=============>Create {0} atlas {1}x{2}", isHD ? "HD" : "SD", size, size);
    texture = &NewAsset<Texture>("DynamicAtlas_" + GetName(), size, size);
    // Takes the memory now, instead of in the frame that shows the first image.
    texture->EditPixels();
    if (!m_Material) {
        // Remembered apart from m_Material, so that OnDestroyed destroys a material made here but
        // not one that the template supplied.
        ownMaterial = &NewAsset<Material>(texture->GetName());
        ownMaterial->shaderName = "Unlit/Transparent Colored";
        m_Material = ownMaterial;
    }
    m_Material->SetMainTexture(texture.Get());
    m_SpriteManager = MakeSpriteManager(m_AtlasType, size, isHD ? m_HDSpriteFixedSize : m_SDSpriteFixedSize);
}

// A sprite with a record is reported as loaded even if its image must be fetched again; the pixels
// then follow with a later relayout. is_runtime matters only for such a sprite: false asks for it
// without counting a use.
void DynamicAtlas::LoadDynamicSprite(const std::string& spriteName, bool is_runtime) {
    if (!m_SpriteManager) return Debug::LogError("DynamicAtlas[LoadDynamicSprite]: Sprite Manager does not exist!");
    const DynamicSpriteData* sprite = GetSpirteData(spriteName);
    if (!sprite) return LoadTextureAsync(spriteName);
    if (is_runtime) m_SpriteManager->TryAddSpriteReference(spriteName);
    if (!sprite->GetTextureReference()) ReloadTexture(spriteName);
    Notify(onTextureAsyncSucceeded, spriteName);
}

void DynamicAtlas::LoadTextureAsync(const std::string& spriteName) {
    VQ::TextureManager::GetTexture2DAsync(spriteName, {this, &DynamicAtlas::LoadTextureAsyncCallback});
}

void DynamicAtlas::LoadTextureAsyncCallback(const std::string& texName, Texture* loaded, bool success) {
    if (!m_SpriteManager) return Debug::LogError("Dynamic Sprite Manager is null for DynamicAtlas: {0}", GetName());
    if (!success || !loaded) {
        Debug::LogWarning("Load texture [{0}] from assetbundle failed.", texName);
        return Notify(onTextureAsyncFailed, texName);
    }
    // An earlier request for the same image may have added the record while this one waited.
    // Listeners were notified then, so only the use is counted.
    if (m_SpriteManager->TryAddSpriteReference(texName)) return;
    m_SpriteManager->AddDynamicSpriteData(texName, *loaded, eSpriteResTypes::Asset_Bundle);
    m_UVUpdateFlag = true;
    // The manager may have made no record for the image, so the lookup decides which listeners are
    // called.
    Notify(GetSpirteData(texName) ? onTextureAsyncSucceeded : onTextureAsyncFailed, texName);
}

void DynamicAtlas::ReloadTexture(const std::string& spriteName) {
    const auto replace = [this](const std::string& name, Texture* loaded, bool) {
        // Looked up again by name, since the record may be gone by the time the image arrives. If
        // the load fails, the record stays as it is.
        DynamicSpriteData* sprite = m_SpriteManager->GetSpriteData(name);
        if (!sprite || !loaded) return;
        m_SpriteManager->ReplaceTexture(*sprite, *loaded);
        m_UVUpdateFlag = true;
    };
    VQ::TextureManager::GetTexture2DAsync(spriteName, {this, replace});
}

void DynamicAtlas::RemoveSpriteReference(const std::string& spriteName) {
    if (!m_SpriteManager) return;
    const DynamicSpriteData* sprite = GetSpirteData(spriteName);
    // Without a record the request may still be waiting. It is withdrawn with the same callback
    // that LoadTextureAsync registered.
    if (!sprite)
        return VQ::TextureManager::RemoveReference(spriteName, {this, &DynamicAtlas::LoadTextureAsyncCallback});
    m_SpriteManager->RemoveSpriteReference(spriteName);
    // A freed place matters only if another sprite is waiting for one. Otherwise the layout stays,
    // which spares a redraw.
    if (isOverfull && sprite->IsFree()) m_UVUpdateFlag = true;
}

const DynamicSpriteData* DynamicAtlas::GetSpriteData(std::string_view spriteName) const {
    const DynamicSpriteData* sprite = GetSpirteData(spriteName);
    return sprite && sprite->isPlaced && !sprite->IsFree() ? sprite : nullptr;
}

const DynamicSpriteData* DynamicAtlas::GetSpirteData(std::string_view spriteName) const {
    return m_SpriteManager ? m_SpriteManager->GetSpriteData(spriteName) : nullptr;
}

void DynamicAtlas::OnLateFrame() {
    if (!m_UVUpdateFlag) return;
    // Cleared before the work, because a reload or a listener may set it again, and that must lead
    // to another relayout in a later frame.
    m_UVUpdateFlag = false;
    m_SpriteManager->PackSprites();
    Redraw();
    onSpriteUVsUpdate();
}

// Packing may have moved any sprite, so the texture is cleared and filled anew. A sprite with an
// image but no place marks the atlas as overfull; one that is in use but has lost its image is
// loaded again.
void DynamicAtlas::Redraw() {
    ClearPixels(*texture);
    isOverfull = false;
    std::vector<std::string> lost;
    for (const auto& sprite : m_SpriteManager->GetDynamicSpriteDatas()) {
        const Texture* image = sprite->GetTextureReference();
        if (image && sprite->isPlaced) CopyPixels(*image, *texture, sprite->x, sprite->y);
        else if (image) isOverfull = true;
        else if (!sprite->IsFree()) lost.push_back(sprite->name);
    }
    // Only after the loop, since an answer within the call would change records while they are
    // being walked.
    for (const std::string& spriteName : lost) ReloadTexture(spriteName);
}

void DynamicAtlas::OnDestroyed() {
    m_SpriteManager.reset();
    Destroy(texture.Get());
    Destroy(ownMaterial.Get());
}

}  // namespace game
