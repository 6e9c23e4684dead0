/*
 * Measures and places single characters and symbols for either kind of font. SetFont picks the
 * kind, and Update derives the final sizes and the base line that the const methods read, so it
 * has to run again after a setting changes. ElementAt tries a symbol first and falls back to a
 * character with its signs, while GetGlyph gives the corners and texture places for printing.
 */
#include "engine/ui/text/SymbolText.h"

#include "engine/ui/text/Clusters.h"

namespace engine {

namespace {

constexpr char16_t kThinSpace = 0x2009;

/// The glyph record of a bitmap font; a thin space is half an ordinary one.
const BitmapFont::Glyph* FindGlyph(const BitmapFont& font, char16_t ch) {
    return font.FindGlyph(ch == kThinSpace ? u' ' : ch);
}

int AdvanceOf(const BitmapFont::Glyph& glyph, char16_t ch, char16_t prev) {
    // An advance of 9 makes a thin space of 4; kerning isn't halved, and a previous character of 0
    // means none.
    return (ch == kThinSpace ? glyph.advance >> 1 : glyph.advance) + (prev ? glyph.GetKerning(prev) : 0);
}

/// A pixel of a bitmap font, counted from its top left, as a place in the texture.
Vec2 PlaceIn(const BitmapFont& font, int x, int y) {
    // Font pixels count down from the top and texture places up, hence the subtraction: in a full
    // texture 256 high, pixel row 64 lies at 0.75. The lower limit of 1 prevents a division by
    // zero.
    return {font.uvRect.x + font.uvRect.width * x / std::max(font.textureWidth, 1),
            font.uvRect.Max().y - font.uvRect.height * y / std::max(font.textureHeight, 1)};
}

Vec2 Round(const Vec2& point) {
    return {RoundToEven(point.x), RoundToEven(point.y)};
}

}  // namespace

void SymbolText::SetFont(Font* font) {
    // A cast to the wrong kind gives null, so at most one of the two is set, and a null font
    // clears both.
    bitmapFont = dynamic_cast<BitmapFont*>(font);
    dynamicFont = dynamic_cast<DynamicFont*>(font);
    if (bitmapFont && bitmapFont->replacement) SetFont(bitmapFont->replacement.Get());
}

void SymbolText::Update(bool request) {
    // Dynamic characters are drawn at this size and multiplied by the density again when measured:
    // size 20 at density 0.5 is drawn at 40 and shown at 20.
    finalSize = int(RoundToEven(fontSize / pixelDensity));
    finalSpacingX = spacingX * fontScale;
    finalLineHeight = (fontSize + spacingY) * fontScale;
    const bool symbolsOn = encoding && symbolStyle != SymbolStyle::None;
    useSymbols = symbolsOn && (bitmapFont || dynamicFont);
    useFakeSymbols = symbolsOn && fakeSymbolHandler;
    if (!dynamicFont || !request) return;

    dynamicFont->Request(u")_-", finalSize, fontStyle);
    auto* tall = dynamicFont->GetCharacter(u')', finalSize, fontStyle);
    if (!tall || tall->maxY == 0) tall = dynamicFont->GetCharacter(u'A', finalSize, fontStyle);
    // Such a character stands in the middle of the line.
    baseline = tall ? RoundToEven(tall->maxY + (finalSize - tall->maxY + tall->minY) * 0.5f) : 0;
}

void SymbolText::Prepare(std::u16string_view text) const {
    if (dynamicFont && !bitmapFont) dynamicFont->Request(text, finalSize, fontStyle);
}

const FontSymbol* SymbolText::GetSymbol(std::u16string_view text, int index) const {
    return bitmapFont ? bitmapFont->MatchSymbol(text, index) : nullptr;
}

const FontSymbol* SymbolText::FindSymbol(std::u16string_view text, int index) const {
    const FontSymbol* symbol = useSymbols ? GetSymbol(text, index) : nullptr;
    // The handler is asked after the font, so the font's own symbols win.
    if (!symbol && useFakeSymbols) symbol = fakeSymbolHandler(text, index, int(text.size()));
    return symbol;
}

SymbolText::Element SymbolText::ElementAt(std::u16string_view text, int index, char16_t prev) const {
    if (auto* symbol = FindSymbol(text, index)) {
        // A length of at least 1 keeps a caller that steps by it moving.
        return {symbol, std::max(symbol->GetLength(), 1), fontScale * symbol->advance, fontScale * symbol->height};
    }
    Element character{.length = GetClusterLength(text, index), .width = GetGlyphWidth(text[index], prev)};
    // Signs add their own advances, often 0, and take no kerning.
    for (const char16_t sign : text.substr(index + 1, character.length - 1)) character.width += GetGlyphWidth(sign);
    return character;
}

float SymbolText::GetGlyphWidth(char16_t ch, char16_t prev) const {
    if (bitmapFont) {
        auto* glyph = FindGlyph(*bitmapFont, ch);
        return glyph ? fontScale * AdvanceOf(*glyph, ch, prev) : 0;
    }
    auto* character = dynamicFont ? dynamicFont->GetCharacter(ch, finalSize, fontStyle) : nullptr;
    return character ? character->advance * fontScale * pixelDensity : 0;
}

std::optional<SymbolText::GlyphInfo> SymbolText::GetGlyph(char16_t ch, char16_t prev) const {
    GlyphInfo info;
    float scale = fontScale;
    if (bitmapFont) {
        auto* glyph = FindGlyph(*bitmapFont, ch);
        if (!glyph) return {};
        const float left = glyph->offsetX + (prev ? glyph->GetKerning(prev) : 0);
        const float top = -glyph->offsetY;
        // Here v0 is the bottom left corner and v1 the top right; for a dynamic font below they
        // are the top left and bottom right. u0 and u2 follow the same corners in both cases.
        info.v0 = {left, top - glyph->height};
        info.v1 = {left + glyph->width, top};
        info.u0 = PlaceIn(*bitmapFont, glyph->x, glyph->y + glyph->height);
        info.u2 = PlaceIn(*bitmapFont, glyph->x + glyph->width, glyph->y);
        info.advance = AdvanceOf(*glyph, ch, prev);
        info.channel = glyph->channel;
    } else {
        auto* character = dynamicFont ? dynamicFont->GetCharacter(ch, finalSize, fontStyle) : nullptr;
        if (!character) return {};
        // Subtracting the base line counts from the top of the line: with a base line of 16, an
        // edge at 15 becomes -1. Rounding comes before scaling, so it works on whole pixels of the
        // drawn size.
        info.v0 = Round({character->minX, character->maxY - baseline});
        info.v1 = Round({character->maxX, character->minY - baseline});
        info.u0 = {character->place.x, character->place.Max().y};
        info.u2 = {character->place.Max().x, character->place.y};
        info.advance = character->advance;
        scale *= pixelDensity;
    }
    // Each remaining corner shares one coordinate with u0 and the other with u2, which holds for
    // both corner orders.
    info.u1 = {info.u0.x, info.u2.y};
    info.u3 = {info.u2.x, info.u0.y};
    info.v0 *= scale;
    info.v1 *= scale;
    info.advance *= scale;
    return info;
}

}  // namespace engine
