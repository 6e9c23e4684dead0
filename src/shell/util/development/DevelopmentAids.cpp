/*
 * Describes the members of the developers' components and, when a ShowSkinnedMRBones starts,
 * copies the bones and the number of mesh parts from its object's renderer.
 */
#include "shell/util/development/DevelopmentAids.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(ExplicitReferences, gameFonts)
DESCRIBE_MEMBERS(ShowSkinnedMRBones, bones, subMeshCount)
DESCRIBE_MEMBERS(DebugHandler)
DESCRIBE_MEMBERS(DebugPerformance)
DESCRIBE_MEMBERS(QuestDebugComponent)

void ShowSkinnedMRBones::OnStarted() {
    // This is a snapshot: later changes to the renderer don't show. Without a renderer the list
    // stays as it was, and without a mesh the count does.
    const auto* renderer = GetSceneObject().Get<SkinnedMeshRenderer>();
    if (!renderer) return;
    bones = renderer->bones;
    if (renderer->mesh) subMeshCount = static_cast<int>(renderer->mesh->subMeshes.size());
}

}  // namespace game
