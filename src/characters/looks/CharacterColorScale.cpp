/*
 * Chooses a brightness each frame from the current render settings and the character's combat
 * flags, and writes it to the materials only when it changes or a caller forces it.
 */
#include "characters/looks/CharacterColorScale.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "render/settings/RenderSettingsManager.h"

namespace game {

DESCRIBE_MEMBERS(CharacterColorScale, IsInCombat, IsIrrelevance, ForceUpdateColorScale)

void CharacterColorScale::UpdateColorScale(bool forceUpdate) {
    const auto* manager = RenderSettingsManager::Instance();
    if (!manager) return;
    const RenderLook& settings = manager->GetCurrentRenderSettings();
    float scale = IsInCombat ? settings.CombatantScale : settings.NonCombatantScale;
    if (IsIrrelevance) scale = settings.IrrelevanceCombatantScale;
    // The exchange stores the new scale and yields the old one for the comparison. Forcing matters
    // for new materials, which lack the scale although it hasn't changed.
    const bool hasChanged = std::exchange(ColorScale, scale) != scale;
    if (hasChanged || forceUpdate) SetColorScale(scale);
}

void CharacterColorScale::SetColorScale(float colorScale) {
    for (auto* skin : GetSceneObject().GetAllBelow<SkinnedMeshRenderer>(Search::All)) {
        for (Material* material : skin->GetMaterials()) {
            if (material) material->Set("_ColorScale", colorScale);
        }
    }
}

}  // namespace game
