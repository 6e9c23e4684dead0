#pragma once

#include "engine/stage/looks/Texture.h"
#include "render/post/PlanarReflectionManager.h"

namespace game {

/// The values that make up the look of a scene. Rotations are Euler angles in degrees.
struct RenderLook {
    static constexpr Colour kDim{0.3f, 0.3f, 0.3f, 1};

    /// Seconds to blend into this look; 0 switches at once.
    float BlendInTime = 0.5f;

    float LightProbeOffset = 0;
    float LightProbeScale = 1;
    float LightProbeMax = 1;

    // The two lights of characters
    Colour GlobalLightAmbient = kDim;
    Colour GlobalLightDiffuse = kDim;
    Colour GlobalLightDiffuse1 = kDim;
    Colour GlobalLightSpecular = kDim;
    Colour GlobalCharColorScale = Colour::white;
    Vec3 GlobalLightRotation{1};
    Vec3 GlobalLightRotation1{1};
    float CharactorOutlineScale = 1;

    // The light of the environment
    Colour EnvGlobalLightDiffuse = kDim;
    Colour EnvGlobalLightSpecular = kDim;
    Colour EnvGlobalLightScale = Colour::white;
    Vec3 EnvGlobalLightRotation{1};
    float EnvGlobalScale = 1;

    // How bright characters are in a fight, outside of one, and when a move isn't about them
    float CombatantScale = 1;
    float NonCombatantScale = 1;
    float IrrelevanceCombatantScale = 0.5f;

    // The material of a petrified character
    float CharactorContrast = 0.5f;
    float CharactorBrightness = 0;
    float CharactorGrayScale = 1;
    Colour CharactorFinalColor{1, 1, 1, 0};
    float CharactorSpecularIntensity = 1;
    float CharactorSpecularGloss = 2;

    Ref<Texture> EnvironmentCubemap;
    Ref<Texture> EnvironmentBlurryCubemap;
    eCLEAR_MODE PlanarReflectionClearMode = eCLEAR_MODE::Color;
    Colour PlanarReflectionCameraClearColor = Colour::clear;
    float PlanarReflectionRamp = 3;

    Colour FogColor{0.3f, 0.3f, 0.3f, 0};
    float FogDistStart = 5;
    float FogDistEnd = 50;
    float FogHeightStart = -1;
    float FogHeightEnd = 20;

    float PostFXBloomBlur = 2;
    float PostFXBloomRamp = 2;
    Colour PostFXBloomColor = Colour::black;
    float PostFXBloomIntensity = 1;
    float PostFXVignetteIntensity = 0;
    Colour PostFXVignetteColor = Colour::white;
    Vec2 PostFXWarpIntensity{0};
    Ref<Texture> PostFXColourGradeTexture;
    Ref<Texture> PostFXVignette2Mask;
    float PostFXVignette2Intensity = 1;
    Colour PostFXVignette2Color = Colour::white;
    float PostFXVignette2DarkIntensity = 1;
    Colour PostFXVignette2MaskColor = Colour::black;
    float PostFXRadialBlurSampleDist = 0.17f;
    float PostFXRadialBlurSampleStrength = 2.09f;

    // What makes up for missing reflections, and for missing highlights as well
    Colour AdjustmentNoRelfScale = Colour::grey;
    Colour AdjustmentNoRelfOffset = Colour::black;
    Colour AdjustmentNoRelfSpecScale = Colour::grey;
    Colour AdjustmentNoRelfSpecOffset = Colour::black;

    /// Becomes a mix of two looks. Textures, reflections and adjustments are the destination's at once; the blend time
    /// and the radial blur stay as they are.
    void ApplyBlend(const RenderLook& source, const RenderLook& dest, float destFactor);
    /// Sends lights, fog and textures to the shaders.
    void ApplyAtSceneLoad() const;
    /// Sends what the RenderGlobals may override, mixed with them.
    void ApplyEveryFrame() const;

private:
    void ApplyLights() const;
    void ApplyAdjustment() const;
};

}  // namespace game
