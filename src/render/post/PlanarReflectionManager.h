#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"

namespace engine {
class Camera;
class Material;
class RenderTexture;
}  // namespace engine

namespace game {

/// What the reflection begins with: the background colour, or the scene camera's skybox.
ENUM(eCLEAR_MODE, Color = 0, Skybox = 1)

/// Renders the scene mirrored in the plane y = 0, blurs that, and publishes it to the shaders as
/// "_PlanarReflectionTex". Whoever wants reflections calls Init, then Render before each image of the scene.
class PlanarReflectionManager {
public:
    static constexpr std::string_view PlanarReflectionOnlyLayer = "PlanarReflectionOnly";

    static PlanarReflectionManager& Instance();
    /// True once somebody has asked for the instance.
    static bool Initilized();

    /// Takes the numbers of eREFLECTION_QUALITY. Any but 0 and 1, or an empty mask, switches reflections off.
    void Init(int quality, uint32_t reflectedLayerMask);
    int Quality() const { return currentQuality; }
    void Render(const Camera* sceneCamera);
    void Pause() { m_paused = true; }
    void Resume() { m_paused = false; }
    /// Destroys the camera and the textures, until the next Init.
    void Release();

    /// Ignored before the first Init.
    void SetPlanarReflectionRamp(float ramp);
    void SetBackgroundColor(const Colour& color) { m_backgroundColor = color; }
    void SetClearMode(eCLEAR_MODE mode) { m_clearMode = mode; }

private:
    static constexpr int kOff = -1;

    void Setup();
    void InitQuality(int quality);
    void DeInit();
    void Mirror(const Camera& sceneCamera);
    void Blur();

    int currentQuality = kOff;
    bool m_paused = false;
    uint32_t m_layerMask = ~0u;
    Colour m_backgroundColor = Colour::black;
    eCLEAR_MODE m_clearMode = eCLEAR_MODE::Color;
    Ref<Camera> m_ReflectionCamera;
    Ref<Material> m_blurMaterial;
    Ref<RenderTexture> m_renderTexture;
    Ref<RenderTexture> m_blurTexture1;
    Ref<RenderTexture> m_blurTexture2;
};

}  // namespace game
