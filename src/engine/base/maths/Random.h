#pragma once

#include "engine/base/maths/Maths.h"

#include <cstdint>

namespace engine {

/// A source of random numbers, not fit for secrets. The same seed gives the same numbers on every machine.
/// Also works with std::shuffle.
class Random {
public:
    explicit Random(uint64_t seed) : state(seed) {}

    /// Excludes the end. The start when there is nothing between them.
    int Range(int start, int end);

    /// Includes both ends.
    float Range(float start, float end);

    /// A point of the disc with radius 1, every part of it as likely.
    Vec2 InsideUnitCircle();

    using result_type = uint64_t;
    static constexpr uint64_t min() { return 0; }
    static constexpr uint64_t max() { return UINT64_MAX; }
    uint64_t operator()();

private:
    uint64_t state;
};

/// The game's own source, which starts anywhere. A test gives it a start of its own: GetRandom() = Random(1).
Random& GetRandom();

}  // namespace engine
