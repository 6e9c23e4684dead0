#pragma once

#include "engine/scene/SceneObject.h"
#include "render/atlas/DynamicSpriteData.h"

#include <optional>

namespace engine {
class Material;
}

namespace game {

class DynamicUISprite;

/// A simpler atlas for scenes that bring their own texture: a grid of cells as large as the default icon, filled with
/// packaged icons by name. Cell 0, and every cell without an image, shows the default icon.
class DynamicAtlasRenderer : public Component {
    DESCRIBE(DynamicAtlasRenderer, Component)
public:
    /// Their main textures are the atlas and the default icon.
    Ref<Material> mDynamicMaterial;
    Ref<Material> mDefaultSpriteMaterial;
    std::string mDefaultIconPath = "DynamicAtlases/Icons/";

    bool IsInitialized() const { return !mDynamicSpriteDatas.empty(); }
    /// Has the atlas drawn anew in this frame.
    void ActiveRender() { isRenderDue = true; }

    /// Counts a use, giving the icon a cell if it has none.
    void LoadTexture(const std::string& textureName, bool need_update = true);
    void LoadTextures(const std::vector<std::string>& textureNames);
    /// The icon's cell; nothing when it has none.
    std::optional<size_t> IsTextureLoaded(std::string_view textureName) const;
    /// Gives the icon a cell; true if that changes the picture.
    bool ReplaceTexture(const std::string& textureName);
    void RemoveReference(std::string_view textureName);
    void ResetTextureUsage();
    /// Takes a texture from a bundle in place of the packaged one of its name.
    void LoadTextureAsyncCallback(Texture* texture, bool success);

    /// Null when there is none.
    const DynamicSpriteData* GetSprite(std::string_view spriteName) const;
    const DynamicSpriteData* GetDefaultSprite() const {
        return IsInitialized() ? &mDynamicSpriteDatas.front() : nullptr;
    }

    /// Loads the widget's icon, and tells the widget when that changes.
    void LoadDynamicSprites(DynamicUISprite& sprite, bool need_update = true);
    void UnloadDynamicSprites(DynamicUISprite& sprite);

    void OnStarted() override;
    void OnLateFrame() override;

private:
    DynamicSpriteData* FindFreeCell();

    std::vector<DynamicSpriteData> mDynamicSpriteDatas;
    std::vector<Ref<DynamicUISprite>> mDynamicSprites;
    std::vector<std::string> mDirtySpriteNames;
    bool isRenderDue = false;
};

}  // namespace game
