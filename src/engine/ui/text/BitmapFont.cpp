#include "engine/ui/text/BitmapFont.h"

#include "engine/base/Describe.h"
#include "engine/stage/Texture.h"

namespace engine {

DESCRIBE_MEMBERS(BitmapFont, defaultSize, texture, textureWidth, textureHeight, replacement)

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

const FontSymbol* BitmapFont::MatchSymbol(std::u16string_view text, int index) const {
    for (const FontSymbol& symbol : symbols) {
        if (!symbol.sequence.empty() && text.substr(index).starts_with(symbol.sequence)) return &symbol;
    }
    return nullptr;
}

Texture* BitmapFont::GetTexture() const {
    return replacement ? replacement->GetTexture() : texture.Get();
}

}  // namespace engine
