#pragma once

#include "engine/ui/widgets/Atlas.h"
#include "engine/ui/widgets/BasicSprite.h"
#include "playerdata/widgets/items/ShowSprite.h"
#include "render/atlas/DynamicAtlasManager.h"

#include <optional>

namespace game {

/// Along which axis an image is cropped or padded to the aspect ratio of its widget.
ENUM(eClipType, None = 0, Horizontally = 1, Vertically = 2)

/// Shows an icon by its name, loading it into a dynamic atlas:
///
///     icon->SetSpriteName(item.icon);
///
/// The widget holds one use of its image while it is shown. An empty name, or one without an image, draws nothing.
class DynamicUISprite : public BasicSprite, public IDynamicSprite {
    DESCRIBE(DynamicUISprite, BasicSprite)
public:
    eDynamicAtlasType mDynamicAtlasType = eDynamicAtlasType::Icons;
    /// Shown while the image is loading.
    Ref<SceneObject> mSpinningRender;
    /// Shown while it is loading and after that has failed.
    Ref<SceneObject> mDefaultRender;
    eClipType mClipType = eClipType::None;
    /// Drawn with in place of the atlas material.
    Ref<Material> mDynamicMaterial;

    const std::string& GetSpriteName() const { return spriteName; }
    /// The image is requested in the next frame step.
    void SetSpriteName(std::string name) override;
    /// Requests the image now, unless that was done already.
    void TryLoadDynamicSprite();
    void UnloadDynamicSprite();

    bool Gray() const { return mGrayFlag; }
    /// Draws the image without its colours; switching that off brings the widget's former colour back.
    void SetGray(bool value);

    /// The image's place in the atlas, fitted to this widget; null while there is none.
    const SpriteData* GetAtlasSprite() const;
    SpriteData ClipAtlasSprite(const SpriteData& originSprite) const;

    const SpriteData* GetSpriteData() const override { return GetAtlasSprite(); }
    Texture* GetTexture() const override;
    Material* GetMaterial() const override;

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void TryRegisterDACallbacks(DynamicAtlas& source);
    void UnregisterDACallbacks();
    void OnUVUpdated();
    void OnTextureAsyncSucceeded();
    void OnTextureAsyncFailed();
    void ShowStandIns(bool indicator, bool placeholder);

    enum class Request { Due, Made, Failed };

    std::string spriteName;
    /// The atlas that was asked, and whose notifications come here.
    Ref<DynamicAtlas> atlas;
    Request request = Request::Due;
    mutable SpriteData mSprite;
    bool mGrayFlag = false;
    Colour mOrigionColor = Colour::white;
};

}  // namespace game
