// Editing texts without breaking their tags.

#include "engine/ui/text/Clusters.h"
#include "engine/ui/text/SymbolText.h"

#include <iterator>
#include <list>
#include <utility>

namespace engine {

namespace {

constexpr std::u16string_view kColourEnd = u"[-]";

bool IsSmallLetter(char16_t ch) {
    return ch >= u'a' && ch <= u'z';
}

/// A piece of a text as the editing operations see it.
struct Piece {
    enum Kind { Opening, Closing, ColourTag, Symbol, Character };
    Kind kind;
    int length;
    /// The tag's name.
    std::u16string_view name = {};
};

/// The length of a tag like [ff0000] at the start of the text, or 0. Seven digits count, too.
int ColourTagLength(std::u16string_view text) {
    if (!text.starts_with(u'[')) return 0;
    size_t end = 1;
    while (end < text.size() && end <= 8 && SymbolText::IsHex(text[end])) ++end;
    return end >= 7 && end < text.size() && text[end] == u']' ? int(end) + 1 : 0;
}

/// [b], [url=…] and everything else that begins with one to five small letters; also a colour like [ff0000].
Piece FindOpeningTag(std::u16string_view text) {
    size_t nameEnd = 1;
    while (nameEnd < text.size() && nameEnd <= 5 && IsSmallLetter(text[nameEnd])) ++nameEnd;
    if (nameEnd == 1) return {Piece::Character, 1};
    const size_t end = text.find(u']', nameEnd);
    if (end == text.npos) return {Piece::Character, 1};
    return {Piece::Opening, int(end) + 1, text.substr(1, nameEnd - 1)};
}

Piece FindClosingTag(std::u16string_view text) {
    size_t end = 2;
    while (end < text.size() && IsSmallLetter(text[end])) ++end;
    if (end == 2 || end == text.size() || text[end] != u']') return {Piece::Character, 1};
    return {Piece::Closing, int(end) + 1, text.substr(2, end - 2)};
}

/// Finds the pieces of one text.
class PieceFinder {
public:
    PieceFinder(const SymbolText& settings, std::u16string_view text)
        : settings(settings), text(text), tagsEnd(text.rfind(u']') + 1) {}

    Piece At(int index) const {
        const auto rest = text.substr(index);
        // Behind the last bracket there is no tag. Otherwise each "[a" would be compared with the whole rest.
        if (rest.starts_with(u'[') && size_t(index) < tagsEnd) {
            const Piece tag = rest.starts_with(u"[/") ? FindClosingTag(rest) : FindOpeningTag(rest);
            if (tag.kind != Piece::Character) return tag;
            if (rest.starts_with(kColourEnd)) return {Piece::ColourTag, int(kColourEnd.size())};
            if (const int length = ColourTagLength(rest)) return {Piece::ColourTag, length};
        }
        if (auto* symbol = settings.FindSymbol(text, index)) return {Piece::Symbol, std::max(symbol->GetLength(), 1)};
        return {Piece::Character, GetClusterLength(text, index)};
    }

private:
    const SymbolText& settings;
    const std::u16string_view text;
    /// 0 if there are no tags.
    const size_t tagsEnd;
};

/// Rebuilds a text with its tags in pairs, and without colours that colour nothing.
class TagPairing {
public:
    void Open(std::u16string_view tag, std::u16string_view name) {
        parts.push_back({tag});
        open.push_back({std::prev(parts.end()), name});
    }

    /// Keeps the end tag and the latest open one only if their names match and something stands between them.
    void Close(std::u16string_view tag, std::u16string_view name) {
        if (open.empty()) return DropColoursAtEnd();
        const Element closed = open.back();
        open.pop_back();
        if (open.empty()) DropColoursAtEnd();
        else DropLeadingColour(closed);
        const bool isEmpty = std::next(closed.start) == parts.end();
        if (isEmpty || closed.name != name) parts.erase(closed.start);
        else parts.push_back({tag});
    }

    void Add(std::u16string_view text) { parts.push_back({text}); }

    void AddColour(std::u16string_view tag) {
        if (tag == kColourEnd && EndsInColour()) parts.pop_back();
        else parts.push_back({tag, true});
    }

    /// Leaves out what stands inside of tags that are still open.
    void DropOpen() {
        if (!open.empty()) parts.erase(open.front().start, parts.end());
        open.clear();
    }

