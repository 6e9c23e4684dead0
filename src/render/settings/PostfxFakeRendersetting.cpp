/*
 * Tints an overlay each frame from the look in force, so it follows blends but not the
 * RenderGlobals overrides. White at intensity 0.5 becomes (0.2, 0.2, 0.2) with alpha 0.5.
 */
#include "render/settings/PostfxFakeRendersetting.h"

#include "engine/base/Describe.h"
#include "render/settings/RenderSettingsManager.h"

namespace game {

DESCRIBE_MEMBERS(PostfxFakeRendersetting, m_Tex)

void PostfxFakeRendersetting::OnFrame() {
    const RenderSettingsManager* manager = RenderSettingsManager::Instance();
    if (!m_Tex || !manager) return;
    const RenderLook& look = manager->GetCurrentRenderSettings();
    Colour tint = look.PostFXVignetteColor * Colour{0.2f, 0.2f, 0.2f};
    tint.a = look.PostFXVignetteIntensity;
    m_Tex->SetColour(tint);
}

}  // namespace game
