/*
 * Gives renderers their own materials on demand, works out their box in the world and lists the
 * enabled ones in the order of enabling. GetMaterials writes its copies into sharedMaterials and
 * notes them in ownMaterials, from which OnDestroyed later ends them.
 */
#include "engine/stage/looks/Renderer.h"

#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(Renderer, mesh, sharedMaterials, sortingOrder, castsShadows, receivesShadows, usesLightProbes,
                 lightmapIndex, lightmapPlace)
DESCRIBE_MEMBERS(MeshRenderer)
DESCRIBE_MEMBERS(SkinnedMeshRenderer, bones, rootBone, alwaysUpdates)

// Code gives it the bones that it follows.
static const ScaffoldRule renderers([](Renderer&, std::string_view) {});

std::vector<Material*> Renderer::GetMaterials() {
    std::vector<Material*> materials;
    for (Ref<Material>& material : sharedMaterials) {
        // Copies only what isn't its own yet, so later calls return the same materials, and one
        // that was put in since gets its copy then. Empty places stay, to keep the positions.
        if (material && std::ranges::find(ownMaterials, material) == ownMaterials.end()) {
            material = &material->Copy(material->GetName() + " (Instance)");
            ownMaterials.push_back(material);
        }
        materials.push_back(material.Get());
    }
    return materials;
}

Material* Renderer::GetMaterial() {
    const std::vector<Material*> materials = GetMaterials();
    return materials.empty() ? nullptr : materials[0];
}

Bounds Renderer::GetBounds() const {
    // Without a mesh the box has no size and lies at the object's place. The mesh's box is worked
    // out from its vertices on each call.
    const Bounds local = mesh ? mesh->GetBounds() : Bounds{Vec3(0), Vec3(0)};
    return local.Transform(GetSceneObject().GetMatrix());
}

void Renderer::OnDestroyed() {
    // Shared materials stay, since others may use them.
    for (const Ref<Material>& material : ownMaterials) Destroy(material.Get());
}

static Global<std::vector<Renderer*>> enabledRenderers;

const std::vector<Renderer*>& Renderer::GetAll() {
    return *enabledRenderers;
}

void Renderer::OnEnabled() {
    enabledRenderers->push_back(this);
}

void Renderer::OnDisabled() {
    std::erase(*enabledRenderers, this);
}

}  // namespace engine
