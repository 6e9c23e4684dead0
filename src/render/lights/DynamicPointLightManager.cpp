/*
 * Keeps the registered point lights in a list and packs their colour, position, intensity and
 * fall-off into four shader values, with a light's place in the list as its slot. OnCreated
 * records the manager that Instance() hands out, and Instance() asks the pool singleton for one
 * while none is recorded. OnDisabled drops that record and destroys the manager's object.
 */
#include "render/lights/DynamicPointLightManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Rendering.h"
#include "render/lights/DynamicPointLightInstance.h"
#include "shell/pools/PoolSingleton.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DynamicPointLightManager)

static Global<Ref<DynamicPointLightManager>> instance;

DynamicPointLightManager* DynamicPointLightManager::Instance() {
    return IsInitialized() ? instance->Get() : GetPoolSingleton<DynamicPointLightManager>();
}

bool DynamicPointLightManager::IsInitialized() {
    return bool(*instance);
}

void DynamicPointLightManager::OnCreated() {
    *instance = this;
}

void DynamicPointLightManager::OnDisabled() {
    // A light that registers later in this frame needs a new manager.
    if (*instance == this) *instance = nullptr;
    Destroy(&GetSceneObject());
}

void DynamicPointLightManager::Register(DynamicPointLightInstance& light) {
    if (std::ranges::count(lights, &light) > 0)
        return QZ::Debug::LogWarning("DynamicPointLight trying to register the same light!");
    if (lights.size() == kMaxLights) return QZ::Debug::LogWarning("Too many DynamicPointLights!");
    lights.push_back(&light);
}

void DynamicPointLightManager::DeRegister(DynamicPointLightInstance& light) {
    // Later lights move down one slot, so a slot does not identify a light from frame to frame.
    std::erase(lights, &light);
}

void DynamicPointLightManager::Sim() {
    // A light destroyed without deregistering leaves a null reference, which the loop below would
    // dereference.
    std::erase(lights, nullptr);
    Mat4 colours(0);
    Mat4 positions(0);
    Vec4 intensities(1);
    Vec4 multipliers(0);
    for (int slot = 0; slot < int(lights.size()); ++slot) {
        const DynamicPointLightInstance& light = *lights[slot];
        const Colour colour = light.Gradient.Evaluate(light.GetPhase());
        // The floor of 0.01 keeps the division below finite when the distance is zero or negative.
        const float reach = std::max(light.IntensityFallOffDistance, 0.01f);
        colours[slot] = {colour.r, colour.g, colour.b, colour.a};
        positions[slot] = {light.GetSceneObject().GetPosition(), 0};
        intensities[slot] = light.Intensity.Evaluate(light.GetPhase()) * light.IntensityMultiplier;
        // The multiplier falls with the square of the distance: a distance of 2 gives 25 / 4 =
        // 6.25. Unused slots stay at 0.
        multipliers[slot] = 25 / (reach * reach);
    }
    ShaderValues& globals = GetRendering().shaderValues;
    // Shaders read a light's colour from a column, but its position from a row.
    globals.Set("_QZGPointLightColor", colours);
    globals.Set("_QZGPointLightPosition", glm::transpose(positions));
    globals.Set("_QZGPointLightMultiplier", multipliers);
    globals.Set("_QZGPointLightIntensity", intensities);
}

}  // namespace game
