#pragma once

#include <cmath>
#include <cstddef>
#include <numbers>
#include <span>
#include <vector>

namespace QZ {

/// An even tone of so many samples, 8000 of them a second.
inline std::vector<float> MakeTone(double hertz, size_t count) {
    std::vector<float> samples(count);
    for (size_t i = 0; i < count; ++i) samples[i] = 0.5 * std::sin(2 * std::numbers::pi * hertz * i / 8000);
    return samples;
}

/// The hertz of a tone, by how often it crosses zero upwards. The codec needs a moment to begin.
inline double GetPitch(std::span<const float> samples) {
    const auto steady = samples.subspan(samples.size() / 4);
    int crossings = 0;
    for (size_t i = 1; i < steady.size(); ++i) crossings += steady[i - 1] < 0 && steady[i] >= 0;
    return crossings * 8000.0 / steady.size();
}

}  // namespace QZ
