#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Registers the effect templates of a scene with their pools when it starts.
class FXLib : public Component {
    DESCRIBE(FXLib, Component)
public:
    /// The pools are destroyed with the level.
    bool temporary = true;
    /// Destroys the object afterwards.
    bool destroy = false;

    std::vector<Ref<SceneObject>> fxParticleList;
    std::vector<Ref<SceneObject>> fxTrailList;
    std::vector<Ref<SceneObject>> fxLightList;
    std::vector<Ref<SceneObject>> projectilePrefabList;
    /// The number of copies of each template. Particles are copied on demand.
    int fxTrailRegisterCount = 1;
    int fxLightRegisterCount = 1;
    int projectilePrefabRegisterCount = 1;

    void RegisterAll();
    void OnStarted() override;
};

}  // namespace game