    /// Drops the tags that are still open and keeps what stands inside of them.
    std::u16string Finish() {
        for (const Element& element : open) {
            DropLeadingColour(element);
            parts.erase(element.start);
        }
        open.clear();
        // A dropped tag may have stood between a colour and its end.
        for (const Part& part : std::exchange(parts, {})) {
            if (part.isColour) AddColour(part.text);
            else Add(part.text);
        }
        DropColoursAtEnd();
        std::u16string result;
        for (const Part& part : parts) result += part.text;
        return result;
    }

private:
    struct Part {
        std::u16string_view text;
        bool isColour = false;
    };
    struct Element {
        std::list<Part>::iterator start;
        std::u16string_view name;
    };

    bool EndsInColour() const { return !parts.empty() && parts.back().isColour && parts.back().text != kColourEnd; }

    void DropColoursAtEnd() {
        while (EndsInColour()) parts.pop_back();
    }

    void DropLeadingColour(const Element& element) {
        const auto first = std::next(element.start);
        if (first != parts.end() && first->isColour) parts.erase(first);
    }

    /// A list, since tags in the middle are dropped when their end is known.
    std::list<Part> parts;
    std::vector<Element> open;
};

}  // namespace

std::u16string SymbolText::StripSymbol(std::u16string_view text, int& currentIndex, int limit) const {
    // Stands for the caret while the text is rebuilt.
    constexpr char16_t kMarker = 0;
    std::u16string marked(text);
    marked.insert(std::clamp<size_t>(std::max(currentIndex, 0), 0, text.size()), 1, kMarker);

    const PieceFinder pieces(*this, marked);
    TagPairing pairing;
    int width = 0;
    for (int i = 0; i < int(marked.size());) {
        const Piece piece = pieces.At(i);
        const auto part = std::u16string_view(marked).substr(i, piece.length);
        if (piece.kind == Piece::Symbol) width += 2;
        if (piece.kind == Piece::Character) width += GetStringWidth(part);
        if (limit > 0 && width > limit) {
            pairing.DropOpen();
            break;
        }
        switch (piece.kind) {
            case Piece::Opening: pairing.Open(part, piece.name); break;
            case Piece::Closing: pairing.Close(part, piece.name); break;
            case Piece::ColourTag: pairing.AddColour(part); break;
            case Piece::Symbol:
            case Piece::Character: pairing.Add(part); break;
        }
        i += piece.length;
    }

    std::u16string result = pairing.Finish();
    const size_t caret = result.find(kMarker);
    if (caret != result.npos) result.erase(caret, 1);
    currentIndex = int(std::min(caret, result.size()));
    return result;
}

int SymbolText::GetCorrectSymbolIndex(std::u16string_view text, int currentIndex, int& tail) const {
    currentIndex = std::clamp(currentIndex, 0, int(text.size()));
    // Where the open elements begin, the outermost first.
    std::vector<int> starts;
    const PieceFinder pieces(*this, text);
    for (int i = 0; i < int(text.size());) {
        const Piece piece = pieces.At(i);
        if (piece.kind == Piece::Opening) starts.push_back(i);
        i += piece.length;
        if (piece.kind != Piece::Closing) continue;
        if (starts.size() <= 1 && currentIndex < i) {
            tail = i;
            return starts.empty() ? 0 : starts[0];
        }
        if (!starts.empty()) starts.pop_back();
    }
    tail = int(text.size());
    return starts.empty() ? currentIndex : starts[0];
}

std::u16string SymbolText::ProfanityFilter(std::u16string_view text,
                                           const Delegate<std::u16string(std::u16string_view)>& filterFunc) const {
    std::u16string result;
    int start = 0;
    for (int i = 0; i < int(text.size());) {
        const int before = i;
        if (!ParseSymbol(text, i)) {
            auto* symbol = FindSymbol(text, i);
            if (!symbol) {
                ++i;
                continue;
            }
            i += std::max(symbol->GetLength(), 1);
        }
        result += filterFunc(text.substr(start, before - start));
        result += text.substr(before, i - before);
        start = i;
    }
    return result + filterFunc(text.substr(start));
}

int SymbolText::GetCharacterWidth(char16_t ch) {
    if (ch < 26) return 0;
    const bool isNarrow = (ch >= 32 && ch < 8192) || (ch >= 0xFF61 && ch <= 0xFF9F);
    return isNarrow ? 1 : 2;
}

int SymbolText::GetStringWidth(std::u16string_view text) {
    int width = 0;
    for (char16_t ch : text) width += GetCharacterWidth(ch);
    return width;
}

}  // namespace engine
