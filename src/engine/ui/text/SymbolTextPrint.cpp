// Printing texts as triangles.

#include "engine/ui/text/TextLine.h"
#include "engine/ui/text/ThaiForms.h"

namespace engine {

namespace {

using GlyphInfo = SymbolText::GlyphInfo;

/// A bold character is four copies that lie a little apart.
constexpr Vec2 kBoldOffsets[] = {{-0.25f, 0}, {0.25f, 0}, {0, -0.25f}, {0, 0.25f}};
// Scales the corners of sub and sup characters as well as how far they move the pen.
constexpr float kSmallSize = 0.75f;

/// Four corners in the order of GlyphInfo.
template <class T>
using Corners = std::array<T, 4>;

Corners<Vec3> Quad(const Vec2& a, const Vec2& b) {
    // The first two corners are on the left and the last two on the right. Slant, the gradient,
    // the texture places and Justify count on this order.
    return {Vec3(a.x, a.y, 0), Vec3(a.x, b.y, 0), Vec3(b.x, b.y, 0), Vec3(b.x, a.y, 0)};
}

// Goes over a text once, applies its tags to markup and appends four vertices for each quad.
// verts, uvs and cols grow in step, and the last two may be null.
class Printer {
public:
    Printer(const SymbolText& settings, std::vector<Vec3>& verts, std::vector<Vec2>* uvs, std::vector<Colour>* cols)
        : settings(settings), verts(verts), uvs(uvs), cols(cols), line(settings, &verts, 4) {
        // Lies at the bottom of the stack, where [-] can't remove it, so colors.back() exists at
        // all times.
        markup.colors.push_back(Colour::white);
    }

    void Run(std::u16string_view text, const JoinedWords& joinedWords) {
        for (int i = 0; i < int(text.size());) {
            const char16_t ch = text[i];
            if (ch == u'\n') {
                EndLine();
                ++i;
            } else if (ch < u' ') {
                pen.prev = ch;
                ++i;
            } else if (settings.encoding && SymbolText::ParseSymbol(text, i, markup, settings.premultiply)) {
                // The tag may have changed the stack, the alpha or ignoreColor, and all of them go
                // into the colour of what follows.
                UpdateColour();
            } else {
                // Breaks for joined words happen here, and breaks for lack of width in MakeRoom.
                if (joinedWords.NeedsNewLine(i, pen.x)) EndLine();
                const SymbolText::Element element = settings.ElementAt(text, i, pen.prev);
                const bool hasRoom = element.symbol ? PrintSymbol(*element.symbol)
                                                    : PrintCharacter(text.substr(i, element.length), element.width);
                if (!hasRoom) return;
                i += element.length;
            }
        }
        line.Finish(pen);
    }

private:
    void EndLine() {
        line.Finish(pen);
        StartNextLine(settings, pen);
    }

    /// Begins a new line when the present one can't hold the width; false when none can.
    bool MakeRoom(float width) {
        if (RoundToEven(pen.x + width) <= settings.regionWidth) return true;
        if (pen.x == 0) return false;
        EndLine();
        return true;
    }

    void UpdateColour() {
        const auto& colors = markup.colors;
        color = markup.ignoreColor ? colors.back() : settings.tint * colors.back();
        // Replaces the alpha from the line above. The alpha of the tags and of the tint count even
        // inside of [c]: 1 * 0.5 * 0.5 gives 0.25.
        color.a = colors.back().a * markup.alpha * settings.tint.a;
        for (size_t i = 0; i + 2 < colors.size(); ++i) color.a *= colors[i].a;
    }

    bool PrintSymbol(const FontSymbol& symbol) {
        const float scale = settings.fontScale;
        // Comes before corner is worked out, since it may move the pen to a new line.
        if (!MakeRoom(scale * symbol.advance)) return false;
        // The symbol stands on the bottom of the line and grows upwards.
        const Vec2 corner{pen.x + scale * symbol.offsetX,
                          -(pen.y + scale * settings.fontSize + scale * symbol.offsetY)};
        const Rect& place = symbol.uvRect;
        const Vec2 low = place.Min();
        const Vec2 high = place.Max();
        Colour tint = settings.symbolStyle == SymbolStyle::Colored ? color : Colour{1, 1, 1, color.a};
        // The caller draws the symbols that aren't from the font; here they only take up room.
        if (settings.useFakeSymbols) tint = {1, 1, 1, 0};
        // The texture places follow the corner order of Quad. A symbol is never made bold, slanted
        // or underlined.
        Add(Quad(corner, corner + Vec2(symbol.width, symbol.height) * scale),
            {low, {low.x, high.y}, high, {high.x, low.y}}, {tint, tint, tint, tint}, false);

        pen.x += settings.finalSpacingX + scale * symbol.advance;
        pen.tallest = std::max(pen.tallest, scale * symbol.height);
        pen.prev = 0;
        return true;
    }

    /// A character and the signs above and below it.
    bool PrintCharacter(std::u16string_view character, float width) {
        const auto glyph = settings.GetGlyph(character[0], pen.prev);
        // A character without a glyph is left out, and true lets Run go on with the next.
        if (!glyph) return true;
        // A negative spacing pulls the next character closer and so counts as room. A positive one
        // isn't counted: a width of 10 at 90 fits into 100 with any spacing.
        if (!MakeRoom(width + std::min(settings.finalSpacingX, 0.f))) return false;
        PrintGlyph(*glyph, character[0]);
        pen.prev = character[0];
        // The signs get no check for room, so they stay on the line of their character.
        for (const char16_t sign : character.substr(1)) {
            const auto signGlyph = settings.GetGlyph(sign);
            if (!signGlyph) continue;
            // Spacing stands behind the whole character.
            pen.x -= settings.finalSpacingX;
            PrintGlyph(*signGlyph, sign);
        }
        return true;
    }

