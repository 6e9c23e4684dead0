// Editing texts without breaking their tags.

#include "engine/ui/text/Clusters.h"
#include "engine/ui/text/SymbolText.h"

namespace engine {

namespace {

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
    const size_t end = text.find(u']', nameEnd);
    if (nameEnd == 1 || end == text.npos) return {Piece::Character, 1};
    return {Piece::Opening, int(end) + 1, text.substr(1, nameEnd - 1)};
}

Piece FindClosingTag(std::u16string_view text) {
    size_t end = 2;
    while (end < text.size() && IsSmallLetter(text[end])) ++end;
    if (end == 2 || end == text.size() || text[end] != u']') return {Piece::Character, 1};
    return {Piece::Closing, int(end) + 1, text.substr(2, end - 2)};
}

Piece PieceAt(const SymbolText& settings, std::u16string_view text, int index) {
    const auto rest = text.substr(index);
    if (rest.starts_with(u'[')) {
        const Piece tag = rest.starts_with(u"[/") ? FindClosingTag(rest) : FindOpeningTag(rest);
        if (tag.kind != Piece::Character) return tag;
        if (rest.starts_with(u"[-]")) return {Piece::ColourTag, 3};
        if (const int length = ColourTagLength(rest)) return {Piece::ColourTag, length};
    }
    if (auto* symbol = settings.FindSymbol(text, index)) return {Piece::Symbol, std::max(symbol->GetLength(), 1)};
    return {Piece::Character, GetClusterLength(text, index)};
}

std::u16string WithoutLeadingColour(std::u16string_view text) {
    return std::u16string(text.substr(text.starts_with(u"[-]") ? 3 : ColourTagLength(text)));
}

/// Leaves out colours that end where they begin, and one at the very end.
std::u16string WithoutEmptyColours(std::u16string_view text) {
    std::u16string result;
    for (size_t i = 0; i < text.size();) {
        const auto rest = text.substr(i);
        const int length = ColourTagLength(rest);
        if (length > 0 && length == int(rest.size())) break;
        if (length > 0 && rest.substr(length).starts_with(u"[-]")) {
            i += length + 3;
        } else {
            result += text[i++];
        }
    }
    return result;
}

/// Rebuilds a text with its tags in pairs.
class TagPairing {
public:
    void Open(std::u16string_view tag, std::u16string_view name) {
        if (IsOpen()) {
            outer.push_back(std::move(current));
        } else {
            result += current.content;
        }
        current = {std::u16string(tag), std::u16string(name), {}};
    }

    void Close(std::u16string_view tag, std::u16string_view name) {
        std::u16string kept =
            outer.empty() ? WithoutEmptyColours(current.content) : WithoutLeadingColour(current.content);
        if (!kept.empty() && current.name == name) kept = current.tag + kept + std::u16string(tag);
        if (outer.empty()) {
            result += kept;
            current = {};
        } else {
            current = std::move(outer.back());
            outer.pop_back();
            current.content += kept;
        }
    }

    void Add(std::u16string_view text) { current.content += text; }

    /// Leaves out what stands inside of tags that are still open.
    void DropOpen() {
        if (IsOpen()) current.content.clear();
        outer.clear();
    }

    /// Drops the tags that are still open and keeps what stands inside of them.
    std::u16string Finish() {
        std::u16string rest = IsOpen() ? WithoutLeadingColour(current.content) : current.content;
        for (; !outer.empty(); outer.pop_back()) rest = WithoutLeadingColour(outer.back().content) + rest;
        return result + rest;
    }

private:
    struct Element {
        std::u16string tag;
        std::u16string name;
        std::u16string content;
    };

    bool IsOpen() const { return !current.tag.empty(); }

    std::u16string result;
    Element current;
    std::vector<Element> outer;
};

}  // namespace

std::u16string SymbolText::StripSymbol(std::u16string_view text, int& currentIndex, int limit) const {
    // Stands for the caret while the text is rebuilt.
    constexpr char16_t kMarker = 0;
    std::u16string marked(text);
    marked.insert(std::clamp<size_t>(std::max(currentIndex, 0), 0, text.size()), 1, kMarker);

    TagPairing pairing;
    int width = 0;
    for (int i = 0; i < int(marked.size());) {
        const Piece piece = PieceAt(*this, marked, i);
        const auto part = std::u16string_view(marked).substr(i, piece.length);
        if (piece.kind == Piece::Symbol) width += 2;
        if (piece.kind == Piece::Character) width += GetStringWidth(part);
        if (limit > 0 && width > limit) {
            pairing.DropOpen();
            break;
        }
        if (piece.kind == Piece::Opening) {
            pairing.Open(part, piece.name);
        } else if (piece.kind == Piece::Closing) {
            pairing.Close(part, piece.name);
        } else {
            pairing.Add(part);
        }
        i += piece.length;
    }

    std::u16string result = pairing.Finish();
    for (size_t size = result.size() + 1; result.size() < size;) {
        size = result.size();
        result = WithoutEmptyColours(result);
    }
    const size_t caret = result.find(kMarker);
    if (caret != result.npos) result.erase(caret, 1);
    currentIndex = int(std::min(caret, result.size()));
    return result;
}

int SymbolText::GetCorrectSymbolIndex(std::u16string_view text, int currentIndex, int& tail) const {
    currentIndex = std::clamp(currentIndex, 0, int(text.size()));
    // Where the open elements begin, the outermost first.
    std::vector<int> starts;
    for (int i = 0; i < int(text.size());) {
        const Piece piece = PieceAt(*this, text, i);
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
