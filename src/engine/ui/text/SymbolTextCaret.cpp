// Finding the characters of a printed text, and printing the caret.

#include "engine/ui/text/TextLine.h"

#include <cmath>

namespace engine {

namespace {

/// An empty text has one place for a caret.
std::u16string_view OrSpace(std::u16string_view text) {
    // A space instead of nothing lets GoOver run its loop once, so an empty text still gets
    // positions and a line height.
    return text.empty() ? u" " : text;
}

/// Goes over a text as it is printed and moves the pen. Calls reach(index) at every position, pass(index, element,
/// left) behind everything visible, and endLine(index) where a line ends. False when the region is too narrow for the
/// rest.
template <class Reach, class Pass, class EndLine>
bool GoOver(std::u16string_view text, const SymbolText& settings, TextPen& pen, Reach reach, Pass pass,
            EndLine endLine) {
    // Every index handed to joinedWords below counts in this same text.
    const JoinedWords joinedWords(settings, text);
    for (int i = 0; i < int(text.size());) {
        reach(i);
        // The break itself is handed on as index, so a caller can tell whether the line end is
        // selected. It then falls into the branch below, which steps over it.
        if (text[i] == u'\n') endLine(i);
        if (text[i] < u' ') {
            pen.prev = 0;
            ++i;
            continue;
        }
        // ParseSymbol has moved i behind the tag. A tag takes no width, and pen.prev stays, so the
        // characters on both sides of it still count as neighbours.
        if (settings.encoding && SymbolText::ParseSymbol(text, i)) continue;

        const SymbolText::Element element = settings.ElementAt(text, i, pen.prev);
        if (element.symbol || element.width != 0) {
            const float width = element.width + settings.finalSpacingX;
            if (RoundToEven(pen.x + width) > settings.regionWidth || joinedWords.NeedsNewLine(i, pen.x)) {
                // On an empty line a further break would give no more room, so the walk ends here.
                if (pen.x == 0) return false;
                endLine(i);
            }
            // Read after a possible endLine, which may have moved the pen to a new line.
            const float left = pen.x;
            pen.x += width;
            pen.tallest = std::max(pen.tallest, element.height);
            pen.prev = element.symbol ? 0 : text[i];
            // The pen already stands behind the element and its spacing, so pass has the left edge
            // in left and the right edge in pen.x.
            pass(i, element, left);
        }
        i += element.length;
    }
    return true;
}

}  // namespace

// Gives one point for each place a caret can stand, halfway up the line, with indices[i] belonging
// to verts[i]. An index can occur twice: "ab" gives 0, 1, 1, 2, 2, because the place behind a
// character is also the place before the next. GetApproximateCharacterIndex reads this layout.
void SymbolText::PrintApproximateCharacterPositions(std::u16string_view text, std::vector<Vec3>& verts,
                                                    std::vector<int>& indices) const {
    text = OrSpace(text);
    Prepare(text);
    TextPen pen;
    TextLine line(*this, &verts, 1);
    const auto add = [&](int index) {
        verts.emplace_back(pen.x, -pen.y - fontScale * fontSize * 0.5f, 0);
        indices.push_back(index);
    };
    const auto addEnd = [&](int index, const Element& element, float) { add(index + element.length); };
    const auto endLine = [&](int) {
        line.Finish(pen);
        StartNextLine(*this, pen);
    };
    if (!GoOver(text, *this, pen, add, addEnd, endLine)) return;
    // GoOver doesn't reach the end of the text itself. After a final line break this point lies on
    // the new line.
    add(int(text.size()));
    line.Finish(pen);
}

// Gives two opposite corners for each visible element, so indices[i] belongs to verts[2 * i] and
// verts[2 * i + 1]. Tags and control characters get no box. GetExactCharacterIndex depends on this
// pairing.
void SymbolText::PrintExactCharacterPositions(std::u16string_view text, std::vector<Vec3>& verts,
                                              std::vector<int>& indices) const {
    text = OrSpace(text);
    Prepare(text);
    TextPen pen;
    TextLine line(*this, &verts, 2);
    const auto addBox = [&](int index, const Element&, float left) {
        // The pen counts downwards and vertices upwards, so the bottom corner comes first as the
        // smaller one: with pen.y 0 and a scaled size of 20, y runs from -20 to 0.
        verts.emplace_back(left, -pen.y - fontScale * fontSize, 0);
        verts.emplace_back(pen.x, -pen.y, 0);
        indices.push_back(index);
    };
    const auto endLine = [&](int) {
        line.Finish(pen);
        StartNextLine(*this, pen);
    };
    if (GoOver(text, *this, pen, [](int) {}, addBox, endLine)) line.Finish(pen);
}

std::optional<int> SymbolText::GetExactCharacterIndex(const std::vector<Vec3>& verts, const std::vector<int>& indices,
                                                      const Vec2& point) {
    for (size_t i = 0; i < indices.size(); ++i) {
        const Vec3& low = verts[i * 2];
        const Vec3& high = verts[i * 2 + 1];
        // The edges count as inside, so a point on the border of two boxes goes to the earlier
        // one.
        if (point.x >= low.x && point.x <= high.x && point.y >= low.y && point.y <= high.y) return indices[i];
    }
    return {};
}

// The line is chosen first and x decides only within it. With points at y -10 and -30, a click at
// y -12 stays on the upper line however far away its characters are. Without any points the result
// is 0.
int SymbolText::GetApproximateCharacterIndex(const std::vector<Vec3>& verts, const std::vector<int>& indices,
                                             const Vec2& point) {
    int nearest = 0;
    Vec2 least(INFINITY);
    for (size_t i = 0; i < indices.size(); ++i) {
        const Vec2 distance = glm::abs(point - Vec2(verts[i]));
        // Equal distances don't skip, so the later of two equally near points wins.
        if (distance.y > least.y || (distance.y == least.y && distance.x > least.x)) continue;
        least = distance;
        nearest = indices[i];
    }
    return nearest;
}

namespace {

/// Prints the caret and the highlight of a selection while it goes over the text.
class SelectionPrinter {
public:
    // The caret stands at end, which may lie before start when a selection was made backwards; low
    // and high put the two in order. Either vector may be null, and then nothing is printed for
    // it.
    SelectionPrinter(const SymbolText& settings, int start, int end, std::vector<Vec3>* caret,
                     std::vector<Vec3>* highlight)
        : settings(settings),
          caretPosition(end),
          low(std::min(start, end)),
          high(std::max(start, end)),
          caret(caret),
          highlight(highlight),
          caretLine(settings, caret, 4),
          highlightLine(settings, highlight, 4) {}

