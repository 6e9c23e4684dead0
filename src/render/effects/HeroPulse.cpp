/*
 * Advances one running time per frame and writes the curve and gradient values for it into each
 * material that is set.
 */
#include "render/effects/HeroPulse.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Material.h"

namespace game {

DESCRIBE_MEMBERS(HeroPulse, materials, fresnelCurve, fresnelLoopTime, emissiveGradient, emissiveLoopTime)

void HeroPulse::OnFrame() {
    lifetime += GetClock().delta;
    // A loop time of zero or less holds the start value and avoids the division.
    const auto loops = [&](float loopTime) { return loopTime > 0 ? lifetime / loopTime : 0; };
    const float fresnel = fresnelCurve.Evaluate(loops(fresnelLoopTime));
    // Wrapped for the gradient: 2.25 loops read it at 0.25.
    const Colour emissive = emissiveGradient.Evaluate(Repeat(loops(emissiveLoopTime), 1));
    for (const auto& material : materials) {
        if (!material) continue;
        material->Set("_FresnelIntensity", fresnel);
        material->Set("_EmissiveColor", emissive);
    }
}

}  // namespace game
