/*
 * Before each shot, gives the shaders the matrix from camera to world space, the inverse of the
 * camera's own.
 */
#include "render/particles/ParticleHeightFade.h"

#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Rendering.h"

namespace game {

DESCRIBE_MEMBERS(ParticleHeightFade)
DESCRIBE_MEMBERS(ParticleProfile)

void ParticleHeightFade::OnBeforeShot(const Camera& camera) {
    GetRendering().shaderValues.Set("_Camera2World", glm::inverse(camera.GetWorldToCamera()));
}

}  // namespace game
