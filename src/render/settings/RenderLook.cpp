/*
 * Mixes two looks field by field and sends the result to the shaders and the post effects.
 * RenderSettingsManager drives it: ApplyBlend fills a look, ApplyAtSceneLoad sends what changes
 * only with the look, and ApplyEveryFrame sends what RenderGlobals can override and what therefore
 * has to be mixed anew. The sending methods write to shared state, namely the global shader values
 * and the post-effect and reflection managers, so the look applied last wins. While a blend runs,
 * both kinds of values go out every frame.
 */
#include "render/settings/RenderLook.h"

#include "engine/device/Phone.h"
#include "engine/stage/looks/Rendering.h"
#include "render/post/PostFXManager.h"
#include "render/settings/RenderGlobals.h"

namespace game {

/// The reciprocal of a fog's extent; one without any sets in sharply instead of breaking the shader's numbers.
static float Steepness(float start, float end) {
    // Stands in for an extent of 0, which gives 1 / 0.001 = 1000. The default fog from 5 to 50
    // gives 1 / 45, about 0.022.
    constexpr float kThinnest = 0.001f;
    return 1 / (start == end ? kThinnest : end - start);
}

static void SetLightDirection(std::string_view along, std::string_view towards, const Vec3& angles) {
    const Vec3 direction = FromEuler(angles) * worldForward;
    // Shaders get the direction in which the light travels and its opposite, which lighting
    // formulas use. The w of 0 marks a direction, which a translation must not move.
    GetRendering().shaderValues.Set(along, Vec4(direction, 0));
    GetRendering().shaderValues.Set(towards, Vec4(-direction, 0));
}

static Vec3 Rgb(const Colour& colour) {
    return {colour.r, colour.g, colour.b};
}

void RenderLook::ApplyBlend(const RenderLook& source, const RenderLook& dest, float destFactor) {
    using L = RenderLook;
    // Both helpers take pointers to members and repeat the assignment for each of them. The source
    // has to be a separate copy when a blend runs over several frames: if it were this look, each
    // call would start from the previous mix and the curve would be lost.
    const auto blend = [&](auto... fields) { ((this->*fields = Lerp(source.*fields, dest.*fields, destFactor)), ...); };
    const auto take = [&](const RenderLook& from, auto... fields) { ((this->*fields = from.*fields), ...); };

    blend(&L::LightProbeScale, &L::LightProbeOffset, &L::LightProbeMax);
    blend(&L::GlobalLightAmbient, &L::GlobalLightDiffuse, &L::GlobalLightDiffuse1, &L::GlobalLightSpecular,
          &L::GlobalCharColorScale, &L::GlobalLightRotation, &L::GlobalLightRotation1, &L::CharactorOutlineScale);
    blend(&L::EnvGlobalLightDiffuse, &L::EnvGlobalLightSpecular, &L::EnvGlobalLightScale, &L::EnvGlobalLightRotation,
          &L::EnvGlobalScale);
    blend(&L::CombatantScale, &L::NonCombatantScale, &L::IrrelevanceCombatantScale);
    blend(&L::CharactorGrayScale, &L::CharactorBrightness, &L::CharactorContrast, &L::CharactorFinalColor,
          &L::CharactorSpecularIntensity, &L::CharactorSpecularGloss);
    blend(&L::FogColor, &L::FogDistStart, &L::FogDistEnd, &L::FogHeightStart, &L::FogHeightEnd);
    blend(&L::PostFXBloomBlur, &L::PostFXBloomRamp, &L::PostFXBloomColor, &L::PostFXBloomIntensity,
          &L::PostFXVignetteIntensity, &L::PostFXVignetteColor, &L::PostFXWarpIntensity);

    // A reference to a texture has no halfway value, so these change on the first call, even at a
    // factor of 0.
    take(dest, &L::EnvironmentCubemap, &L::EnvironmentBlurryCubemap, &L::PostFXColourGradeTexture,
         &L::PostFXVignette2Mask);
    take(dest, &L::PlanarReflectionClearMode, &L::PlanarReflectionCameraClearColor, &L::PlanarReflectionRamp);
    take(dest, &L::AdjustmentNoRelfScale, &L::AdjustmentNoRelfOffset, &L::AdjustmentNoRelfSpecScale,
         &L::AdjustmentNoRelfSpecOffset);

    // A destination with no mask but a nonzero intensity gets RenderLook's defaults instead of its
    // own values. An intensity of 0 is blended even without a mask, so that the effect can fade
    // out: from 1, a factor of 0.25 leaves 0.75.
    if (dest.PostFXVignette2Mask || dest.PostFXVignette2Intensity == 0) {
        blend(&L::PostFXVignette2MaskColor, &L::PostFXVignette2Intensity, &L::PostFXVignette2DarkIntensity,
              &L::PostFXVignette2Color);
    } else {
        take(RenderLook(), &L::PostFXVignette2MaskColor, &L::PostFXVignette2Intensity, &L::PostFXVignette2DarkIntensity,
             &L::PostFXVignette2Color);
    }
}

void RenderLook::ApplyAtSceneLoad() const {
    ApplyLights();
    ShaderValues& globals = GetRendering().shaderValues;
    // A look without a cubemap leaves the one set earlier in place.
    if (EnvironmentCubemap) globals.Set("_QZGCubemap", EnvironmentCubemap);
    if (EnvironmentBlurryCubemap) globals.Set("_QZGCubemapBlurry", EnvironmentBlurryCubemap);
    globals.Set("_QZGFogColor", FogColor);
    // The first two numbers describe the fog over distance, the last two over height, where the
    // upper end is sent instead of the start. The defaults give (5, 1/45, 20, 1/21).
    globals.Set("_QZGFogParams", Vec4(FogDistStart, Steepness(FogDistStart, FogDistEnd), FogHeightEnd,
                                      Steepness(FogHeightStart, FogHeightEnd)));

    // The reflection manager is only asked for once it reports being initialised, so applying a
    // look doesn't bring it up.
    if (PlanarReflectionManager::Initilized()) {
        PlanarReflectionManager& reflections = PlanarReflectionManager::Instance();
        reflections.SetPlanarReflectionRamp(PlanarReflectionRamp);
        reflections.SetBackgroundColor(PlanarReflectionCameraClearColor);
        reflections.SetClearMode(PlanarReflectionClearMode);
    }
    PostFXManager& post = PostFXManager::Instance();
    // The mask and the grading texture are handed over even when null, unlike the cubemaps above,
    // so the post effects learn that this look has none.
    post.SetVignette2(PostFXVignette2Mask.Get(), PostFXVignette2MaskColor, PostFXVignette2Color,
                      PostFXVignette2Intensity, PostFXVignette2DarkIntensity);
    post.SetColorGradeTexture(PostFXColourGradeTexture.Get());
}

void RenderLook::ApplyLights() const {
    GetRendering().ambientLight = GlobalLightAmbient;
    ShaderValues& globals = GetRendering().shaderValues;
    globals.Set("_QZGCharLightDiffuseColor0", GlobalLightDiffuse);
    // The second light is sent at twice its stored colour, alpha included: 0.3 goes out as 0.6.
    globals.Set("_QZGCharLightDiffuseColor1", GlobalLightDiffuse1 * Colour{2, 2, 2, 2});
    globals.Set("_QZGCharLightSpecularColor0", GlobalLightSpecular);
    globals.Set("_QZGCharLightScale", GlobalCharColorScale);
    SetLightDirection("_QZGCharLightDirection0", "_QZGCharDirectionToLight0", GlobalLightRotation);
    SetLightDirection("_QZGCharLightDirection1", "_QZGCharDirectionToLight1", GlobalLightRotation1);
    globals.Set("_QZGCharLightProbeScale", LightProbeScale);
    globals.Set("_QZGCharOutlineScale", CharactorOutlineScale);

    globals.Set("_QZGEnvLightDiffuseColor0", EnvGlobalLightDiffuse);
    globals.Set("_QZGEnvLightSpecularColor0", EnvGlobalLightSpecular);
    globals.Set("_QZGEnvLightColorScale", EnvGlobalLightScale);
    SetLightDirection("_QZGEnvLightDirection0", "_QZGEnvDirectionToLight0", EnvGlobalLightRotation);
    globals.Set("_QZGEnvScale", EnvGlobalScale);
}

void RenderLook::ApplyEveryFrame() const {
    ApplyAdjustment();
    GetRendering().shaderValues.Set("_Gyroscope", Vec4(GetPhone().gyroscope.gravity, 0));

    const RenderGlobals& over = RenderGlobals::Get();
    PostFXManager& post = PostFXManager::Instance();
    // One mix drives all the overridable values of an effect. With a bloom intensity of 1 in the
    // look, 3 in the override and a mix of 0.25, the effect gets 1 + 0.25 * (3 - 1) = 1.5. The
    // result isn't written back to the look, so a mix of 0 brings its own value back on the next
    // call.
    post.SetBloomBlur(Lerp(PostFXBloomBlur, over.PostFXBloomBlur, over.PostFXBloomMix));
    post.SetBloomRamp(Lerp(PostFXBloomRamp, over.PostFXBloomRamp, over.PostFXBloomMix));
    post.SetBloomColors(Lerp(PostFXBloomColor, over.PostFXBloomColor, over.PostFXBloomMix), Colour::black);
    post.SetBloomIntensity(Lerp(PostFXBloomIntensity, over.PostFXBloomIntensity, over.PostFXBloomMix));
    post.SetVignetteIntensity(Lerp(PostFXVignetteIntensity, over.PostFXVignetteIntensity, over.PostFXVignetteMix));
    post.SetVignetteColor(Lerp(PostFXVignetteColor, over.PostFXVignetteColor, over.PostFXVignetteMix));
    post.SetWarpIntensity(Lerp(PostFXWarpIntensity, over.PostFXWarpIntensity, over.PostFXWarpMix));
    // Only the distance can be overridden; the strength comes straight from the look.
    post.SetRadialBlur(Lerp(PostFXRadialBlurSampleDist, over.PostFXRadialBlurSampleDist, over.PostFXRadialBlurMix),
                       PostFXRadialBlurSampleStrength);
}

void RenderLook::ApplyAdjustment() const {
    const RenderGlobals& over = RenderGlobals::Get();
    Vec3 scale = Rgb(over.AdjustmentScale);
    Vec3 offset = Rgb(over.AdjustmentOffset);
    if (over.EnvironmentAdjustmentMode != eADJUSTMENT_MODE::NONE) {
        const bool hasSpecular = over.EnvironmentAdjustmentMode == eADJUSTMENT_MODE::NO_REFLECTIONS;
        // The look's scale is doubled like the override's, so grey is neutral in both. With 0.5 in
        // the override and 0.75 in the look, the scale becomes 0.5 * 1.5 = 0.75, and the shader
        // gets 1.5 after the doubling below. Offsets are added without doubling, so black is
        // neutral.
        scale *= 2.f * Rgb(hasSpecular ? AdjustmentNoRelfScale : AdjustmentNoRelfSpecScale);
        offset += Rgb(hasSpecular ? AdjustmentNoRelfOffset : AdjustmentNoRelfSpecOffset);
    }
    GetRendering().shaderValues.Set("_QZGEnvAdjustScale", Vec4(2.f * scale, 1));
    GetRendering().shaderValues.Set("_QZGEnvAdjustOffset", Vec4(offset, 0));
}

}  // namespace game
