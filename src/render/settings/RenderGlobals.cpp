/*
 * Holds one set of overrides that combat moves write through static setters and that RenderLook
 * reads back every frame. Nothing is sent to a shader here, so a change shows once the look is
 * next applied.
 */
#include "render/settings/RenderGlobals.h"

#include "engine/base/Global.h"

#include <algorithm>

namespace game {

// A session that ends in the middle of a move would leave its flash to the next one.
static Global<RenderGlobals> globals(Lifetime::Account);

RenderGlobals& RenderGlobals::Get() {
    return *globals;
}

void RenderGlobals::SetEnvironmentAdjustment(int lod) {
    using enum eADJUSTMENT_MODE;
    // 400 and above needs no adjustment, 300 to 399 makes up for reflections, and anything lower
    // for highlights too.
    globals->EnvironmentAdjustmentMode = lod >= 400 ? NONE : lod >= 300 ? NO_REFLECTIONS : NO_REFLECTIONS_OR_SPECULAR;
}

void RenderGlobals::SetEnvironmentAdjustments(const Colour& multiply, const Colour& add) {
    globals->AdjustmentScale = multiply;
    globals->AdjustmentOffset = add;
}

void RenderGlobals::SetBloom(float mix, float blur, float ramp, float intensity, const Colour& color) {
    // The mix is a blend factor, so it is kept within 0 and 1: a mix of 1.7 is stored as 1.
    globals->PostFXBloomMix = Clamp01(mix);
    globals->PostFXBloomBlur = std::clamp(blur, 0.f, 2.f);
    globals->PostFXBloomRamp = ramp;
    globals->PostFXBloomIntensity = intensity;
    globals->PostFXBloomColor = color;
}

void RenderGlobals::SetVignette(float mix, float intensity, const Colour& color) {
    globals->PostFXVignetteMix = Clamp01(mix);
    globals->PostFXVignetteIntensity = intensity;
    globals->PostFXVignetteColor = color;
}

void RenderGlobals::SetWarp(float mix, const Vec2& intensityXY) {
    globals->PostFXWarpMix = Clamp01(mix);
    globals->PostFXWarpIntensity = intensityXY;
}

void RenderGlobals::SetRadialBlur(float mix, float dist) {
    // Unlike the other mixes, this one is stored as given, so it may lie outside 0 to 1.
    globals->PostFXRadialBlurMix = mix;
    globals->PostFXRadialBlurSampleDist = dist;
}

}  // namespace game
