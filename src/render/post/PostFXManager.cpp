/*
 * Runs the active full-screen effects on a camera's image and merges them in one composite pass.
 * Init compares the wanted effects with CurrentPostFX and builds or tears down the difference; it
 * also puts a PostFXManagerTrigger on the camera, whose OnImage calls PostRender. There the
 * effects draw the helper textures they need and leave them, with their values, on
 * _CompositeMaterial, which the last pass applies to the image. Keywords on that material tell the
 * shader which effects are on. Bloom has to run before tone mapping, which reads its last texture.
 */
#include "render/post/PostFXManager.h"

#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "shell/performance/PerformanceManager.h"

#include <algorithm>

namespace game {

using namespace QZ;
using Direction = POSTFX_GAUSSIAN_BLUR_DIRECTION;
using BlurMode = POSTFX_GUASSIAN_BLUR_MODE;

DESCRIBE_MEMBERS(PostFXManagerTrigger)

namespace {

/// The texture sizes of an effect.
struct Sizes {
    std::vector<glm::ivec2> medium;
    std::vector<glm::ivec2> high;
};

// Both lists have an even length, so that the alternating directions of RenderBloom come out
// equal: medium blurs once vertically and once horizontally, high three times each.
const Sizes kBloomSizes{{{256, 128}, {256, 128}},
                        {{1024, 512}, {512, 256}, {256, 128}, {256, 128}, {256, 128}, {256, 128}}};
// The last size receives the luminance and is read back pixel by pixel, 16 x 8 = 128 of them; the
// sizes before it just shrink the picture.
const Sizes kToneMapSizes{{{256, 128}, {64, 32}, {16, 8}}, {{512, 256}, {128, 64}, {32, 16}, {16, 8}}};
const Sizes kWarpSizes{{{512, 256}}, {{256, 128}}};
const Sizes kRadialBlurSizes{{{512, 256}, {512, 256}}, {{256, 128}, {256, 128}}};

// Follows the four passes of the blur shader that POSTFX_GUASSIAN_BLUR_MODE numbers from 0 to 3.
constexpr int kLuminancePass = 4;

Global<PostFXManager> instance;

// The caller owns the new textures and has to destroy them. Any quality but High gets the medium
// sizes.
std::vector<Ref<RenderTexture>> MakeTextures(const std::string& name, const Sizes& sizes, ePOSTFX_QUALITY quality) {
    std::vector<Ref<RenderTexture>> textures;
    for (const glm::ivec2& size : quality == ePOSTFX_QUALITY::High ? sizes.high : sizes.medium) {
        textures.push_back(&NewAsset<RenderTexture>(name, size.x, size.y));
    }
    return textures;
}

void DestroyTextures(std::vector<Ref<RenderTexture>>& textures) {
    for (const auto& texture : std::exchange(textures, {})) Destroy(texture.Get());
}

/// What the log calls an effect; empty for one that isn't drawn here.
std::string LogName(ePOSTFX postfx) {
    switch (postfx) {
        case ePOSTFX::None1:
        case ePOSTFX::None2: return "None1 or None2";
        case ePOSTFX::ToneMap: return "Tone Mapping";
        case ePOSTFX::ColorGrade: return "Color Grading";
        case ePOSTFX::RadialBlur: return "Radial Blur";
        case ePOSTFX::FakeVignette: return "";
        default: return ToText(postfx);
    }
}

// The weights add up to 1 and the channels run to 255, so a white picture gives 1 and a pure green
// one 0.587.
float MeanLuminance(const Texture& picture) {
    float sum = 0;
    for (const Texture::Pixel& pixel : picture.GetPixels())
        sum += 0.299f * pixel.red + 0.587f * pixel.green + 0.114f * pixel.blue;
    return sum / 255 / float(picture.GetWidth() * picture.GetHeight());
}

}  // namespace

PostFXManager::PostFXManager() {
    _GaussianBlurMaterial = &MakeMaterial("QZG/Effects/GaussianBlur");
    _CompositeMaterial = &MakeMaterial("QZG/Effects/PostFXComposite");
    Debug::Log("PostFXManager: FOUND SHADER in INITBASE!!!");
    // Starts each effect with its _OFF keyword, so that from here on the set holds one of the two
    // for each of them.
    for (const auto& member : NamesOf(ePOSTFX()).Members()) EnableMaterialKeyword(ePOSTFX(member.value), false);
}

PostFXManager& PostFXManager::Instance() {
    return *instance;
}

void PostFXManager::Init(Camera* camera, ePOSTFX_QUALITY quality, const std::vector<ePOSTFX>& newPostFX) {
    if (!camera) return Debug::LogWarning("Couldn't init PostFX as we don't have a camera");
    // The texture sizes depend on the quality, so a change rebuilds the effects. Quality must be
    // set before InitEffect, which sizes the textures by it.
    if (quality != Quality) Release();
    Quality = quality;
    SceneObject& eye = camera->GetSceneObject();
    if (newPostFX.empty() || (quality != ePOSTFX_QUALITY::Medium && quality != ePOSTFX_QUALITY::High)) {
        Destroy(eye.Get<PostFXManagerTrigger>());
        return Release();
    }
    eye.GetOrAdd<PostFXManagerTrigger>();
    // Effects that stay active keep their textures and state. With Bloom and Warp active and Bloom
    // and Vignette wanted, Warp is destroyed, Vignette is set up and Bloom isn't touched.
    for (const auto& member : NamesOf(ePOSTFX()).Members()) {
        const auto postfx = ePOSTFX(member.value);
        const bool isWanted = std::ranges::count(newPostFX, postfx) > 0;
        if (IsActive(postfx) && !isWanted) DestroyEffect(postfx);
        if (!IsActive(postfx) && isWanted) InitEffect(postfx);
    }
}

// Ends because DestroyEffect takes the effect out of CurrentPostFX before anything else, even one
// that it doesn't know how to destroy.
void PostFXManager::Release() {
    while (!CurrentPostFX.empty()) DestroyEffect(*CurrentPostFX.begin());
}

void PostFXManager::InitEffect(ePOSTFX postfx) {
    EnablePostFX(postfx, true);
    if (LogName(postfx).empty()) return Debug::LogError("Don't know how to init postfx {0}", ToText(postfx));
    Debug::Log("PostFXManager: Initing {0}", LogName(postfx));
    switch (postfx) {
        case ePOSTFX::Bloom: bloom.textures = MakeTextures("Bloom", kBloomSizes, Quality); break;
        case ePOSTFX::Vignette: InitVignette(); break;
        case ePOSTFX::Vignette2: Debug::Log("PostFXManager: INIT VIGNETTE2"); break;
        case ePOSTFX::Warp: InitWarp(); break;
        case ePOSTFX::ToneMap: toneMap.textures = MakeTextures("ToneMap", kToneMapSizes, Quality); break;
        case ePOSTFX::RadialBlur:
            radialBlur.material = &MakeMaterial("QZG/Effects/RadialBlur");
            radialBlur.textures = MakeTextures("RadialBlur", kRadialBlurSizes, Quality);
            // EnablePostFX has just switched the keyword on; without a target it has to be off
            // again.
            SetRadialTarget(nullptr, nullptr);
            break;
        default: break;
    }
}

void PostFXManager::InitVignette() {
    Debug::Log("PostFXManager: INIT VIGNETTE");
    vignette.mask = LoadAsset<Texture>("Rendering/Textures/VignetteMask");
    Debug::Log("{0} {1}", vignette.mask ? vignette.mask->GetName() : "No mask for", _CompositeMaterial->GetName());
    // Set once here, since RenderVignettes passes on just the intensity and the colour.
    _CompositeMaterial->Set("_VignetteTex", vignette.mask);
    // An intensity given before this is lost, so SetVignetteIntensity has to follow.
    vignette.intensity = 0;
}

void PostFXManager::InitWarp() {
    warp.texture = MakeTextures("WarpRenderTexture", kWarpSizes, Quality).front();
    SceneObject& eye = SceneObject::Create("Warp Camera");
    eye.KeepAcrossLevels();
    warp.camera = &eye.Add<Camera>();
    warp.camera->SetEnabled(false);
    warp.camera->target = warp.texture;
    // Grey shifts no pixel.
    warp.camera->background = Colour::grey;
}

void PostFXManager::DestroyEffect(ePOSTFX postfx) {
    EnablePostFX(postfx, false);
    if (LogName(postfx).empty()) return Debug::LogError("Don't know how to destroy postfx {0}", ToText(postfx));
    Debug::Log("PostFXManager: Destroying {0}", LogName(postfx));
    switch (postfx) {
        case ePOSTFX::Bloom: DestroyTextures(bloom.textures); break;
        case ePOSTFX::Vignette:
            Debug::Log("PostFXManager: Destroy VIGNETTE");
            // The mask was loaded, not made here, so it is given up instead of destroyed.
            if (const auto mask = std::exchange(vignette.mask, nullptr)) mask->GiveUp();
            break;
        case ePOSTFX::Vignette2:
            Debug::Log("PostFXManager: Destroy VIGNETTE2");
            // Also forgets the values, so SetVignette2 has to be called again for the effect to
            // get them back.
            vignette2 = {};
            break;
        case ePOSTFX::Warp:
            Destroy(warp.texture.Get());
            if (warp.camera) Destroy(&warp.camera->GetSceneObject());
            break;
        case ePOSTFX::ToneMap: DestroyTextures(toneMap.textures); break;
        case ePOSTFX::ColorGrade: _ColorGradeTexture = nullptr; break;
        case ePOSTFX::RadialBlur:
            Destroy(radialBlur.material.Get());
            DestroyTextures(radialBlur.textures);
            // Resets distance and strength to 0, so the blur stays off after a new start until
            // SetRadialBlur is called.
            radialBlur = {};
            break;
        default: break;
    }
}

void PostFXManager::EnablePostFX(ePOSTFX postfx, bool enabled) {
    if (enabled) CurrentPostFX.insert(postfx);
    else CurrentPostFX.erase(postfx);
    EnableMaterialKeyword(postfx, enabled);
}

void PostFXManager::EnableMaterialKeyword(ePOSTFX postfx, bool enabled) {
    // For Bloom, switching on replaces QZG_POSTFX_COMPOSITE_BLOOM_OFF by
    // QZG_POSTFX_COMPOSITE_BLOOM_ON.
    const std::string keyword = "QZG_POSTFX_COMPOSITE_" + ToUpper(ToText(postfx));
    _CompositeMaterial->keywords.erase(keyword + (enabled ? "_OFF" : "_ON"));
    _CompositeMaterial->keywords.insert(keyword + (enabled ? "_ON" : "_OFF"));
}

void PostFXManager::SetBloomColors(const Colour& bloomColor, const Colour& bloomOverbrightColor) {
    bloom.colour = bloomColor;
    bloom.overbrightColour = bloomOverbrightColor;
}

void PostFXManager::SetVignette2(Texture* mask, const Colour& maskColor, const Colour& brightColor,
                                 float brightIntensity, float darkIntensity) {
    vignette2 = {mask, maskColor, brightColor, brightIntensity, darkIntensity};
}

void PostFXManager::SetRadialBlur(float sampleDist, float sampleStrength) {
    radialBlur.sampleDist = sampleDist;
    radialBlur.sampleStrength = sampleStrength;
}

void PostFXManager::SetRadialTarget(Camera* camera, SceneObject* target) {
    radialBlur.camera = camera;
    radialBlur.target = target;
    // Computed once, so the centre doesn't follow a target or camera that moves; call again for
    // that.
    if (camera && target) radialBlur.centre = camera->WorldToViewport(target->GetPosition());
    EnableMaterialKeyword(ePOSTFX::RadialBlur, camera && target && IsActive(ePOSTFX::RadialBlur));
}

void PostFXManager::PostRender(const Camera& camera, const Texture& src, RenderTexture& dst) {
    if (!DoPostFX()) return dst.Draw(src);
    if (IsActive(ePOSTFX::Bloom)) RenderBloom(src);
    // The luminance pass samples the last bloom texture, which exists just while Bloom is active.
    // Without it the exposure isn't updated.
    if (IsActive(ePOSTFX::Bloom) && IsActive(ePOSTFX::ToneMap)) RenderToneMap(src);
    RenderVignettes();
    if (IsActive(ePOSTFX::Warp)) RenderWarp(camera);
    if (IsActive(ePOSTFX::ColorGrade)) _CompositeMaterial->Set("_ColorGradeTex", _ColorGradeTexture);
    if (IsActive(ePOSTFX::RadialBlur)) RenderRadialBlur(src);
    ImagePass{src, dst, *_CompositeMaterial}.Run();
}

void PostFXManager::RenderBloom(const Texture& src) {
    const Chain& chain = bloom.textures;
    GaussianBlur(Direction::VERTICAL, BlurMode::TAP_7_RAMP, src, *chain.front(), bloom.sigma, bloom.ramp);
    for (size_t i = 1; i < chain.size(); ++i) {
        const Direction direction = i % 2 == 1 ? Direction::HORIZONTAL : Direction::VERTICAL;
        GaussianBlur(direction, BlurMode::TAP_7, *chain[i - 1], *chain[i], bloom.sigma);
    }
    Material& composite = *_CompositeMaterial;
    composite.Set("_BloomTex", chain.back().Get());
    composite.Set("_PostFXBloomColor", bloom.colour);
    composite.Set("_PostFXBloomIntensity", bloom.intensity);
    composite.Set("_OrignScreenColor", bloom.overbrightColour);
    composite.Set("_PostFXVignetteColor", vignette.colour);
}

void PostFXManager::GaussianBlur(Direction dir, BlurMode mode, const Texture& src, RenderTexture& dst, float sigma,
                                 float ramp) {
    Material& blur = *_GaussianBlurMaterial;
    // One texel of the source, not of the destination: a 1024 x 512 source gives a horizontal step
    // of 1 / 1024, times _GBlurModifier.
    const Vec2 texel = _GBlurModifier / Vec2(src.GetWidth(), src.GetHeight());
    blur.Set("_BlurKernel", GenerateGaussianBlurKernel(mode, sigma));
    blur.Set("_StepSize", dir == Direction::HORIZONTAL ? Vec4(texel.x, 0, 0, 0) : Vec4(0, texel.y, 0, 0));
    if (mode == BlurMode::TAP_3_RAMP || mode == BlurMode::TAP_7_RAMP) blur.Set("_Ramp", ramp);
    ImagePass{src, dst, blur, int(mode)}.Run();
}

Vec4 PostFXManager::GenerateGaussianBlurKernel(BlurMode mode, float sigma) {
    // Medium quality has fewer passes, and makes up for them with a wider kernel.
    const EnvironmentInfo* environment = PerformanceManager::Instance().FlowEnvironmentInfo();
    if (environment && environment->postFXQuality == ePOSTFX_QUALITY::Medium) sigma *= 1.8f;
    Vec4 weights(1, 0, 0, 0);
    // Leaves the middle tap alone, and avoids dividing by 0 below.
    if (sigma == 0) return weights;
    const int sideTaps = mode == BlurMode::TAP_7 || mode == BlurMode::TAP_7_RAMP ? 3 : 1;
    for (int tap = 1; tap <= sideTaps; ++tap) weights[tap] = std::exp(-float(tap * tap) / (2 * sigma * sigma));
    // Dividing by the sum, with the side taps counted twice, keeps the brightness. For seven taps
    // and sigma 1 the raw weights 1, 0.607, 0.135 and 0.011 become about 0.399, 0.242, 0.054 and
    // 0.004.
    return weights / (weights.x + 2 * (weights.y + weights.z + weights.w));
}

void PostFXManager::RenderToneMap(const Texture& src) {
    const Chain& chain = toneMap.textures;
    const Texture* smallest = &src;
    // Stops one short of the end: at medium the image shrinks to 256 x 128 and then 64 x 32, and
    // the luminance pass below fills the 16 x 8 texture.
    for (size_t i = 0; i + 1 < chain.size(); ++i) {
        chain[i]->Draw(*smallest);
        smallest = chain[i].Get();
    }
    // The luminance pass belongs to the blur shader, so the bloom goes on that material as well.
    _GaussianBlurMaterial->Set("_BloomTex", bloom.textures.back().Get());
    _GaussianBlurMaterial->Set("_PostFXBloomColor", bloom.colour);
    ImagePass{*smallest, *chain.back(), *_GaussianBlurMaterial, kLuminancePass}.Run();

    // One black frame would make the exposure infinite for good.
    if (const float luminance = MeanLuminance(*chain.back()); luminance > 0) {
        // At the defaults a luminance of 0.5 asks for 0.4 / 0.5 = 0.8, and the factor moves a
        // tenth of the way, from 0.4 to 0.44.
        toneMap.currentBrightness =
            Lerp(toneMap.currentBrightness, toneMap.targetBrightness / luminance, toneMap.responsiveness);
    }
    _CompositeMaterial->Set("_PostFXToneMapping", toneMap.currentBrightness);
}

void PostFXManager::RenderVignettes() {
    Material& composite = *_CompositeMaterial;
    if (IsActive(ePOSTFX::Vignette)) {
        composite.Set("_PostFXVignetteIntensity", vignette.intensity);
        composite.Set("_PostFXVignetteColor", vignette.colour);
    }
    if (IsActive(ePOSTFX::Vignette2)) {
        composite.Set("_Vignette2MaskTex", vignette2.mask);
        composite.Set("_Vignette2DarkIntensity", vignette2.darkIntensity);
        composite.Set("_Vignette2BrightIntensity", vignette2.brightIntensity);
        composite.Set("_Vignette2MaskColor", vignette2.maskColour);
        composite.Set("_Vignette2BrightColor", vignette2.brightColour);
    }
}

void PostFXManager::RenderWarp(const Camera& camera) {
    Camera& eye = *warp.camera;
    // Copied for each image, so that the warp texture lines up with the picture it distorts.
    eye.GetSceneObject().SetPosition(camera.GetSceneObject().GetPosition());
    eye.GetSceneObject().SetRotation(camera.GetSceneObject().GetRotation());
    eye.aspect = camera.GetAspect();
    eye.fieldOfView = camera.fieldOfView;
    eye.nearPlane = camera.nearPlane;
    eye.farPlane = camera.farPlane;

    // The scene comes first, so that it hides the distorting objects behind it.
    eye.cullingMask = camera.cullingMask;
    eye.clearMode = ClearMode::Colour;
    eye.replacementShader = "QZG/Effects/WarpReplacement";
    eye.Render();

    eye.cullingMask = GetLayerMask({"Warp"});
    // Clearing here would throw away the depth that the first drawing left.
    eye.clearMode = ClearMode::Nothing;
    eye.replacementShader.clear();
    eye.Render();

    _CompositeMaterial->Set("_WarpTex", warp.texture.Get());
    _CompositeMaterial->Set("_PostFXWarpIntensity", Vec4(warp.intensity, 0, 0));
}

void PostFXManager::RenderRadialBlur(const Texture& src) {
    Material& composite = *_CompositeMaterial;
    // Set first, so that the returns below leave a strength of 0 rather than that of an earlier
    // image.
    composite.Set("_RadialSampleStrength", 0);
    if (!radialBlur.camera || !radialBlur.target) return;
    RenderTexture& base = *radialBlur.textures.front();
    RenderTexture& blurred = *radialBlur.textures.back();
    const Vec4 centre(radialBlur.centre, 0, 0);
    composite.Set("_RadialCenter", centre);
    composite.Set("_RadialBlurTex", &blurred);
    if (radialBlur.sampleDist <= 0 || radialBlur.sampleStrength <= 0) return;
    radialBlur.material->Set("_RadialSampleDist", radialBlur.sampleDist);
    radialBlur.material->Set("_RadialCenter", centre);
    base.Draw(src);
    ImagePass{base, blurred, *radialBlur.material}.Run();
    composite.Set("_RadialSampleStrength", radialBlur.sampleStrength);
}

void PostFXManagerTrigger::OnStarted() {
    // Objects on this layer are meant for the warp texture, so the camera leaves them out of the
    // picture itself. RenderWarp copies this mask, so its first drawing leaves them out too.
    if (auto* camera = GetSceneObject().Get<Camera>()) camera->cullingMask &= ~GetLayerMask({"Warp"});
}

void PostFXManagerTrigger::OnImage(RenderTexture& source, RenderTexture& destination) {
    PostFXManager::Instance().PostRender(*GetSceneObject().Get<Camera>(), source, destination);
}

}  // namespace game
