/*
 * Fills an atlas texture with icons laid out in a grid of equal cells and shares each icon among
 * its users by counting them. OnStarted builds the grid, and LoadTexture does nothing before that.
 * Loading and replacing change the cell records and raise a flag; OnLateFrame then draws the whole
 * atlas once, however many requests the frame brought. An icon whose count falls to 0 keeps its
 * cell, so asking for it again costs no load, until FindFreeCell hands the cell to another icon.
 */
#include "render/atlas/DynamicAtlasRenderer.h"

#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "render/atlas/AtlasPixels.h"
#include "render/atlas/DynamicUISprite.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DynamicAtlasRenderer, mDynamicMaterial, mDefaultSpriteMaterial, mDefaultIconPath)

void DynamicAtlasRenderer::OnStarted() {
    const Texture* atlas = mDynamicMaterial ? mDynamicMaterial->GetMainTexture() : nullptr;
    const Texture* icon = mDefaultSpriteMaterial ? mDefaultSpriteMaterial->GetMainTexture() : nullptr;
    // The icon's size is also the step of the loops below, which would not end with a step of 0.
    if (!atlas || !icon || icon->GetWidth() < 1 || icon->GetHeight() < 1) {
        return Debug::LogError("DynamicAtlasRenderer: {0} lacks its atlas texture or default icon and stays empty",
                               GetName());
    }
    DynamicSpriteData cell;
    cell.width = icon->GetWidth();
    cell.height = icon->GetHeight();
    // Makes whole cells only: an atlas 100 wide with icons 32 wide gets x = 0, 32 and 64, since 96
    // + 32 exceeds 100, and the last 4 pixel columns stay unused. An icon larger than the atlas
    // yields no cell, so IsInitialized stays false.
    for (cell.y = 0; cell.y + cell.height <= atlas->GetHeight(); cell.y += cell.height) {
        for (cell.x = 0; cell.x + cell.width <= atlas->GetWidth(); cell.x += cell.width)
            mDynamicSpriteDatas.push_back(cell);
    }
    ActiveRender();
}

std::optional<size_t> DynamicAtlasRenderer::IsTextureLoaded(std::string_view textureName) const {
    // Cell 0 is skipped because it is reserved for the default icon. A cell whose count is 0 still
    // matches, which lets LoadTexture revive a cached icon.
    for (size_t i = 1; i < mDynamicSpriteDatas.size(); ++i) {
        if (mDynamicSpriteDatas[i].IsInUsage() && mDynamicSpriteDatas[i].name == textureName) return i;
    }
    return {};
}

// With need_update false the cell is filled but not drawn until something else calls ActiveRender.
void DynamicAtlasRenderer::LoadTexture(const std::string& textureName, bool need_update) {
    if (!IsInitialized()) return;
    if (const auto cell = IsTextureLoaded(textureName)) return mDynamicSpriteDatas[*cell].AddReference();
    if (ReplaceTexture(textureName) && need_update) ActiveRender();
}

void DynamicAtlasRenderer::LoadTextures(const std::vector<std::string>& textureNames) {
    for (const std::string& name : textureNames) LoadTexture(name);
}

DynamicSpriteData* DynamicAtlasRenderer::FindFreeCell() {
    // A cell still at -1 is taken at once; the first cell at 0 is only the fallback, so cached
    // icons survive while there are untouched cells.
    DynamicSpriteData* unused = nullptr;
    for (size_t i = 1; i < mDynamicSpriteDatas.size(); ++i) {
        DynamicSpriteData& cell = mDynamicSpriteDatas[i];
        if (!cell.IsInUsage()) return &cell;
        if (!unused && cell.UsageReference == 0) unused = &cell;
    }
    return unused;
}

/// Gives a cell a texture without changing the cell's size: the image is stretched over it.
static void SetImage(DynamicSpriteData& cell, const std::string& name, Texture* image, eSpriteResTypes type) {
    // SetTextureReference overwrites the width and height with the image's own, or with 0 for
    // null, so the cell's rectangle is saved here and put back afterwards.
    const SpriteData place = cell;
    // Has to come before the name and resource type change, because they determine how the old
    // texture is released.
    if (cell.GetTextureReference() != image) cell.UnloadTexture();
    cell.SetTextureReference(image);
    static_cast<SpriteData&>(cell) = place;
    cell.name = name;
    cell.SpriteResourceType = type;
}

