/*
 * Draws the scene a second time through a camera of its own, mirrored at a plane just above the
 * ground, and blurs the result for the shaders. Init builds the camera, the blur material and
 * three textures sized by the quality. Render then sets the camera up from the scene camera,
 * draws, blurs in two passes and publishes the last texture. currentQuality tells whether the
 * textures exist: Render does nothing while it is kOff, and a change of quality frees the old
 * textures first.
 */
#include "render/post/PlanarReflectionManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Rendering.h"
#include "render/post/ImagePass.h"

namespace game {

using namespace QZ;

/// The mirror lies a little above the ground, so that the ground itself isn't reflected.
constexpr float kClipPlaneOffset = 0.07f;

static Global<PlanarReflectionManager> instance;

/// A projection whose near plane is the given plane of the camera's space, which cuts off what lies behind the mirror.
static Mat4 ObliqueProjection(const Mat4& projection, const Vec4& plane) {
    // The near plane is where z + w = 0 in clip space, so the third and fourth rows must add up to
    // a multiple of the mirror plane. The factor is chosen for one far corner: w is 1 there and z
    // becomes 2 - 1 = 1, which keeps it on the far plane. The transposing is needed because glm
    // indexes columns.
    const Vec4 farCorner = glm::inverse(projection) * Vec4(glm::sign(Vec2(plane)), 1, 1);
    Mat4 rows = glm::transpose(projection);
    rows[2] = plane * (2 / glm::dot(plane, farCorner)) - rows[3];
    return glm::transpose(rows);
}

PlanarReflectionManager& PlanarReflectionManager::Instance() {
    return *instance;
}

bool PlanarReflectionManager::Initilized() {
    return instance.Exists();
}

void PlanarReflectionManager::Setup() {
    if (!m_blurMaterial) m_blurMaterial = &MakeMaterial("QZG/Effects/ReflectionBlur");
    if (m_ReflectionCamera) return;
    SceneObject& eye = SceneObject::Create("Mirror Reflection Camera");
    eye.KeepAcrossLevels();
    m_ReflectionCamera = &eye.Add<Camera>();
    m_ReflectionCamera->SetEnabled(false);
}

void PlanarReflectionManager::Init(int quality, uint32_t reflectedLayerMask) {
    Setup();
    // Stored before the quality is compared, so that new layers take effect even when the textures
    // can stay.
    m_layerMask = reflectedLayerMask | GetLayerMask({PlanarReflectionOnlyLayer});
    if (quality == currentQuality) return Debug::Log("PlanarReflectionManager: No quality change {0}", quality);
    DeInit();
    if (reflectedLayerMask == 0 || (quality != 0 && quality != 1)) return Debug::Log("PlanarReflectionManager: Off");
    Debug::Log("PlanarReflectionManager: Init {0}", quality);
    InitQuality(quality);
}

void PlanarReflectionManager::InitQuality(int quality) {
    // Quality 0 gives 256 x 128 with blur textures of 128 x 64, quality 1 twice that in each
    // direction.
    const int width = quality == 0 ? 256 : 512;
    const int height = width / 2;
    m_renderTexture = &NewAsset<RenderTexture>("PlanarReflectionTexture", width, height);
    m_blurTexture1 = &NewAsset<RenderTexture>("PlanarReflectionBlur1", width / 2, height / 2);
    m_blurTexture2 = &NewAsset<RenderTexture>("PlanarReflectionBlur2", width / 2, height / 2);
    currentQuality = quality;
}

void PlanarReflectionManager::DeInit() {
    if (currentQuality == kOff) return;
    Debug::Log("PlanarReflectionManager: DeInit {0}", currentQuality);
    for (const auto& texture : {m_renderTexture, m_blurTexture1, m_blurTexture2}) Destroy(texture.Get());
    currentQuality = kOff;
}

void PlanarReflectionManager::Release() {
    DeInit();
    // Emptying the reference lets the next Setup create a new camera.
    if (const auto camera = std::exchange(m_ReflectionCamera, nullptr)) Destroy(&camera->GetSceneObject());
}

void PlanarReflectionManager::SetPlanarReflectionRamp(float ramp) {
    if (m_blurMaterial) m_blurMaterial->Set("_Ramp", ramp);
}

void PlanarReflectionManager::Render(const Camera* sceneCamera) {
    if (currentQuality == kOff || m_paused || !sceneCamera) return;
    Mirror(*sceneCamera);
    Rendering& rendering = GetRendering();
    const int pixelLights = std::exchange(rendering.pixelLights, 0);
    // Mirroring reverses the winding of the triangles, so their front faces would otherwise count
    // as backs.
    rendering.showsBacks = true;
    m_ReflectionCamera->Render();
    rendering.showsBacks = false;
    rendering.pixelLights = pixelLights;
    m_ReflectionCamera->GetSceneObject().SetPosition(sceneCamera->GetSceneObject().GetPosition());
    Blur();
    rendering.shaderValues.Set("_PlanarReflectionTex", m_blurTexture2.Get());
}

void PlanarReflectionManager::Mirror(const Camera& sceneCamera) {
    Camera& camera = *m_ReflectionCamera;
    camera.SetView(sceneCamera);
    camera.aspect = sceneCamera.GetAspect();
    camera.clearMode = m_clearMode == eCLEAR_MODE::Skybox ? ClearMode::Skybox : ClearMode::Colour;
    camera.background = m_backgroundColor;
    camera.cullingMask = m_layerMask;
    camera.replacementShader = "QZG/Effects/ReflectionReplacement";
    camera.target = m_renderTexture;

    // Maps y to 0.14 - y: a point at 1 goes to -0.86, and one at 0.07 stays where it is.
    const Mat4 reflection = ToMatrix({0, 2 * kClipPlaneOffset, 0}, Quat(1, 0, 0, 0), {1, -1, 1});
    const Mat4 view = sceneCamera.GetWorldToCamera() * reflection;
    // The plane is taken into the mirrored view's space, with its normal towards what lies above
    // the mirror, the side that is kept.
    const Vec3 point = view * Vec4(0, kClipPlaneOffset, 0, 1);
    const Vec3 normal = Normalize(Vec3(view * Vec4(worldUp, 0)));
    camera.worldToCamera = view;
    camera.projection = ObliqueProjection(sceneCamera.GetProjection(), Vec4(normal, -glm::dot(point, normal)));

    const SceneObject& viewer = sceneCamera.GetSceneObject();
    camera.GetSceneObject().SetPosition(reflection * Vec4(viewer.GetPosition(), 1));
    camera.GetSceneObject().SetAngles(viewer.GetAngles() * Vec3(0, 1, 1));
}

void PlanarReflectionManager::Blur() {
    m_blurMaterial->Set("_HalfTexelOffset", Vec4(0.5f / float(m_renderTexture->GetWidth()), 0, 0, 0));
    ImagePass{*m_renderTexture, *m_blurTexture1, *m_blurMaterial, 0}.Run();
    // The second pass blurs vertically; at quality 0 its half texel is 0.5 / 64.
    m_blurMaterial->Set("_HalfTexelOffset", Vec4(0, 0.5f / float(m_blurTexture2->GetHeight()), 0, 0));
    ImagePass{*m_blurTexture1, *m_blurTexture2, *m_blurMaterial, 1}.Run();
}

}  // namespace game
