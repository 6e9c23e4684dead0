#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"
#include "engine/ui/text/BitmapFont.h"
#include "engine/ui/text/DynamicFont.h"

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Where lines lie in their rectangle. Labels choose for Automatic by their pivot; here it is the same as Left.
ENUM(Alignment, Automatic, Left, Center, Right, Justified)

/// Whether inline symbols are used, and whether they take the text's colour.
ENUM(SymbolStyle, None, Normal, Colored)

/// The text engine of labels and inputs: it measures, wraps and prints text with markup and inline symbols, and finds
/// characters and carets.
///
/// Fill in the settings, call Update, then ask. Texts are UTF-16 here, and all positions and lengths count its units.
///
/// Markup: [ff0000] or [ff000080] starts a colour and [-] ends it, [80] is an opacity, [b] [i] [u] [s] switch styles,
/// [sub] and [sup] lower and raise, [c] leaves the label's own colour out, [url=…] is a link; [/b] and so on end them.
/// Any other bracket is plain text.
class SymbolText {
public:
    /// Finds a symbol that the font doesn't know at a place of a text, given the text's length; null for none.
    using SymbolHandler = Delegate<const FontSymbol*(std::u16string_view text, int index, int textLength)>;

    /// A character as it is printed: two opposite corners, counted from the pen at the top of the line, y up, and the
    /// places in the texture of (v0.x, v0.y), (v0.x, v1.y), (v1.x, v1.y) and (v1.x, v0.y).
    struct GlyphInfo {
        Vec2 v0{0};
        Vec2 v1{0};
        Vec2 u0{0};
        Vec2 u1{0};
        Vec2 u2{0};
        Vec2 u3{0};
        float advance = 0;
        int channel = 0;
    };

    /// The font. A bitmap font wins over a dynamic one.
    Ref<BitmapFont> bitmapFont;
    Ref<DynamicFont> dynamicFont;
    int fontSize = 16;
    float fontScale = 1;
    float pixelDensity = 1;
    FontStyle fontStyle = FontStyle::Normal;

    Alignment alignment = Alignment::Left;
    /// The rectangle that lines are aligned in, and the region that they must fit into.
    int rectWidth = 1000000;
    int rectHeight = 1000000;
    int regionWidth = 1000000;
    int regionHeight = 1000000;
    /// 0 for as many as fit.
    int maxLines = 0;
    float spacingX = 0;
    float spacingY = 0;

    Colour tint = Colour::white;
    bool gradient = false;
    Colour gradientBottom = Colour::white;
    Colour gradientTop = Colour::white;
    bool premultiply = false;

    /// True if markup is interpreted.
    bool encoding = false;
    SymbolStyle symbolStyle = SymbolStyle::None;
    SymbolHandler fakeSymbolHandler;
    /// The width of the caret.
    float pixelSizeAdjustment = 1;

    /// What Update makes of the settings. Lines are finalLineHeight high, or as high as their tallest symbol.
    int finalSize = 0;
    float finalSpacingX = 0;
    float finalLineHeight = 0;
    float baseline = 0;
    bool useSymbols = false;
    bool useFakeSymbols = false;

    /// Takes the font, or the one that replaces it, as the right one of the two kinds.
    void SetFont(Font* font);

    /// Commits the settings. Without a request the base line of a dynamic font stays as it was.
    void Update(bool request = true);
    /// Draws the characters of a text into the texture of a dynamic font.
    void Prepare(std::u16string_view text) const;

    // Markup

    /// The state of the markup at a position of the text.
    struct Markup {
        /// The colours that are open, the innermost last.
        std::vector<Colour> colors;
        float alpha = 1;
        /// 1 for lowered, 2 for raised.
        int sub = 0;
        bool bold = false;
        bool italic = false;
        bool underline = false;
        bool strike = false;
        bool ignoreColor = false;
    };
    /// True if a tag begins at the index, which then moves behind it.
    static bool ParseSymbol(std::u16string_view text, int& index);
    /// The same, and applies the tag.
    static bool ParseSymbol(std::u16string_view text, int& index, Markup& markup, bool premultiply);

    static float ParseAlpha(std::u16string_view text, int index);
    static Colour ParseColor(std::u16string_view text, int offset) { return ParseColor24(text, offset); }
    static Colour ParseColor24(std::u16string_view text, int offset);
    static Colour ParseColor32(std::u16string_view text, int offset);
    static std::u16string EncodeColor(const Colour& color) { return EncodeColor24(color); }
    /// The text in a colour of its own.
    static std::u16string EncodeColor(std::u16string_view text, const Colour& color);
    static std::u16string EncodeColor24(const Colour& color);
    static std::u16string EncodeColor32(const Colour& color);
    static std::u16string EncodeAlpha(float alpha);
    static bool IsHex(char16_t character);

    /// The text without its tags.
    static std::u16string StripSymbols(std::u16string_view text);

    /// Quotes a text that a player has written for use inside another text, so that nothing in it is taken for markup
    /// or symbols.
    static std::string Escape(std::string_view written);

