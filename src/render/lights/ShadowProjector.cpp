/*
 * Renders the shadow casters into a texture that is handed to the projector's material. OnStarted
 * copies the projector's lens settings to a camera on the same object, so that the image and the
 * projection cover the same space. It needs a projector there, and without one makes neither
 * texture nor camera. OnDestroyed removes the camera first and then the texture.
 */
#include "render/lights/ShadowProjector.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Material.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ShadowProjector, shadowReplaceShader, downSample, layerMask)

void ShadowProjector::OnStarted() {
    auto* projector = GetSceneObject().Get<Projector>();
    if (!projector) return QZ::Debug::LogError("ShadowProjector: {0} has no projector and casts no shadows", GetName());
    const ScreenSize& screen = GetScreenSize();
    // The clamp keeps the shift within what an int allows. A width of 1080 and a downSample of 1
    // give 540, and the lower limit of 1 below keeps the size above zero at large shifts.
    const int shift = std::clamp(downSample, 0, 16);
    _shadowTex =
        &NewAsset<RenderTexture>("Shadows", std::max(screen.width >> shift, 1), std::max(screen.height >> shift, 1));

    auto& camera = GetSceneObject().GetOrAdd<Camera>();
    camera.isOrthographic = projector->isOrthographic;
    camera.orthographicSize = projector->orthographicSize;
    camera.fieldOfView = projector->fieldOfView;
    camera.nearPlane = projector->nearPlane;
    camera.farPlane = projector->farPlane;
    camera.cullingMask = layerMask;
    camera.clearMode = ClearMode::Colour;
    camera.background = Colour::clear;
    camera.replacementShader = shadowReplaceShader;
    camera.target = _shadowTex;

    if (projector->material) projector->material->Set("_ShadowTex", _shadowTex.Get());
    projector->ignoredLayers = layerMask;
    projector->aspect = camera.GetAspect();
}

void ShadowProjector::OnDestroyed() {
    // Without its target it would draw on the screen.
    if (_shadowTex) Destroy(GetSceneObject().Get<Camera>());
    Destroy(_shadowTex.Get());
}

}  // namespace game
