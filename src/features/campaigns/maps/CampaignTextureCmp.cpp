/*
 * Blanks the widget, requests the picture and, when the result arrives, shows it or a default. A
 * name that hasn't changed starts no new request.
 */
#include "features/campaigns/maps/CampaignTextureCmp.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

DESCRIBE_MEMBERS(CampaignTextureCmp, target, m_TextureName, onLoadingOver)

void CampaignTextureCmp::SetSpriteName(const std::string& name) {
    if (name == m_TextureName) return;
    m_TextureName = name;
    UpdateTexture();
}

void CampaignTextureCmp::UpdateTexture() {
    if (!target) target = GetSceneObject().Get<TextureWidget>();
    // Clears the old picture first, so that it isn't shown under the new name in the meantime.
    if (target) target->SetTexture(nullptr);
    picture.Load(m_TextureName, {this, &CampaignTextureCmp::SetTextureAction});
}

void CampaignTextureCmp::SetTextureAction(const std::string& name, Texture* texture, bool success) {
    if (!target) return;
    target->SetTexture(TextureOrDefault(name, texture, success));
    if (success) onLoadingOver();
}

}  // namespace game