    /// Makes a link of the next address that begins with the prefix, and moves the index behind it. False when there is
    /// none; the index is then -1.
    static bool ReplaceLink(std::u16string& text, int& index, std::u16string_view prefix);
    static void ReplaceLinks(std::u16string& text);
    /// Makes a link of the next occurrence of the keyword in any letter case. False when there is none from the index
    /// on.
    static bool InsertHyperlink(std::u16string& text, int& index, std::u16string_view keyword,
                                std::u16string_view link);

    // Measuring and wrapping

    const FontSymbol* GetSymbol(std::u16string_view text, int index) const;
    /// The character's advance, 0 when the font hasn't got it. The previous one counts for kerning.
    float GetGlyphWidth(char16_t ch, char16_t prev = 0) const;
    std::optional<GlyphInfo> GetGlyph(char16_t ch, char16_t prev = 0) const;

    /// The size of a text as it is printed within the region's width.
    Vec2 CalculatePrintedSize(std::u16string_view text) const;
    /// The first position from which the rest of a single line fits into the region.
    int CalculateOffsetToFit(std::u16string_view text) const;
    std::u16string GetEndOfLineThatFits(std::u16string_view text) const;

    /// Breaks a text into lines that fit the region; true when all of it fits. With keepCharCount breaks only replace
    /// spaces, so positions stay the same. wrapLineColors makes each line open and close its own colours.
    bool WrapText(std::u16string_view text, std::u16string& finalText, bool keepCharCount, bool wrapLineColors,
                  bool useEllipsis) const;
    bool WrapText(std::u16string_view text, std::u16string& finalText, bool wrapLineColors = false) const {
        return WrapText(text, finalText, false, wrapLineColors, false);
    }
    static bool IsSpace(char16_t ch);
    static void EndLine(std::u16string& text);
    static void ReplaceSpaceWithNewline(std::u16string& text);

    /// Moves a finished line's vertices, those from the index on, to where the alignment wants them. There are 4 for a
    /// printed character, 2 for its box and 1 for a position.
    void Align(std::vector<Vec3>& verts, int indexOffset, float printedWidth, int elements) const;
    static void Adjust(std::vector<Vec3>& verts, int indexOffset, float yOffset);

    // Printing. The first line's top is at y = 0, and lines go down.

    /// Adds four vertices for each character and symbol.
    void Print(std::u16string_view text, std::vector<Vec3>& verts, std::vector<Vec2>* uvs,
               std::vector<Colour>* cols) const;

    /// Adds a point for each boundary between characters and the position that it stands for.
    void PrintApproximateCharacterPositions(std::u16string_view text, std::vector<Vec3>& verts,
                                            std::vector<int>& indices) const;
    /// Adds two corners for each character and its position.
    void PrintExactCharacterPositions(std::u16string_view text, std::vector<Vec3>& verts,
                                      std::vector<int>& indices) const;
    /// Adds the caret at the end position, and the highlight of what lies between start and end.
    void PrintCaretAndSelection(std::u16string_view text, int start, int end, std::vector<Vec3>* caret,
                                std::vector<Vec3>* highlight) const;

    /// The position of the character whose box holds the point.
    static std::optional<int> GetExactCharacterIndex(const std::vector<Vec3>& verts, const std::vector<int>& indices,
                                                     const Vec2& point);
    /// The position nearest to the point: first by line, then along it.
    static int GetApproximateCharacterIndex(const std::vector<Vec3>& verts, const std::vector<int>& indices,
                                            const Vec2& point);

    // Editing

    /// Cuts a text to a limit of display units and keeps its tags in pairs; the caret stays at its character. 0 for no
    /// limit.
    std::u16string StripSymbol(std::u16string_view text, int& currentIndex, int limit) const;
    /// The start of the tags around a position, and their end in `tail`.
    int GetCorrectSymbolIndex(std::u16string_view text, int currentIndex, int& tail) const;
    /// Passes the plain text between tags and symbols through a filter.
    std::u16string ProfanityFilter(std::u16string_view text,
                                   const Delegate<std::u16string(std::u16string_view)>& filterFunc) const;
    /// How many display units a character takes: 2 for Chinese, 1 for most others.
    static int GetCharacterWidth(char16_t ch);
    static int GetStringWidth(std::u16string_view text);

    /// An element of a text: a symbol or a single character.
    struct Element {
        const FontSymbol* symbol = nullptr;
        /// How many characters it takes in the text.
        int length = 1;
        float width = 0;
        /// A symbol's height; characters are as high as the line.
        float height = 0;
    };
    Element ElementAt(std::u16string_view text, int index, char16_t prev) const;
    const FontSymbol* FindSymbol(std::u16string_view text, int index) const;
    /// How much a line grows for its tallest symbol.
    float ExtraHeight(float tallest) const { return std::max(tallest - finalLineHeight, 0.f); }

private:
    void Justify(std::vector<Vec3>& verts, int indexOffset, float printedWidth, int elements) const;
};

}  // namespace engine
