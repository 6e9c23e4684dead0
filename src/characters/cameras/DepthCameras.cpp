/*
 * Draws the scene for shaders into one small shared texture. One component directs its object's
 * camera there and publishes the texture and the near and far distance as shader values; another
 * creates a child camera with the same view and gives it that component. The probe only holds
 * data.
 */
#include "characters/cameras/DepthCameras.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/looks/Rendering.h"

namespace game {

DESCRIBE_MEMBERS(GetCameraDepth, replaceShader, depthScale, depthCameraNearMove)
DESCRIBE_MEMBERS(CameraByWater, shader, toWaterlayer)
DESCRIBE_MEMBERS(CubemapProbe, resolution, desaturate, targetCubemap)

static Global<Ref<RenderTexture>> depthTexture;

RenderTexture& GetCameraDepth::DepthTexture() {
    const auto screen = GetScreenSize();
    // Created on first use with the screen size of that moment: 1920 by 1080 gives 480 by 270. A
    // later change of the screen doesn't resize it.
    if (!*depthTexture) *depthTexture = &NewAsset<RenderTexture>("Depth", screen.width / 4, screen.height / 4);
    return **depthTexture;
}

void GetCameraDepth::OnCreated() {
    // Has to be set first, because the Replace methods below use it.
    depthCamera = &GetSceneObject().GetOrAdd<Camera>();
    if (!replaceShader.empty()) ReplaceDepthShader(replaceShader);
    ReplaceDepthCameraNearMove(depthCameraNearMove);
    ReplaceDepthScale(depthScale);
    depthCamera->target = &DepthTexture();
    GetRendering().shaderValues.Set("_DepthTexture", Ref<Texture>(&DepthTexture()));
}

void GetCameraDepth::ReplaceDepthShader(const std::string& shader) {
    replaceShader = shader;
    depthCamera->replacementShader = shader;
}

void GetCameraDepth::ReplaceDepthScale(float scale) {
    GetRendering().shaderValues.Set("_DepthShaderCameraFar", depthCamera->farPlane * scale);
}

void GetCameraDepth::ReplaceDepthCameraNearMove(float nearMove) {
    depthCameraNearMove = nearMove;
    GetRendering().shaderValues.Set("_DepthShaderCameraNear", depthCamera->nearPlane + nearMove);
}

void CameraByWater::OnStarted() {
    const auto* camera = GetSceneObject().Get<Camera>();
    if (!camera) return;
    SceneObject& child = SceneObject::Create("DepthCamera", &GetSceneObject());
    auto& copy = child.Add<Camera>();
    copy.SetView(*camera);
    copy.depth = camera->depth;
    copy.clearMode = ClearMode::Colour;
    copy.background = Colour::black;
    copy.cullingMask = toWaterlayer;
    // The camera is already on the child, so GetCameraDepth takes that one instead of adding its
    // own. The shader comes after Add, since it needs the camera that OnCreated finds.
    child.Add<GetCameraDepth>().ReplaceDepthShader(shader);
}

}  // namespace game
