#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Registers the effect templates of a scene with their pools when it starts.
class FXLib : public Component {
    DESCRIBE(FXLib, Component)
public:
    /// The pools go with the level.
    bool temporary = true;
    /// Its object is destroyed afterwards.
    bool destroy = false;

    std::vector<Ref<SceneObject>> fxParticleList;
    std::vector<Ref<SceneObject>> fxTrailList;
    std::vector<Ref<SceneObject>> fxLightList;
    std::vector<Ref<SceneObject>> projectilePrefabList;
    /// How many copies of each are made. Particles are copied on demand.
    int fxTrailRegisterCount = 1;
    int fxLightRegisterCount = 1;
    int projectilePrefabRegisterCount = 1;

    void RegisterAll();
    void OnStarted() override;
};

}  // namespace game