    // Takes the glyph by value, because MakeSmall changes it.
    void PrintGlyph(GlyphInfo glyph, char16_t ch) {
        if (markup.sub != 0) MakeSmall(glyph);
        const float left = pen.x;
        pen.x += settings.finalSpacingX + glyph.advance;
        // Shortens the whole step with its spacing: an advance from 10 to 18 ends at 16.
        if (markup.sub != 0) pen.x = RoundToEven(left + (pen.x - left) * kSmallSize);

        const bool hasLine = markup.underline || markup.strike;
        // A line runs on across spaces.
        if (SymbolText::IsSpace(ch) && !hasLine) return;
        const Vec2 origin{left, -pen.y};
        Corners<Vec3> corners = Quad(origin + glyph.v0, origin + glyph.v1);
        if (markup.italic) Slant(corners);
        Add(corners, {glyph.u0, glyph.u1, glyph.u2, glyph.u3}, ColoursOf(glyph), markup.bold);
        if (hasLine) PrintLine(left, ch);
    }

    void MakeSmall(GlyphInfo& glyph) const {
        // In parts of the line's height, with y upwards: at 20, sub moves down by 8 and sup up by
        // 1.
        const float move = settings.fontScale * settings.fontSize * (markup.sub == 1 ? -0.4f : 0.05f);
        for (Vec2* corner : {&glyph.v0, &glyph.v1}) *corner = *corner * kSmallSize + Vec2(0, move);
    }

    static void Slant(Corners<Vec3>& corners) {
        // The sign follows the order of the corners, so the upper edge goes to the right whichever
        // of v0 and v1 is higher. A height of 20 moves each edge by 2.
        const float slant = (corners[1].y - corners[0].y) * 0.1f;
        for (int i : {0, 3}) corners[i].x -= slant;
        for (int i : {1, 2}) corners[i].x += slant;
    }

    /// The part of the line under or through a character: the middle of a dash, stretched.
    void PrintLine(float left, char16_t ch) {
        // With both styles on, the strike is the one that is drawn.
        const auto dash = settings.GetGlyph(markup.strike ? u'-' : u'_', ch);
        if (!dash) return;
        // One column of the dash is stretched over the whole width, so its ends don't show where
        // pieces meet. Each piece reaches to pen.x, where the next begins.
        const float middle = (dash->u0.x + dash->u2.x) * 0.5f;
        const Vec2 low{middle, dash->u0.y};
        const Vec2 high{middle, dash->u2.y};
        Add(Quad({left, dash->v0.y - pen.y}, {pen.x, dash->v1.y - pen.y}), {low, high, high, low}, ColoursOf(*dash),
            markup.bold);
    }

    Corners<Colour> ColoursOf(const GlyphInfo& glyph) const {
        // A glyph in a single channel gets its marked colour at all corners and no gradient.
        if (glyph.channel != 0 && glyph.channel != 15) {
            const Colour packed = InChannel(glyph.channel);
            return {packed, packed, packed, packed};
        }
        if (!settings.gradient) return {color, color, color, color};
        const Colour first = GradientAt(glyph.v0.y);
        const Colour second = GradientAt(glyph.v1.y);
        return {first, second, second, first};
    }

    Colour GradientAt(float y) const {
        const float height = settings.finalSize * settings.pixelDensity;
        // y is measured from the top of the line, so each line runs through the whole gradient: 0
        // gives the top colour, and a full height below gives the bottom colour.
        return Lerp(settings.gradientBottom * color, settings.gradientTop * color,
                    (height + y / settings.fontScale) / height);
    }

    /// The shader of packed fonts finds the channel by its brightness.
    Colour InChannel(int channel) const {
        // For colours from 0 to 1 this leaves every channel at 0.49 or less, and the addition
        // lifts the chosen one to 0.51 or more, so the two stay apart on either side of one half.
        Colour packed = color * Colour{0.49f, 0.49f, 0.49f, 0.49f};
        if (channel == 1) packed.b += 0.51f;
        if (channel == 2) packed.g += 0.51f;
        if (channel == 4) packed.r += 0.51f;
        if (channel == 8) packed.a += 0.51f;
        return packed;
    }

    void Add(const Corners<Vec3>& corners, const Corners<Vec2>& places, const Corners<Colour>& colours, bool isBold) {
        for (const Vec2& offset : kBoldOffsets) {
            for (const Vec3& corner : corners) verts.push_back(isBold ? corner + Vec3(offset, 0) : corner);
            if (uvs) uvs->insert(uvs->end(), places.begin(), places.end());
            if (cols) cols->insert(cols->end(), colours.begin(), colours.end());
            // A character that isn't bold needs just the first round, in which the offset isn't
            // used.
            if (!isBold) return;
        }
    }

    const SymbolText& settings;
    std::vector<Vec3>& verts;
    std::vector<Vec2>* uvs;
    std::vector<Colour>* cols;

    TextPen pen;
    TextLine line;
    SymbolText::Markup markup;
    // Equals the tint times the white in markup, so it is right before any tag is read. It reads
    // settings, which must therefore stay declared above it.
    Colour color = settings.tint;
};

}  // namespace

void SymbolText::Print(std::u16string_view text, std::vector<Vec3>& verts, std::vector<Vec2>* uvs,
                       std::vector<Colour>* cols) const {
    const std::u16string forms = ChooseThaiForms(text);
    Prepare(forms);
    // The printer walks the forms, while the joined words are found in the text as given, so both
    // need the same indices.
    Printer(*this, verts, uvs, cols).Run(forms, JoinedWords(*this, text));
}

}  // namespace engine
