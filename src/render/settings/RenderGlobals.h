#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"

namespace game {

/// Which adjustment colours of the render settings make up for what simple shaders leave out.
ENUM(eADJUSTMENT_MODE, NONE = 0, NO_REFLECTIONS = 1, NO_REFLECTIONS_OR_SPECULAR = 2)

/// Overrides of the current render settings, used by combat moves. A mix of 0 keeps the settings' own value, 1 replaces
/// it. They aren't reset automatically: set the mix back to 0 when an effect ends.
struct RenderGlobals {
    eADJUSTMENT_MODE EnvironmentAdjustmentMode = eADJUSTMENT_MODE::NONE;
    /// Shaders get twice this colour, so grey changes nothing.
    Colour AdjustmentScale = Colour::grey;
    Colour AdjustmentOffset = Colour::black;
    float PostFXBloomMix = 0;
    float PostFXBloomBlur = 2;
    float PostFXBloomRamp = 2;
    float PostFXBloomIntensity = 1;
    Colour PostFXBloomColor = Colour::black;
    float PostFXVignetteMix = 0;
    float PostFXVignetteIntensity = 0;
    Colour PostFXVignetteColor = Colour::white;
    float PostFXWarpMix = 0;
    Vec2 PostFXWarpIntensity{0};
    float PostFXRadialBlurMix = 0;
    float PostFXRadialBlurSampleDist = 0;

    static RenderGlobals& Get();

    /// Chooses the mode by a shader level of detail.
    static void SetEnvironmentAdjustment(int lod);
    static void SetEnvironmentAdjustments(const Colour& multiply, const Colour& add);
    static void SetBloom(float mix, float blur, float ramp, float intensity, const Colour& color);
    static void SetVignette(float mix, float intensity, const Colour& color);
    static void SetWarp(float mix, const Vec2& intensityXY);
    static void SetRadialBlur(float mix, float dist);
};

}  // namespace game
