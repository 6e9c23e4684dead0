#pragma once

#include "shell/util/objects/BaseComponent.h"

namespace engine {
class Mesh;
}

namespace game {

/// Ground that only exists while the navigation mesh is generated, not in the running game.
class AStarPathfindingGenerationTimeGeo : public BaseComponent {
    DESCRIBE(AStarPathfindingGenerationTimeGeo, BaseComponent)
public:
    Ref<Mesh> mesh;

    /// An object that shows the mesh, for the caller to destroy after the scan. Null without a mesh.
    SceneObject* CreateTempGameObject(int obstacleLayer) const;

    /// Removes these components from the scene; their objects stay.
    static void DestroyGenerationTimeGeoObjects();
    /// A new object with this component, for level authors.
    static SceneObject& InitGenerationtimeGeo();
};

}  // namespace game
