/*
 * Writes base plus offset into the first shared material only, so Transparent with an offset of 10
 * gives 3010. Without a renderer or a first material nothing happens.
 */
#include "render/settings/RenderQueue.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(RenderQueue, BaseQueue, Offset)

void RenderQueue::UpdateQueue() {
    const auto* renderer = GetSceneObject().Get<Renderer>();
    if (!renderer || renderer->sharedMaterials.empty() || !renderer->sharedMaterials.front()) return;
    renderer->sharedMaterials.front()->renderQueue = int(BaseQueue) + Offset;
}

}  // namespace game
