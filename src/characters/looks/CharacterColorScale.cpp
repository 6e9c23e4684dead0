#include "characters/looks/CharacterColorScale.h"

#include "engine/base/Describe.h"
#include "engine/stage/Material.h"
#include "engine/stage/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(CharacterColorScale, IsInCombat, IsIrrelevance, ForceUpdateColorScale)

void CharacterColorScale::UpdateColorScale(bool forceUpdate) {
    if (forceUpdate) SetColorScale(ColorScale);
}

void CharacterColorScale::SetColorScale(float colorScale) {
    for (auto* skin : GetSceneObject().GetAllBelow<SkinnedMeshRenderer>()) {
        for (Material* material : skin->GetMaterials()) {
            if (material) material->Set("_ColorScale", colorScale);
        }
    }
}

}  // namespace game
