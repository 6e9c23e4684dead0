/*
 * Ties looks placed in a level to the RenderSettingsManager through the life of their components.
 * A look registers when it is created, may activate itself when it starts, and leaves the manager
 * when it is destroyed. Activation goes by object name, so registration has to come first.
 * MyRenderSetting bypasses the manager and writes straight to the global shader values.
 */
#include "render/settings/RenderSettings.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Rendering.h"
#include "render/settings/RenderSettingsManager.h"

namespace game {

// A field added to RenderLook doesn't turn up in this list by itself; it has to be named here as
// well.
DESCRIBE_MEMBERS(RenderSettings, Name, StartActive, BlendInTime, LightProbeOffset, LightProbeScale, LightProbeMax,
                 GlobalLightAmbient, GlobalLightDiffuse, GlobalLightDiffuse1, GlobalLightSpecular, GlobalCharColorScale,
                 GlobalLightRotation, GlobalLightRotation1, CharactorOutlineScale, EnvGlobalLightDiffuse,
                 EnvGlobalLightSpecular, EnvGlobalLightScale, EnvGlobalLightRotation, EnvGlobalScale, CombatantScale,
                 NonCombatantScale, IrrelevanceCombatantScale, CharactorContrast, CharactorBrightness,
                 CharactorGrayScale, CharactorFinalColor, CharactorSpecularIntensity, CharactorSpecularGloss,
                 EnvironmentCubemap, EnvironmentBlurryCubemap, PlanarReflectionClearMode,
                 PlanarReflectionCameraClearColor, PlanarReflectionRamp, FogColor, FogDistStart, FogDistEnd,
                 FogHeightStart, FogHeightEnd, PostFXBloomBlur, PostFXBloomRamp, PostFXBloomColor, PostFXBloomIntensity,
                 PostFXVignetteIntensity, PostFXVignetteColor, PostFXWarpIntensity, PostFXColourGradeTexture,
                 PostFXVignette2Mask, PostFXVignette2Intensity, PostFXVignette2Color, PostFXVignette2DarkIntensity,
                 PostFXVignette2MaskColor, PostFXRadialBlurSampleDist, PostFXRadialBlurSampleStrength,
                 AdjustmentNoRelfScale, AdjustmentNoRelfOffset, AdjustmentNoRelfSpecScale, AdjustmentNoRelfSpecOffset)
DESCRIBE_MEMBERS(AutoRenderSetting)
DESCRIBE_MEMBERS(MyRenderSetting, LightProbeScale, GlobalLightRotation)

void RenderSettings::OnCreated() {
    if (auto* manager = RenderSettingsManager::Instance()) manager->Register(*this);
}

void RenderSettings::OnStarted() {
    auto* manager = RenderSettingsManager::Instance();
    // Waits for the start rather than the creation, when the look is already registered and can be
    // found by name.
    if (manager && StartActive) manager->SetActiveRenderSettings(GetName());
}

void RenderSettings::OnDestroyed() {
    // If this look is on top of the active ones, the manager goes on to the next one below.
    if (auto* manager = RenderSettingsManager::Instance()) manager->UnRegister(*this);
}

void AutoRenderSetting::OnEnabled() {
    auto* manager = RenderSettingsManager::Instance();
    if (!manager) return;
    // The settings may stand behind this component, and be created only after it was enabled.
    if (auto* settings = GetSceneObject().Get<RenderSettings>()) manager->Register(*settings);
    manager->SetActiveRenderSettings(GetName());
}

void AutoRenderSetting::OnDisabled() {
    auto* manager = RenderSettingsManager::Instance();
    if (!manager) return;
    // Without a default look this one is merely withdrawn. OnEnabled replaced all the others, so
    // if nothing was activated since, the list is now empty and the picture stays as it is. With a
    // default, that look replaces the whole list.
    if (manager->defaultSettings.empty()) manager->ActivateRenderSettings(GetName(), 0);
    else manager->SetActiveRenderSettings(manager->defaultSettings);
}

void MyRenderSetting::OnStarted() {
    ShaderValues& globals = GetRendering().shaderValues;
    // Both values are sent just once. A look applied later overwrites them, since
    // RenderLook::ApplyLights sets the same two names.
    globals.Set("_QZGCharLightProbeScale", LightProbeScale);
    globals.Set("_QZGCharDirectionToLight0", Vec4(-(FromEuler(GlobalLightRotation) * worldForward), 0));
}

}  // namespace game
