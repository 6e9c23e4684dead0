/*
 * Keeps the enabled projectors in a list for others to read; one that is switched off and on again
 * moves to its end.
 */
#include "engine/stage/cameras/Projector.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Material.h"

namespace engine {

DESCRIBE_MEMBERS(Projector, material, fieldOfView, isOrthographic, orthographicSize, nearPlane, farPlane, aspect,
                 ignoredLayers)

static Global<std::vector<Projector*>> enabledProjectors;

// The list itself and not a copy: it changes when a projector is switched on or off.
const std::vector<Projector*>& Projector::GetAll() {
    return *enabledProjectors;
}

void Projector::OnEnabled() {
    enabledProjectors->push_back(this);
}

void Projector::OnDisabled() {
    std::erase(*enabledProjectors, this);
}

}  // namespace engine
