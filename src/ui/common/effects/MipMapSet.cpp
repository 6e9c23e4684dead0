/*
 * Walks the renderers below the chosen object once, when the component starts. Without a chosen
 * object nothing happens.
 */
#include "ui/common/effects/MipMapSet.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/stage/looks/Texture.h"

namespace game {

DESCRIBE_MEMBERS(MipMapSet, m_Obj)

void MipMapSet::SetMipMapValue() {
    if (!m_Obj) return;
    for (Renderer* renderer : m_Obj->GetAllBelow<Renderer>()) {
        // The layer is set before the material check, so renderers without a material change layer
        // too.
        renderer->GetSceneObject().SetLayer(GetSceneObject().GetLayer());
        if (renderer->sharedMaterials.empty() || !renderer->sharedMaterials.front()) continue;
        // The texture itself is changed, so whatever else uses it is affected.
        if (Texture* texture = renderer->sharedMaterials.front()->GetMainTexture()) texture->detailBias = -2;
    }
}

}  // namespace game
