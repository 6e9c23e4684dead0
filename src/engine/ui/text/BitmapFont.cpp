/*
 * Looks up the drawn characters and symbols of a font. Glyphs are found by their code, symbols by
 * comparing the text from a given index on. A replacement font lends only its texture here; glyphs
 * and symbols are still this font's own.
 */
#include "engine/ui/text/BitmapFont.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/Atlas.h"

namespace engine {

DESCRIBE_MEMBERS(BitmapFont, defaultSize, texture, textureWidth, textureHeight, replacement)

std::optional<FontSymbol> FontSymbol::FromAtlas(const Atlas& atlas, std::u16string sequence, std::string spriteName) {
    const SpriteData* sprite = atlas.Find(spriteName);
    if (!sprite) return {};
    return FontSymbol{.sequence = std::move(sequence),
                      .spriteName = std::move(spriteName),
                      .offsetX = sprite->padding.left,
                      // The symbol stands on the base line, and offsets count downwards.
                      .offsetY = -sprite->padding.bottom,
                      .width = sprite->width,
                      .height = sprite->height,
                      .advance = sprite->PaddedWidth(),
                      .uvRect = atlas.texture ? sprite->GetUV(*atlas.texture) : Rect()};
}

int BitmapFont::Glyph::GetKerning(char16_t previous) const {
    for (auto [code, amount] : kerning) {
        if (code == previous) return amount;
    }
    return 0;
}

const BitmapFont::Glyph* BitmapFont::FindGlyph(char16_t code) const {
    auto glyph = glyphs.find(code);
    return glyph == glyphs.end() ? nullptr : &glyph->second;
}

// The order of the symbols decides: a short sequence listed before a longer one with the same
// beginning hides it. The index may be at most the text's length, or substr() throws.
const FontSymbol* BitmapFont::MatchSymbol(std::u16string_view text, int index) const {
    for (const FontSymbol& symbol : symbols) {
        if (!symbol.sequence.empty() && text.substr(index).starts_with(symbol.sequence)) return &symbol;
    }
    return nullptr;
}

// Replacements may form a chain, which must not lead back to this font.
Texture* BitmapFont::GetTexture() const {
    return replacement ? replacement->GetTexture() : texture.Get();
}

}  // namespace engine
