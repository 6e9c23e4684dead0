/*
 * Turns a 64-bit counter into mixed bits and maps their upper half to integers, floats and points
 * of a disc. Every draw advances the state, so results depend on the order of calls.
 */
#include "engine/base/maths/Random.h"

#include "engine/base/Global.h"

#include <numbers>
#include <random>

namespace engine {

int Random::Range(int start, int end) {
    if (end <= start) return start;
    // In 64 bits, since INT32_MIN to INT32_MAX spans more than an int holds.
    const uint64_t count = static_cast<int64_t>(end) - start;
    // Scales 32 random bits without a division: with a count of 5, the largest draw still gives 4.
    const uint64_t drawn = ((*this)() >> 32) * count >> 32;
    return static_cast<int>(start + static_cast<int64_t>(drawn));
}

float Random::Range(float start, float end) {
    const double t = static_cast<double>((*this)() >> 32) / UINT32_MAX;
    return static_cast<float>(start + (static_cast<double>(end) - start) * t);
}

Vec2 Random::InsideUnitCircle() {
    const float angle = Range(0.0f, 2 * std::numbers::pi_v<float>);
    // Area grows with the square of the radius; without the root, points would crowd at the
    // centre.
    const float radius = std::sqrt(Range(0.0f, 1.0f));
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

uint64_t Random::operator()() {
    // SplitMix64: one addition, and a mix of the bits that never repeats before all 2^64 states were used.
    state += 0x9E3779B97F4A7C15;
    uint64_t bits = state;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
}

namespace {

struct GameRandom {
    Random random{std::random_device()()};
};
Global<GameRandom> gameRandom;

}  // namespace

Random& GetRandom() {
    return gameRandom->random;
}

}  // namespace engine
