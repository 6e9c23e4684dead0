#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class DynamicPointLightInstance;

/// Tells all shaders about the playing point lights, of which they have room for four.
class DynamicPointLightManager : public Component {
    DESCRIBE(DynamicPointLightManager, Component)
public:
    static constexpr size_t kMaxLights = 4;

    /// Null when the program ends.
    static DynamicPointLightManager* Instance();
    static void InitializeInstance() { Instance(); }
    static bool IsInitialized();

    /// A light that finds no free slot is not shown, also not later.
    void Register(DynamicPointLightInstance& light);
    void DeRegister(DynamicPointLightInstance& light);
    void DeRegisterAll() { lights.clear(); }
    /// Publishes the lights.
    void Sim();

    void OnCreated() override;
    void OnLateFrame() override { Sim(); }
    void OnDisabled() override;

private:
    std::vector<Ref<DynamicPointLightInstance>> lights;
};

}  // namespace game
