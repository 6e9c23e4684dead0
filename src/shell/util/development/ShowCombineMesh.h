#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class Material;
class Mesh;
class SkinnedMeshRenderer;
}  // namespace engine

namespace game {

/// Combines several meshes into one, which is faster to draw.
class ShowCombineMesh : public Component {
    DESCRIBE(ShowCombineMesh, Component)
public:
    /// The renderers whose meshes are combined, with their positions and bones.
    std::vector<Ref<SkinnedMeshRenderer>> smrs;
    /// Combined instead if there are no renderers.
    std::vector<Ref<Mesh>> meshs;
    Ref<Material> mat;
    /// Combines everything into one submesh with one material.
    bool isCombineOneMesh = false;

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Ref<Mesh> combined;
};

}  // namespace game
