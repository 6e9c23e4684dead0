#pragma once

#include "engine/base/maths/Colour.h"

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

/// An opaque colour from 0xRRGGBB.
constexpr Colour Rgb(uint32_t hex) {
    return {float(hex >> 16 & 255) / 255, float(hex >> 8 & 255) / 255, float(hex & 255) / 255, 1};
}

/// Darker below 1, brighter above.
constexpr Colour Shaded(const Colour& colour, float factor) {
    return {colour.r * factor, colour.g * factor, colour.b * factor, colour.a};
}

/// A number that is the same for a name on every machine. Names that count up ("P001", "P002") give numbers that count
/// up, so that neighbours never pick the same entry of a list.
uint32_t SeedOf(std::string_view name);

/// One of eleven strong colours that are easy to tell apart.
Colour BrightColour(uint32_t seed);

/// True if the name contains any of the lower-case words, in any letter case.
bool Mentions(std::string_view name, std::initializer_list<std::string_view> words);

}  // namespace engine
