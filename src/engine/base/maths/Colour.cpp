/*
 * Turns colours into hexadecimal digits and back, and blends them channel by channel.
 */
#include "engine/base/maths/Colour.h"

#include "engine/base/maths/Maths.h"

#include <charconv>

namespace engine {

std::optional<Colour> Colour::FromHex(std::string_view digits) {
    if (digits.size() != 6 && digits.size() != 8) return std::nullopt;
    // Opacity stays 1 when only six digits are given.
    float channels[4] = {0, 0, 0, 1};
    for (size_t i = 0; i < digits.size(); i += 2) {
        const char* const end = digits.data() + i + 2;
        unsigned char value = 0;
        // Parsing must use up both digits, so "zz" and "-1" fail. Two digits are at most 255 and
        // can't overflow.
        if (std::from_chars(digits.data() + i, end, value, 16).ptr != end) return std::nullopt;
        channels[i / 2] = value / 255.0f;
    }
    return Colour{channels[0], channels[1], channels[2], channels[3]};
}

std::string Colour::ToHex() const {
    constexpr std::string_view hexDigits = "0123456789ABCDEF";
    std::string digits;
    for (const float channel : {r, g, b, a}) {
        // Clamping keeps the value within 0 to 255, and so both digit lookups in range. 0.5 gives
        // 127.5, which rounds to 128, or "80".
        const int value = static_cast<int>(RoundToEven(Clamp01(channel) * 255));
        digits += hexDigits[value / 16];
        digits += hexDigits[value % 16];
    }
    return digits;
}

Colour Lerp(const Colour& a, const Colour& b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

}  // namespace engine
