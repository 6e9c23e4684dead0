#include "engine/ui/motion/Ease.h"

#include "engine/base/maths/Maths.h"

#include <numbers>

namespace engine {

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float Sine(float t) {
    return 1 - std::cos(t * kPi / 2);
}
float Quad(float t) {
    return t * t;
}
float Cubic(float t) {
    return t * t * t;
}
float Quart(float t) {
    return t * t * t * t;
}
float Expo(float t) {
    return t == 0 ? 0 : std::exp2(10 * (t - 1));
}
float Circ(float t) {
    return 1 - std::sqrt(1 - t * t);
}
/// Goes a tenth of the way back first.
float Back(float t) {
    constexpr float kPull = 1.70158f;
    return t * t * ((kPull + 1) * t - kPull);
}
float Elastic(float t) {
    return t == 0 || t == 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
}
/// A ball that jumps higher each time, four times in all.
float Bounce(float t) {
    float rest = 1 - t;
    constexpr float kJump = 2.75f;
    float peak = 0, height = 0;
    if (rest >= 2.5f / kJump) {
        peak = 2.625f / kJump, height = 0.984375f;
    } else if (rest >= 2 / kJump) {
        peak = 2.25f / kJump, height = 0.9375f;
    } else if (rest >= 1 / kJump) {
        peak = 1.5f / kJump, height = 0.75f;
    }
    rest -= peak;
    return 1 - (kJump * kJump * rest * rest + height);
}
/// Shoots over the end and comes to rest there.
float Spring(float t) {
    return 1 - std::pow(1 - t, 4.0f) * std::cos(3 * kPi * t);
}

}  // namespace

float Eased(Ease ease, float t) {
    t = Clamp01(t);
    if (ease == Ease::Linear) return t;
    if (ease == Ease::Spring) return Spring(t);

    // The others come in groups of three: in, out, in and out.
    static constexpr float (*curves[])(float) = {Sine, Bounce, Quad, Cubic, Quart, Expo, Circ, Back, Elastic};
    const int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const auto in = curves[place / 3];
    switch (place % 3) {
        case 0: return in(t);
        case 1: return 1 - in(1 - t);
        default: return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

}  // namespace engine
