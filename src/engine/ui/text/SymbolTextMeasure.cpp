// Measuring and aligning lines of SymbolText.

#include "engine/ui/text/TextLine.h"

namespace engine {

Vec2 SymbolText::CalculatePrintedSize(std::u16string_view text) const {
    if (text.empty()) return {0, 0};
    // Tags take no room, so they are removed first, and all indices below count in the plain text.
    const std::u16string plain = encoding ? StripSymbols(text) : std::u16string(text);
    Prepare(plain);

    const JoinedWords joinedWords(*this, plain);
    Vec2 size{0, 0};
    float x = 0;
    float tallest = 0;
    char16_t prev = 0;
    const auto endLine = [&] {
        size.y += ExtraHeight(tallest) + finalLineHeight;
        x = tallest = 0;
    };
    for (int i = 0; i < int(plain.size()); ++i) {
        if (plain[i] == u'\n') {
            size.x = std::max(size.x, x);
            endLine();
        }
        if (plain[i] < u' ') continue;
        const Element element = ElementAt(plain, i, prev);
        if (!element.symbol && element.width == 0) continue;
        const float width = element.width + finalSpacingX;
        // The sum is rounded before it is compared, so a line of 100.4 still fits into a region of
        // 100.
        if (RoundToEven(x + width) > regionWidth || joinedWords.NeedsNewLine(i, x)) {
            // The spacing behind the last character isn't part of the width: three characters of
            // 10 with a spacing of 2 bring x to 36, but the line measures 34.
            if (x > size.x) size.x = x - finalSpacingX;
            endLine();
        }
        x += width;
        tallest = std::max(tallest, element.height);
        prev = element.symbol ? 0 : plain[i];
        // One less than the length, because the loop adds one itself.
        i += element.length - 1;
    }
    if (x > size.x) size.x = x - finalSpacingX;
    // The last line has no break behind it, so its height is added here.
    endLine();
    return size;
}

// Finds where the longest end of the text that fits begins. The elements are read from the front,
// since tags and the previous character are only known that way, and are then taken off from the
// back. With four characters of 10 and a region of 25, two fit, 5 remains, and the result is 2. It
// is 0 when everything fits.
int SymbolText::CalculateOffsetToFit(std::u16string_view text) const {
    if (text.empty() || regionWidth < 1) return 0;
    Prepare(text);

    struct Visible {
        float width;
        int end;
    };
    std::vector<Visible> visible;
    char16_t prev = 0;
    for (int i = 0; i < int(text.size());) {
        // Tags are skipped and not removed, so the offset counts in the text as given.
        if (encoding && ParseSymbol(text, i)) continue;
        const Element element = ElementAt(text, i, prev);
        prev = element.symbol ? 0 : text[i];
        i += element.length;
        if (element.symbol || element.width != 0) visible.push_back({element.width + finalSpacingX, i});
    }

    float room = regionWidth;
    while (!visible.empty() && room >= visible.back().width) {
        room -= visible.back().width;
        visible.pop_back();
    }
    // Tags in front of the first character that fits stay with it.
    return visible.empty() ? 0 : visible.back().end;
}

std::u16string SymbolText::GetEndOfLineThatFits(std::u16string_view text) const {
    return std::u16string(text.substr(CalculateOffsetToFit(text)));
}

// Moves everything from indexOffset to the end of verts, so it has to run while the line is the
// last thing in there. A line wider than the rectangle isn't moved to the right or the centre.
void SymbolText::Align(std::vector<Vec3>& verts, int indexOffset, float printedWidth, int elements) const {
    const float room = rectWidth - printedWidth;
    const auto move = [&](float distance) {
        for (size_t i = indexOffset; i < verts.size(); ++i) verts[i].x += distance;
    };
    if (alignment == Alignment::Right && room >= 0) move(room);
    if (alignment == Alignment::Center && room >= 0) {
        // Keeps the characters on whole pixels when only one of both widths is odd.
        const bool isBetweenPixels = (int(RoundToEven(room)) + rectWidth) % 2 != 0;
        move(room * 0.5f + (isBetweenPixels ? 0.5f * fontScale : 0));
    }
    if (alignment == Alignment::Justified) Justify(verts, indexOffset, printedWidth, elements);
}

void SymbolText::Justify(std::vector<Vec3>& verts, int indexOffset, float printedWidth, int elements) const {
    // The last line of a paragraph mostly stays as it is.
    if (printedWidth < rectWidth * 0.65f || (rectWidth - printedWidth) * 0.5f < 1) return;
    // The number of characters, with elements vertices for each. With a single one the loop below
    // doesn't run, so count - 1 is never a divisor of 0.
    const int count = (int(verts.size()) - indexOffset) / elements;
    const float scale = rectWidth / printedWidth;
    // The first character keeps its place.
    for (int i = 1; i < count; ++i) {
        Vec3* character = &verts[indexOffset + i * elements];
        const float left = character[0].x;
        // The left corners come first, so the second half begins on the right side: vertex 2 of 4,
        // or 1 of 2.
        const float right = character[elements / 2].x;
        const float width = right - left;
        const float progress = i * (1.f / (count - 1));
        // Spreads the gaps but keeps the width of a character. Five characters of 16 in a
        // rectangle of 100 have a scale of 1.25: the last moves from 64..80 to 84..100, and the
        // middle one from 32..48 to 42..58.
        const float newLeft = RoundToEven(Lerp(left * scale, right * scale - width, progress));
        const float newRight = RoundToEven(Lerp(left * scale + width, right * scale, progress));
        for (int corner = 0; corner < elements; ++corner)
            character[corner].x = corner < std::max(elements / 2, 1) ? newLeft : newRight;
    }
}

void SymbolText::Adjust(std::vector<Vec3>& verts, int indexOffset, float yOffset) {
    for (size_t i = indexOffset; i < verts.size(); ++i) verts[i].y += yOffset;
}

}  // namespace engine
