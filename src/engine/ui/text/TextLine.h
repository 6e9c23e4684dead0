#pragma once

#include "engine/ui/text/SymbolText.h"

#include <vector>

namespace engine {

/// The pen of SymbolText while it goes over a text line by line.
struct TextPen {
    float x = 0;
    /// How far the top of the line lies below the text's.
    float y = 0;
    /// The tallest symbol of the line.
    float tallest = 0;
    char16_t prev = 0;
};

/// The vertices that a line adds to a list. When the line is finished, they are aligned and make room for tall symbols.
class TextLine {
public:
    TextLine(const SymbolText& text, std::vector<Vec3>* verts, int elements)
        : text(text), verts(verts), elements(elements), start(verts ? int(verts->size()) : 0) {}

    /// To be called before the pen moves to the next line.
    void Finish(const TextPen& pen) {
        if (!verts) return;
        text.Align(*verts, start, pen.x - text.finalSpacingX, elements);
        SymbolText::Adjust(*verts, start, -text.ExtraHeight(pen.tallest));
        start = int(verts->size());
    }

private:
    const SymbolText& text;
    std::vector<Vec3>* verts;
    int elements;
    int start;
};

/// The words of texts without blanks between them, such as Thai. A word moves to the next line as a whole.
class JoinedWords {
public:
    JoinedWords(const SymbolText& settings, std::u16string_view text);

    bool BeginsAt(int index) const { return std::ranges::binary_search(starts, index); }
    /// True if a word begins here, and the line has no room for it. The pen is at x.
    bool NeedsNewLine(int index, float x) const;

private:
    const SymbolText& settings;
    const std::u16string_view text;
    /// Where a line may break.
    std::vector<int> starts;
};

/// Moves the pen to the start of the next line.
inline void StartNextLine(const SymbolText& text, TextPen& pen) {
    pen = {.y = pen.y + text.ExtraHeight(pen.tallest) + text.finalLineHeight};
}

}  // namespace engine
