#pragma once

#include "engine/base/maths/Rect.h"
#include "engine/ui/text/Font.h"

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

class Atlas;

/// A sprite that stands in a text in place of some characters. Lengths are in pixels at the font's own size.
struct FontSymbol {
    /// The characters that it replaces.
    std::u16string sequence;
    std::string spriteName;
    int offsetX = 0;
    int offsetY = 0;
    int width = 0;
    int height = 0;
    int advance = 0;
    /// Its place in the texture, from (0, 0) at the bottom left to (1, 1).
    Rect uvRect;

    int GetLength() const { return int(sequence.size()); }

    /// Takes the lengths from a picture of an atlas; nothing when the atlas hasn't got it.
    static std::optional<FontSymbol> FromAtlas(const Atlas& atlas, std::u16string sequence, std::string spriteName);
};

/// A font whose characters were drawn beforehand at one size.
class BitmapFont : public Font {
    DESCRIBE(BitmapFont, Font)
public:
    /// A character. Its place in the texture is in pixels from the font's top left corner, offsets count down from the
    /// top of the line.
    struct Glyph {
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
        int offsetX = 0;
        int offsetY = 0;
        int advance = 0;
        /// The colour channel that holds it in a packed font: 1 blue, 2 green, 4 red, 8 alpha; 0 or 15 for all.
        int channel = 0;
        /// Corrections of the advance after certain characters.
        std::vector<std::pair<char16_t, int>> kerning = {};

        int GetKerning(char16_t previous) const;
    };

    int defaultSize = 16;
    /// The picture, its size in the pixels that glyphs are measured in, and the part of it that the font takes.
    Ref<Texture> texture;
    int textureWidth = 0;
    int textureHeight = 0;
    Rect uvRect{0, 0, 1, 1};
    std::unordered_map<char16_t, Glyph> glyphs;
    std::vector<FontSymbol> symbols;
    /// Another font that is used in place of this one.
    Ref<Font> replacement;

    const Glyph* FindGlyph(char16_t code) const;
    /// The first symbol whose sequence begins at this place of the text, or null.
    const FontSymbol* MatchSymbol(std::u16string_view text, int index) const;

    Texture* GetTexture() const override;
};

}  // namespace engine
