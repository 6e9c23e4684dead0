#pragma once

#include "engine/ui/text/DynamicFont.h"

namespace engine {

/// For exact tests of texts: every character is a full block, as high as the font's size and half as wide.
class FixedFont : public DynamicFont {
protected:
    std::optional<Drawing> Draw(char16_t code, int size, FontStyle) override {
        if (code < u' ') return {};
        const int width = size / 2;
        return Drawing{.top = size,
                       .width = width,
                       .height = size,
                       .advance = float(width),
                       .opacity = std::vector<uint8_t>(width * size, 255)};
    }
};

}  // namespace engine
