#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Red, green, blue and opacity, each from 0 to 1.
struct Colour {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    static const Colour white;
    static const Colour black;
    static const Colour grey;
    static const Colour red;
    static const Colour green;
    static const Colour blue;
    static const Colour yellow;
    static const Colour cyan;
    static const Colour magenta;
    static const Colour clear;

    /// Reads RRGGBB or RRGGBBAA in either letter case.
    static std::optional<Colour> FromHex(std::string_view digits);

    /// RRGGBBAA in upper case.
    std::string ToHex() const;

    friend bool operator==(const Colour&, const Colour&) = default;
};

inline constexpr Colour Colour::white{1, 1, 1, 1};
inline constexpr Colour Colour::black{0, 0, 0, 1};
inline constexpr Colour Colour::grey{0.5f, 0.5f, 0.5f, 1};
inline constexpr Colour Colour::red{1, 0, 0, 1};
inline constexpr Colour Colour::green{0, 1, 0, 1};
inline constexpr Colour Colour::blue{0, 0, 1, 1};
inline constexpr Colour Colour::yellow{1, 1, 0, 1};
inline constexpr Colour Colour::cyan{0, 1, 1, 1};
inline constexpr Colour Colour::magenta{1, 0, 1, 1};
inline constexpr Colour Colour::clear{0, 0, 0, 0};

/// Tints one colour with another.
constexpr Colour operator*(const Colour& a, const Colour& b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

/// t is clamped to [0, 1].
Colour Lerp(const Colour& a, const Colour& b, float t);

}  // namespace engine
