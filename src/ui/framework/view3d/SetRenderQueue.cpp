/*
 * Writes one render queue into the materials of an effect's renderers, at the start and again when
 * the field has changed.
 */
#include "ui/framework/view3d/SetRenderQueue.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "ui/framework/view3d/EffectRenderers.h"

namespace game {

DESCRIBE_MEMBERS(SetRenderQueue, renderQueue, isParticle)

void SetRenderQueue::SetRenderQ() {
    currentRenderQueue = renderQueue;
    for (Renderer* renderer : FindEffectRenderers(GetSceneObject(), isParticle)) {
        if (Material* material = renderer->GetMaterial()) material->renderQueue = renderQueue;
    }
}

void SetRenderQueue::OnFrame() {
    // Comparing with the value applied last spares the search for renderers in the other frames.
    if (renderQueue != currentRenderQueue) SetRenderQ();
}

}  // namespace game
