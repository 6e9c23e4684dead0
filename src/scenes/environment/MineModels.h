#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"
#include "scenes/environment/EnvironmentModelManager.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace game {

/// Shows the warehouse of the mine's level.
class WareHouseComponent : public EnvironmentModelComponent {
    DESCRIBE(WareHouseComponent, EnvironmentModelComponent)
public:
    void OnMineLevelChanged(int32_t level) override;

private:
    Task LoadModel(int32_t level);

    Ref<SceneObject> modelObj;
    TaskHandle loading;
};

/// Paints the two side roads of the mine as open or closed.
class MineRoadComponent : public EnvironmentModelComponent {
    DESCRIBE(MineRoadComponent, EnvironmentModelComponent)
public:
    Ref<Renderer> Render;
    Ref<Material> OpenMat;
    Ref<Material> CloseMat;
    /// The ground.
    Ref<Material> DimianMat;

    void OnMineLevelChanged(int32_t level) override;
};

}  // namespace game
