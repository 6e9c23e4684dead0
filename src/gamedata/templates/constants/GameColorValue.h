#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"

#include <cstdint>
#include <string>
#include <string_view>

/// The colours of the game's texts, each as the text's markup writes it and as a value.
namespace game::GameColorValue {

/// Parses "RRGGBB" and ignores any digits after it.
consteval Colour Read(std::string_view digits) {
    const auto digit = [&](int place) {
        return digits[place] <= '9' ? digits[place] - '0' : (digits[place] | 32) - 'a' + 10;
    };
    const auto part = [&](int place) { return static_cast<float>(digit(place) * 16 + digit(place + 1)) / 255; };
    return {part(0), part(2), part(4)};
}

/// The markup of a coloured text: {0} is the colour, {1} the text.
inline constexpr char Color_Str_Format[] = "[{0}]{1}[-]";

inline constexpr char Write_Str[] = "ffffff";
inline constexpr Colour Write_Color = Read(Write_Str);
inline constexpr char Yellow_Light_Str[] = "FFF4B6";
inline constexpr Colour Yellow_Light_Color = Read(Yellow_Light_Str);
inline constexpr char Yellow_Str[] = "FFD200FF";
inline constexpr Colour Yellow_Color = Read(Yellow_Str);
inline constexpr char Gray_Str[] = "9f9f9f";
inline constexpr Colour Gray_Color = Read(Gray_Str);
inline constexpr char Brownness_Str[] = "2e1a0e";
inline constexpr Colour Brownness_Color = Read(Brownness_Str);
inline constexpr char Green_Str[] = "00ff00";
inline constexpr Colour Green_Color = Read(Green_Str);
inline constexpr char Blue_Str[] = "2f8ff2";
inline constexpr Colour Blue_Color = Read(Blue_Str);
inline constexpr char Violet_Str[] = "df49f3";
inline constexpr Colour Violet_Color = Read(Violet_Str);
inline constexpr char Red_Str[] = "f53838";
inline constexpr Colour Red_Color = Read(Red_Str);

std::string GetFormatColorStr(std::string_view colorStr, std::string_view text);

/// "3/5" for what is left of how many, with a green 3, or a red one when nothing is left.
std::string FormatResidueStr(int32_t residue, int32_t total);

}  // namespace game::GameColorValue
