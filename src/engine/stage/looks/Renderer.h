#pragma once

#include "engine/base/maths/Bounds.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {

class Material;
class Mesh;

/// Shows something at its object's place, to the cameras that see its layer or, below a UIRoot, among the panels.
/// Shadows, probes and lightmaps are only kept for others to read.
class Renderer : public Component {
    DESCRIBE(Renderer, Component)
public:
    /// None for what makes its own, as trails do.
    Ref<Mesh> mesh;
    /// Editing these changes everything that is drawn with them.
    std::vector<Ref<Material>> sharedMaterials;
    /// Renderers with a higher order are drawn over those with a lower one.
    int sortingOrder = 0;

    bool castsShadows = true;
    bool receivesShadows = true;
    bool usesLightProbes = true;
    /// Which of the scene's lightmaps lights it; -1 stands for none.
    int lightmapIndex = -1;
    /// Its part of that: a scale and an offset.
    Vec4 lightmapPlace{1, 1, 0, 0};

    /// The materials of this renderer alone. The first call puts copies in place of the shared ones, named "Skin
    /// (Instance)"; they end with the renderer.
    std::vector<Material*> GetMaterials();
    /// The first of them, or null.
    Material* GetMaterial();

    /// The upright box in the world around what it shows.
    Bounds GetBounds() const;

    /// The enabled renderers, the oldest first.
    static const std::vector<Renderer*>& GetAll();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    std::vector<Ref<Material>> ownMaterials;
};

class MeshRenderer : public Renderer {
    DESCRIBE(MeshRenderer, Renderer)
};

/// Shows a mesh that follows bones.
class SkinnedMeshRenderer : public Renderer {
    DESCRIBE(SkinnedMeshRenderer, Renderer)
public:
    /// In the order in which the mesh counts them.
    std::vector<Ref<SceneObject>> bones;
    Ref<SceneObject> rootBone;
    /// Updates the mesh even while no camera sees it.
    bool alwaysUpdates = false;
};

}  // namespace engine
