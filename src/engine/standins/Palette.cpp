/*
 * Derives repeatable numbers and colours from names, and finds words in them.
 */
#include "engine/standins/Palette.h"

#include "engine/base/text/Text.h"

#include <algorithm>

namespace engine {

uint32_t SeedOf(std::string_view name) {
    uint32_t letters = 0;
    uint32_t number = 0;
    for (const char character : ToLower(name)) {
        if (character >= '0' && character <= '9') number = number * 10 + (character - '0');
        else letters = letters * 31 + uint8_t(character);
    }
    // "P001" gives 112 + 1 = 113 and "P002" gives 114. The remainder applies to the letters alone,
    // so that it can't break the counting up. Unsigned overflow in long names wraps and stays
    // repeatable.
    return letters % 10007 + number;
}

Colour BrightColour(uint32_t seed) {
    constexpr uint32_t kColours[] = {0x8fca3c, 0x9a5fe0, 0xf5c132, 0xe2483d, 0x3d7fe8, 0x3cb96a,
                                     0xf58a2e, 0xc257d6, 0x27b9c2, 0xf273a8, 0x5a5fd6};
    return Rgb(kColours[seed % std::size(kColours)]);
}

bool Mentions(std::string_view name, std::initializer_list<std::string_view> words) {
    const std::string text = ToLower(name);
    return std::ranges::any_of(words, [&](std::string_view word) { return text.find(word) != std::string::npos; });
}

}  // namespace engine
