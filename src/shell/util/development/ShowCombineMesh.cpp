/*
 * Builds one mesh when the component starts, from the renderers or else from the plain meshes, and
 * shows it with a renderer on its own object. The component owns that mesh and destroys it when it
 * goes itself.
 */
#include "shell/util/development/ShowCombineMesh.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(ShowCombineMesh, smrs, meshs, mat, isCombineOneMesh)

void ShowCombineMesh::OnStarted() {
    auto& own = GetSceneObject().GetOrAdd<SkinnedMeshRenderer>();
    std::vector<Mesh::Piece> pieces;
    std::vector<Ref<SceneObject>> bones;
    for (const auto& smr : smrs) {
        pieces.push_back({.mesh = smr->mesh, .matrix = smr->GetSceneObject().GetMatrix()});
        // Appended in the order of the pieces, and bones that renderers share are repeated, so
        // each renderer's bones stay together as one run.
        bones.insert(bones.end(), smr->bones.begin(), smr->bones.end());
    }
    if (smrs.empty()) {
        // Plain meshes have no place of their own, so they all take this object's matrix and add
        // no bones.
        for (const auto& mesh : meshs) pieces.push_back({.mesh = mesh, .matrix = GetSceneObject().GetMatrix()});
    }
    combined = &NewAsset<Mesh>(GetName());
    combined->Combine(pieces, isCombineOneMesh);
    own.mesh = combined;
    own.bones = std::move(bones);
    // One material for each part: three separate pieces need mat three times, a single part needs
    // it once.
    own.sharedMaterials.assign(isCombineOneMesh ? 1 : pieces.size(), mat);
}

void ShowCombineMesh::OnDestroyed() {
    Destroy(combined.Get());
}

}  // namespace game
