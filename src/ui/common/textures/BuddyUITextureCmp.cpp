/*
 * Loads a picture by name into a widget once the component has started, and again whenever the
 * name changes. The picture is held until the component is destroyed or ReleaseTexture is called.
 */
#include "ui/common/textures/BuddyUITextureCmp.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

DESCRIBE_MEMBERS(BuddyUITextureCmp, target, onLoadingOver, m_TextureName)

void BuddyUITextureCmp::OnStarted() {
    hasStarted = true;
    UpdateTexture();
}

void BuddyUITextureCmp::SetSpriteName(const std::string& name) {
    if (name == m_TextureName) return;
    m_TextureName = name;
    // Before the start only the name is kept, and OnStarted loads it once.
    if (hasStarted) UpdateTexture();
}

void BuddyUITextureCmp::SetColor(const Colour& color) {
    target->SetColour(color);
}

void BuddyUITextureCmp::UpdateTexture() {
    target->SetTexture(nullptr);
    picture.Load(m_TextureName, {this, &BuddyUITextureCmp::SetTextureAction});
}

void BuddyUITextureCmp::SetTextureAction(const std::string& texName, Texture* texture, bool succeeded) {
    if (!target) return;
    target->SetTexture(TextureOrDefault(texName, texture, succeeded));
    // After a failure the default is shown, but the handlers don't run.
    if (succeeded) onLoadingOver();
}

}  // namespace game
