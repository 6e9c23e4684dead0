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

/// Shows several meshes as one, which is quicker to draw.
class ShowCombineMesh : public Component {
    DESCRIBE(ShowCombineMesh, Component)
public:
    /// What is combined: those of the renderers where these are and with their bones or, without any, the meshes.
    std::vector<Ref<SkinnedMeshRenderer>> smrs;
    std::vector<Ref<Mesh>> meshs;
    Ref<Material> mat;
    /// As one part, with one material.
    bool isCombineOneMesh = false;

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Ref<Mesh> combined;
};

}  // namespace game