bool DynamicAtlasRenderer::ReplaceTexture(const std::string& textureName) {
    DynamicSpriteData* cell = FindFreeCell();
    if (!cell) {
        Debug::LogWarning("Try to render too many textures in dynamic atlases");
        return false;
    }
    const bool wasUsed = cell->IsInUsage();
    auto* image = LoadAsset<Texture>(mDefaultIconPath + (mDefaultIconPath.ends_with('/') ? "" : "/") + textureName);
    SetImage(*cell, textureName, image, eSpriteResTypes::Local_Resource);
    cell->UsageReference = 1;
    // Without an image the cell still keeps the name and the count, and shows the default icon. A
    // cell that was at -1 showed that icon already, so nothing changes; a reused one may still
    // show its former icon and must be redrawn.
    return image || wasUsed;
}

void DynamicAtlasRenderer::LoadTextureAsyncCallback(Texture* texture, bool success) {
    const auto cell = success && texture ? IsTextureLoaded(texture->GetName()) : std::nullopt;
    if (!cell) return;
    SetImage(mDynamicSpriteDatas[*cell], texture->GetName(), texture, eSpriteResTypes::Asset_Bundle);
    Debug::Log("Update dynamic sprite with texture [{0}] via loading texture form assetbundle!", texture->GetName());
    // Remembered until the next drawing, when the widgets that show this icon are told.
    mDirtySpriteNames.push_back(texture->GetName());
    ActiveRender();
}

void DynamicAtlasRenderer::RemoveReference(std::string_view textureName) {
    if (const auto cell = IsTextureLoaded(textureName)) mDynamicSpriteDatas[*cell].RemoveReference();
}

void DynamicAtlasRenderer::ResetTextureUsage() {
    for (DynamicSpriteData& cell : mDynamicSpriteDatas) cell.UsageReference = 0;
}

const DynamicSpriteData* DynamicAtlasRenderer::GetSprite(std::string_view spriteName) const {
    const auto found = std::ranges::find(mDynamicSpriteDatas, spriteName, &SpriteData::name);
    return found == mDynamicSpriteDatas.end() ? nullptr : &*found;
}

void DynamicAtlasRenderer::LoadDynamicSprites(DynamicUISprite& sprite, bool need_update) {
    // The widget is listed once however often this is called, but every call counts another use of
    // its icon.
    if (std::ranges::count(mDynamicSprites, &sprite) == 0) mDynamicSprites.push_back(&sprite);
    LoadTexture(sprite.GetSpriteName(), need_update);
}

void DynamicAtlasRenderer::UnloadDynamicSprites(DynamicUISprite& sprite) {
    std::erase(mDynamicSprites, &sprite);
    // Goes by the widget's present name, so the name must still be the one it was loaded with.
    RemoveReference(sprite.GetSpriteName());
}

void DynamicAtlasRenderer::OnLateFrame() {
    // The flag is cleared even if there is no grid yet; OnStarted raises it again once there is
    // one.
    if (!std::exchange(isRenderDue, false) || !IsInitialized()) return;
    Texture& atlas = *Ref(mDynamicMaterial->GetMainTexture());
    const Texture& defaultIcon = *Ref(mDefaultSpriteMaterial->GetMainTexture());
    for (const DynamicSpriteData& cell : mDynamicSpriteDatas) {
        const Texture* image = cell.GetTextureReference();
        StretchPixels(image ? *image : defaultIcon, atlas, cell);
    }
    // Must precede the loop, which dereferences each entry.
    std::erase(mDynamicSprites, nullptr);
    for (const auto& sprite : mDynamicSprites) {
        if (std::ranges::count(mDirtySpriteNames, sprite->GetSpriteName()) > 0) sprite->MarkAsChanged();
    }
    mDirtySpriteNames.clear();
}

}  // namespace game
