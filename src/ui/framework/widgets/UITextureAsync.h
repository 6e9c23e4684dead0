#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <string>

namespace game {

/// Shows a picture by its path or address as soon as it is there. Until then a Sprite on the same object, if there is
/// one, keeps its place.
class UITextureAsync : public TextureWidget {
    DESCRIBE(UITextureAsync, TextureWidget)
public:
    /// Loaded at the start.
    std::string toLoadOnAwake;
    Handlers onTextureLoaded;
    Handlers onTextureFailedToLoad;

    void LoadMainTexture(const std::string& path);
    /// Where the picture lies for this device: small ones have folders of their own.
    static std::string FixPathForResolution(const std::string& path);

    /// Takes the place of the loaded picture, which others may still use.
    void SetTexture(Texture* value) override;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnLoaded(const std::string& path, Texture* loaded);
    void ShowPlaceholderSprite(bool show);

    /// The picture that it has taken from the pool, or is waiting for.
    std::string cachedTexturePath;
};

}  // namespace game