    void Run(std::u16string_view text) {
        const auto reach = [&](int index) {
            // A tag or a longer element is stepped over in one go, so the exact index may never be
            // reached. In "[b]x" with tags on, a caret at 2 lands at index 3.
            if (caretPosition <= index) PlaceCaret();
        };
        const auto pass = [&](int index, const SymbolText::Element& element, float left) {
            // The right edge leaves out the spacing, unlike pen.x.
            Highlight(IsSelected(index), left, left + element.width);
        };
        const auto endLine = [&](int index) { EndLine(IsSelected(index)); };
        if (!GoOver(text, settings, pen, reach, pass, endLine)) return;
        // Serves a caret at or behind the end; one that is already placed stays.
        PlaceCaret();
        // The end of the text counts as a selected line end when a selection that isn't empty
        // reaches it.
        EndLine(low < int(text.size()) && high == int(text.size()));
    }

private:
    bool IsSelected(int index) const { return index >= low && index < high; }
    float Top() const { return -pen.y; }
    float Bottom() const { return -pen.y - settings.fontScale * settings.fontSize; }

    void PlaceCaret() {
        // Run asks again at every later index, so the first call has to win.
        if (!caret || isPlaced) return;
        isPlaced = true;
        AddQuad(*caret, pen.x - 1, pen.x - 1 + settings.pixelSizeAdjustment);
    }

    void AddQuad(std::vector<Vec3>& verts, float left, float right) const {
        // Bottom left, top left, top right, bottom right. Highlight and CloseHighlight add the
        // same order in two halves.
        verts.insert(verts.end(), {{left, Bottom(), 0}, {left, Top(), 0}, {right, Top(), 0}, {right, Bottom(), 0}});
    }

    /// Opens the highlight at the first selected character of a line and closes it behind the last.
    void Highlight(bool isSelected, float left, float right) {
        if (!highlight) return;
        if (isSelected && !isOpen) highlight->insert(highlight->end(), {{left, Bottom(), 0}, {left, Top(), 0}});
        // Closing comes before rightEdge is overwritten, so the highlight ends at the last
        // selected character and not at this one.
        if (!isSelected && isOpen) CloseHighlight();
        isOpen = isSelected;
        rightEdge = right;
    }

    void CloseHighlight() {
        highlight->insert(highlight->end(), {{rightEdge, Top(), 0}, {rightEdge, Bottom(), 0}});
        isOpen = false;
    }

    void EndLine(bool isSelected) {
        // An open highlight has just two of its four corners. It must be complete before
        // highlightLine is finished, and the pen may move on only after that.
        if (isOpen) {
            CloseHighlight();
        } else if (highlight && isSelected) {
            // A selected line end without text before it shows as a small mark.
            AddQuad(*highlight, pen.x, pen.x + 2);
        }
        caretLine.Finish(pen);
        highlightLine.Finish(pen);
        StartNextLine(settings, pen);
    }

    const SymbolText& settings;
    const int caretPosition;
    const int low;
    const int high;
    std::vector<Vec3>* const caret;
    std::vector<Vec3>* const highlight;
    // Both are finished with the same pen, so the caret and the highlight follow the same line.
    TextLine caretLine;
    TextLine highlightLine;

    TextPen pen;
    bool isPlaced = false;
    bool isOpen = false;
    /// Where the last character ended.
    float rightEdge = 0;
};

}  // namespace

void SymbolText::PrintCaretAndSelection(std::u16string_view text, int start, int end, std::vector<Vec3>* caret,
                                        std::vector<Vec3>* highlight) const {
    text = OrSpace(text);
    Prepare(text);
    SelectionPrinter(*this, start, end, caret, highlight).Run(text);
}

}  // namespace engine
