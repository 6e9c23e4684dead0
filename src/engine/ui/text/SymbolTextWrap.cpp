// Breaking texts into lines.

#include "engine/base/text/Utf16.h"
#include "engine/ui/text/Clusters.h"
#include "engine/ui/text/TextLine.h"

namespace engine {

namespace {

/// From here on characters are Chinese, Japanese or Korean: such texts break anywhere.
constexpr char16_t kFirstEastern = 0x3000;
constexpr int kNoLimit = 1000000;

/// One run over a text. It copies finished words and lines to the output and keeps where the rest begins.
class LineBreaker {
public:
    LineBreaker(const SymbolText& settings, std::u16string_view text, int lineLimit, bool keepCharCount,
                bool wrapLineColors, bool useEllipsis)
        : settings(settings),
          text(text),
          lineLimit(lineLimit),
          keepCharCount(keepCharCount),
          wrapLineColors(wrapLineColors),
          useEllipsis(useEllipsis),
          joinedWords(settings, text),
          remaining(settings.regionWidth) {}

    /// True when everything fits.
    bool Run() {
        if (wrapLineColors) {
            markup.colors.push_back(settings.tint);
            output = ColourTag(settings.tint);
        }
        while (at < int(text.size()) && !isFull) Step();
        if (!wasCut) CopyTo(at);
        if (wrapLineColors) output += u"[-]";
        if (!fits) return false;
        return at == int(text.size()) || lineCount <= std::min(settings.maxLines, lineLimit);
    }

    std::u16string output;

private:
    using Element = SymbolText::Element;

    static std::u16string ColourTag(const Colour& color) { return u"[" + SymbolText::EncodeColor24(color) + u"]"; }

    void Step() {
        const char16_t ch = text[at];
        isEastern |= ch >= kFirstEastern;
        if (ch == u'\n') return TakeNewline();
        if (settings.encoding && TakeTag()) return;

        if (start < at && joinedWords.BeginsAt(at)) {
            CopyTo(at);
            lineIsEmpty = false;
        }
        const Element element = settings.ElementAt(text, at, prev);
        const bool isSpace = !element.symbol && SymbolText::IsSpace(ch);
        if (!element.symbol && !isSpace && element.width == 0) {
            ++at;
            return;
        }
        const float width = element.width + settings.finalSpacingX;
        AddToLine(width);
        if (isSpace && !isEastern && start < at) EndWord();
        if (RoundToEven(remaining) >= 0) {
            prev = element.symbol ? 0 : ch;
            at += element.length;
        } else if (lineCount < lineLimit && !lineIsEmpty) {
            // The whole word moves to the next line.
            BreakLine();
            at = start;
        } else {
            BreakWord(element, width, isSpace);
        }
    }

    void AddToLine(float width) {
        if (useEllipsis) visible.push_back({at, remaining});
        remaining -= width;
    }

    void TakeNewline() {
        if (lineCount == lineLimit) {
            isFull = true;
            return;
        }
        CopyTo(at);
        output += u'\n';
        StartLine();
        start = ++at;
    }

    bool TakeTag() {
        if (!wrapLineColors) return SymbolText::ParseSymbol(text, at);
        if (!SymbolText::ParseSymbol(text, at, markup, settings.premultiply)) return false;
        CopyTo(at);
        return true;
    }

    /// Copies a word with the space behind it, unless the space is the first that the last line can't hold.
    void EndWord() {
        endsWithoutSpace = lineCount == lineLimit && remaining <= 0;
        CopyTo(endsWithoutSpace ? at : at + 1);
        start = at + 1;
        lineIsEmpty = false;
    }

    /// A word is too long for a line of its own, or the last line is full.
    void BreakWord(const Element& element, float width, bool isSpace) {
        if (useEllipsis && lineCount == lineLimit && EndWithDots()) return;
        CopyTo(at);
        if (wrapLineColors) output += u"[-]";
        if (lineCount == lineLimit) {
            ++lineCount;
            fits = fits && (isSpace || isEastern);
            isFull = wasCut = true;
            return;
        }
        BreakLine();
        start = isSpace ? at + 1 : at;
        if (!isSpace) {
            AddToLine(width);
            fits = fits && isEastern;
        }
        at += element.length;
    }

    /// Takes back as many characters of the last line as the dots need; false when the line is too short for them.
    bool EndWithDots() {
        const float dots = 3 * (settings.GetGlyphWidth(u'.', u'.') + settings.finalSpacingX);
        if (at <= 1 || dots >= settings.regionWidth) return false;
        float room = visible.back().room;
        int end = at;
        for (size_t i = visible.size() - 1; room < dots && i > 0 && visible[i - 1].at > 0; --i) {
            end = visible[i - 1].at;
            room = visible[i - 1].room;
        }
        if (room < dots) return false;

        if (end < start) output.resize(output.size() - (start - end - (endsWithoutSpace ? 1 : 0)));
        CopyTo(end);
        while (!output.empty() && SymbolText::IsSpace(output.back())) output.pop_back();
        output += u"...";
        ++lineCount;
        at = end;
        isFull = wasCut = true;
        return true;
    }

