#pragma once

#include "engine/scene/Component.h"
#include "ui/common/textures/ReferencedTextureManager.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// Shows a large picture by its name while the object is shown. If the widget has a material, that gets the picture and
/// its mask.
class DialogueTextureCmp : public Component {
    DESCRIBE(DialogueTextureCmp, Component)
public:
    /// Forgotten when the object is hidden.
    std::string m_TextureName;
    bool m_UseObjectNameAsTexture = false;
    /// Off for pictures that should stay in the cache when the object is hidden.
    bool m_IsRelease = true;
    Ref<TextureWidget> target;

    /// On a hidden object the picture is loaded at the next showing.
    void SetSpriteName(const std::string& name);
    /// The name of the mask.
    std::string tongDaoName() const { return m_TextureName + "_TongDao"; }
    void UpdateTexture();
    void ReleaseTexture();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SetTextureAction(const std::string& name, Texture* texture, bool success);
    void SetTongDaoTextureAction(const std::string& name, Texture* texture, bool success);
    void SetSlot(std::string_view slot, Texture* texture);
    void Clear();

    TextureReference picture;
    TextureReference mask;
};

}  // namespace game
