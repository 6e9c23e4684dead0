#pragma once

#include "characters/navigation/NavmeshCut.h"

namespace game {

/// An area that the navigation mesh is built through, and that is closed when the level starts. The NavmeshCut beside
/// it gives the shape; one that is added here covers the object's collider.
class PermeableObstacle : public Component {
    DESCRIBE(PermeableObstacle, Component)
public:
    Ref<SceneObject> renderOnlyDuringNavGeneration;

    /// The enabled ones.
    static const std::vector<Ref<PermeableObstacle>>& sAllObstacles();
    static void SetAllPermeable(bool isPermeable);
    void SetPermeable(bool isPermeable);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnLevelStart(const LevelStartEvent&);

    Ref<NavmeshCut> _graphUpdate;
};

}  // namespace game