    void CopyTo(int end) {
        if (end <= start) return;
        output += text.substr(start, end - start);
        start = end;
    }

    void BreakLine() {
        if (keepCharCount) {
            SymbolText::ReplaceSpaceWithNewline(output);
        } else {
            SymbolText::EndLine(output);
        }
        StartLine();
    }

    void StartLine() {
        ++lineCount;
        remaining = settings.regionWidth;
        lineIsEmpty = true;
        prev = 0;
        visible.clear();
        if (!wrapLineColors) return;
        // Each line closes its colours and opens them again, so that it can stand alone.
        std::u16string closing;
        std::u16string opening;
        for (const Colour& color : markup.colors) {
            closing += u"[-]";
            opening += ColourTag(color);
        }
        output.insert(output.size() - 1, closing);
        output += opening;
    }

    const SymbolText& settings;
    const std::u16string_view text;
    const int lineLimit;
    const bool keepCharCount;
    const bool wrapLineColors;
    const bool useEllipsis;

    const JoinedWords joinedWords;

    SymbolText::Markup markup;
    int at = 0;
    /// The first character that isn't copied yet.
    int start = 0;
    int lineCount = 1;
    float remaining;
    char16_t prev = 0;
    bool lineIsEmpty = true;
    bool isEastern = false;
    bool endsWithoutSpace = false;
    bool fits = true;
    /// No further line is allowed.
    bool isFull = false;
    /// The rest of the text is dropped.
    bool wasCut = false;

    /// For the dots: the characters of this line, and the room that was left before each.
    struct Visible {
        int at;
        float room;
    };
    std::vector<Visible> visible;
};

}  // namespace

JoinedWords::JoinedWords(const SymbolText& settings, std::u16string_view text) : settings(settings), text(text) {
    if (std::ranges::none_of(text, IsWrittenWithoutBlanks)) return;
    // Tags would join the words beside them.
    std::u16string plain;
    std::vector<int> places;
    for (int i = 0; i < int(text.size());) {
        if (settings.encoding && SymbolText::ParseSymbol(text, i)) continue;
        plain += text[i];
        places.push_back(i++);
    }
    for (const int start : FindWordBreaks(plain)) {
        if (start < int(places.size())) starts.push_back(places[start]);
    }
}

bool JoinedWords::NeedsNewLine(int index, float x) const {
    if (x == 0 || !BeginsAt(index)) return false;
    for (int i = index; i < int(text.size()) && text[i] >= u' ' && !SymbolText::IsSpace(text[i]);) {
        if (i > index && BeginsAt(i)) return false;
        if (settings.encoding && SymbolText::ParseSymbol(text, i)) continue;
        const SymbolText::Element element = settings.ElementAt(text, i, 0);
        x += element.width + settings.finalSpacingX;
        if (RoundToEven(x) > settings.regionWidth) return true;
        i += element.length;
    }
    return false;
}

bool SymbolText::WrapText(std::u16string_view text, std::u16string& finalText, bool keepCharCount, bool wrapLineColors,
                          bool useEllipsis) const {
    finalText.clear();
    if (regionWidth < 1 || regionHeight < 1 || finalLineHeight < 1) return false;
    const int mostLines = maxLines > 0 ? maxLines : kNoLimit;
    const int lineLimit = int(std::min<float>(mostLines, regionHeight / finalLineHeight) + 0.01f);
    if (lineLimit == 0) return false;

    if (text.empty()) text = u" ";
    Prepare(text);
    LineBreaker breaker(*this, text, lineLimit, keepCharCount, wrapLineColors && useSymbols, useEllipsis);
    const bool fits = breaker.Run();
    finalText = std::move(breaker.output);
    return fits;
}

bool SymbolText::IsSpace(char16_t ch) {
    return ch == u' ' || ch == 0x2009 || ch == 0x200A || ch == 0x200B;
}

void SymbolText::EndLine(std::u16string& text) {
    if (text.size() >= 2 && IsSpace(text.back())) {
        text.back() = u'\n';
    } else {
        text += u'\n';
    }
}

void SymbolText::ReplaceSpaceWithNewline(std::u16string& text) {
    if (text.size() >= 2 && IsSpace(text.back())) text.back() = u'\n';
}

}  // namespace engine
