#pragma once

#include "characters/navigation/NavmeshCut.h"

namespace game {

/// An area that is walkable while the navigation mesh is built, and closed when the level starts. The NavmeshCut on its
/// object defines the shape; if there is none, one is added that covers the object's collider.
class PermeableObstacle : public Component {
    DESCRIBE(PermeableObstacle, Component)
public:
    Ref<SceneObject> renderOnlyDuringNavGeneration;

    /// All enabled obstacles.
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
