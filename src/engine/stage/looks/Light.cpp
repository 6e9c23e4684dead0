/*
 * Keeps a global list of the enabled lights: OnEnabled appends and OnDisabled erases, so it stays
 * in the order of enabling. GetAll hands out the list itself.
 */
#include "engine/stage/looks/Light.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace engine {

DESCRIBE_MEMBERS(Light, kind, colour, intensity, castsShadows, cullingMask)

static Global<std::vector<Light*>> enabledLights;

const std::vector<Light*>& Light::GetAll() {
    return *enabledLights;
}

void Light::OnEnabled() {
    enabledLights->push_back(this);
}

void Light::OnDisabled() {
    std::erase(*enabledLights, this);
}

}  // namespace engine
