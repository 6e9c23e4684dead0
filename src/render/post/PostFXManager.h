#pragma once

#include "engine/stage/cameras/Camera.h"
#include "render/post/ImagePass.h"
#include "shell/performance/PerformanceInfo.h"

#include <set>

namespace game {

ENUM(POSTFX_GAUSSIAN_BLUR_DIRECTION, HORIZONTAL = 0, VERTICAL = 1)
/// Also the pass of the blur shader.
ENUM(POSTFX_GUASSIAN_BLUR_MODE, TAP_3 = 0, TAP_3_RAMP = 1, TAP_7 = 2, TAP_7_RAMP = 3)

/// Owns the materials and textures of the full-screen effects, and composes each image of the main camera from those
/// that are active. A scene's PostFXInit chooses them; the render settings give them their values.
class PostFXManager {
public:
    PostFXManager();
    static PostFXManager& Instance();

    /// Makes exactly these effects the active ones. Any quality but Medium and High switches all off.
    void Init(Camera* camera, ePOSTFX_QUALITY quality, const std::vector<ePOSTFX>& newPostFX);
    bool IsActive(ePOSTFX postfx) const { return CurrentPostFX.contains(postfx); }
    bool DoPostFX() const { return !_paused && !CurrentPostFX.empty(); }
    /// Draws an image of the camera with the active effects, or else as it is.
    void PostRender(const Camera& camera, const Texture& src, RenderTexture& dst);
    void Pause() { _paused = true; }
    void Resume() { _paused = false; }
    /// Tears all effects down, freeing their textures.
    void Release();

    void SetBloomColors(const Colour& bloomColor, const Colour& bloomOverbrightColor);
    void SetBloomRamp(float bloomRamp) { bloom.ramp = bloomRamp; }
    void SetBloomBlur(float bloomBlur) { bloom.sigma = bloomBlur; }
    void SetBloomIntensity(float intensity) { bloom.intensity = intensity; }
    void SetVignetteIntensity(float intensity) { vignette.intensity = intensity; }
    void SetVignetteColor(const Colour& color) { vignette.colour = color; }
    void SetVignette2(Texture* mask, const Colour& maskColor, const Colour& brightColor, float brightIntensity,
                      float darkIntensity);
    void SetWarpIntensity(const Vec2& intensity) { warp.intensity = intensity; }
    void SetToneMappingTargetBrightness(float target) { toneMap.targetBrightness = target; }
    void SetToneMappingResponsiveness(float target) { toneMap.responsiveness = target; }
    void SetColorGradeTexture(Texture* colourGradeTexture) { _ColorGradeTexture = colourGradeTexture; }
    void SetRadialBlur(float sampleDist, float sampleStrength);
    /// Centres the radial blur where the camera sees the target now. Nulls switch it off.
    void SetRadialTarget(Camera* camera, SceneObject* target);

    /// The weights of the middle tap and of those on each side of it.
    static Vec4 GenerateGaussianBlurKernel(POSTFX_GUASSIAN_BLUR_MODE mode, float sigma);
    const Material& GetCompositeMaterial() const { return *_CompositeMaterial; }

    /// Multiplies the step between the taps of a blur.
    float _GBlurModifier = 1;

private:
    using Chain = std::vector<Ref<RenderTexture>>;

    void InitEffect(ePOSTFX postfx);
    void InitVignette();
    void InitWarp();
    void DestroyEffect(ePOSTFX postfx);
    void EnablePostFX(ePOSTFX postfx, bool enabled);
    void EnableMaterialKeyword(ePOSTFX postfx, bool enabled);

    void GaussianBlur(POSTFX_GAUSSIAN_BLUR_DIRECTION dir, POSTFX_GUASSIAN_BLUR_MODE mode, const Texture& src,
                      RenderTexture& dst, float sigma, float ramp = 1);
    void RenderBloom(const Texture& src);
    void RenderToneMap(const Texture& src);
    void RenderVignettes();
    void RenderWarp(const Camera& camera);
    void RenderRadialBlur(const Texture& src);

    bool _paused = false;
    std::set<ePOSTFX> CurrentPostFX;
    ePOSTFX_QUALITY Quality = ePOSTFX_QUALITY::Medium;
    Ref<Material> _CompositeMaterial;
    Ref<Material> _GaussianBlurMaterial;
    Ref<Texture> _ColorGradeTexture;

    struct Bloom {
        Colour colour = Colour::black;
        Colour overbrightColour = Colour::black;
        float intensity = 1;
        float ramp = 1;
        float sigma = 1;
        Chain textures;
    } bloom;

    struct ToneMap {
        float targetBrightness = 0.4f;
        /// The exposure factor, which follows the picture by the responsiveness in each frame.
        float currentBrightness = 0.4f;
        float responsiveness = 0.1f;
        Chain textures;
    } toneMap;

    struct Vignette {
        Ref<Texture> mask;
        float intensity = 1;
        Colour colour = Colour::white;
    } vignette;

    struct Vignette2 {
        Ref<Texture> mask;
        Colour maskColour = Colour::black;
        Colour brightColour = Colour::white;
        float brightIntensity = 1;
        float darkIntensity = 1;
    } vignette2;

    struct Warp {
        Vec2 intensity{0};
        Ref<Camera> camera;
        Ref<RenderTexture> texture;
    } warp;

    struct RadialBlur {
        Vec2 centre{0.5f};
        float sampleDist = 0;
        float sampleStrength = 0;
        Ref<Camera> camera;
        Ref<SceneObject> target;
        Ref<Material> material;
        /// The downsampled image, then the blurred one.
        Chain textures;
    } radialBlur;
};

/// Hands each image of the camera beside it to the PostFXManager.
class PostFXManagerTrigger : public Component, public ImageEffect {
    DESCRIBE(PostFXManagerTrigger, Component)
public:
    void OnStarted() override;
    void OnImage(RenderTexture& source, RenderTexture& destination) override;
};

}  // namespace game
