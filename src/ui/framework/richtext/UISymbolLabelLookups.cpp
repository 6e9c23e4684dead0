// Looking into a label's text.

#include "engine/base/text/Utf16.h"
#include "ui/framework/richtext/UISymbolLabel.h"
#include "ui/framework/richtext/UrlSymbol.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::u16string_view kLinkStart = u"[url=";
constexpr std::u16string_view kLinkEnd = u"[/url]";

/// The places where a caret can stand in a printed text, and what they stand for.
struct CaretPlaces {
    // Exact positions come as two corners for each index, approximate ones as a single point, so
    // the two lists run in step just for the latter.
    std::vector<Vec3> points;
    std::vector<int> indices;
};

}  // namespace

std::optional<int> UISymbolLabel::FindCharacter(const Vec2& localPos) const {
    if (GetProcessedText().empty()) return {};
    CaretPlaces places;
    GetEngine().PrintExactCharacterPositions(GetProcessedText(), places.points, places.indices);
    // localPos is measured in the label, so the points need the label's offset before they are
    // compared with it.
    ApplyOffset(places.points, 0);
    return SymbolText::GetExactCharacterIndex(places.points, places.indices, localPos);
}

int UISymbolLabel::GetCharacterIndexAtPosition(const Vec2& localPos, bool precise) const {
    // A miss becomes 0 here, the same as a hit on the first character. The lookups of words and
    // links call FindCharacter themselves and pass -1 for a miss, which gives them an empty
    // result.
    if (precise) return FindCharacter(localPos).value_or(0);
    if (GetProcessedText().empty()) return 0;
    CaretPlaces places;
    GetEngine().PrintApproximateCharacterPositions(GetProcessedText(), places.points, places.indices);
    ApplyOffset(places.points, 0);
    return SymbolText::GetApproximateCharacterIndex(places.points, places.indices, localPos);
}

int UISymbolLabel::GetCharacterIndexAtPosition(const Vec3& worldPos, bool precise) const {
    return GetCharacterIndexAtPosition(ToLabel(worldPos), precise);
}

std::string UISymbolLabel::GetWordAtCharacterIndex(int characterIndex) const {
    const std::u16string text = ToUtf16(GetPrintedText());
    if (characterIndex < 0 || characterIndex >= int(text.size())) return "";
    // The search includes the character itself, so a space gives no word: in "hello, world" index
    // 6 makes start 7 and end 6. Index 5, the comma, still gives "hello", because a comma ends a
    // word but doesn't begin the next.
    const size_t before = text.find_last_of(u" \n", characterIndex);
    const size_t start = before == text.npos ? 0 : before + 1;
    const size_t end = std::min(text.find_first_of(u" \n,.", characterIndex), text.size());
    return start < end ? ToUtf8(SymbolText::StripSymbols(text.substr(start, end - start))) : "";
}

std::string UISymbolLabel::GetWordAtPosition(const Vec2& localPos) const {
    return GetWordAtCharacterIndex(FindCharacter(localPos).value_or(-1));
}

std::string UISymbolLabel::GetWordAtPosition(const Vec3& worldPos) const {
    return GetWordAtPosition(ToLabel(worldPos));
}

/// The link that begins at or before a character, however far it goes.
static std::optional<TextLink> FindLink(std::u16string_view text, int index) {
    // No link is looked for in the last 6 units, the length of a closing tag. The sizes are cast
    // to int because a text of 3 then gives -3 and is turned away, where an unsigned difference
    // would wrap round.
    if (index < 0 || index >= int(text.size()) - int(kLinkEnd.size())) return {};
    // The last place where "[url=" can begin and still be complete at this character. In "hi
    // [url=abc]Bob[/url]" index 13 gives 9, and the search backwards from there finds 3. At index
    // 3 itself this is -1, which is why the opening bracket is tested on its own.
    const int last = index - int(kLinkStart.size()) + 1;
    size_t start = text.npos;
    if (text.substr(index).starts_with(kLinkStart)) start = index;
    else if (last >= 0) start = text.rfind(kLinkStart, last);
    const size_t addressEnd = start == text.npos ? start : text.find(u']', start);
    if (addressEnd == text.npos) return {};
    const size_t address = start + kLinkStart.size();
    // In the same text the address runs from 8 to 11, the closing tag begins at 15 and the link
    // ends at 21.
    const size_t end = text.find(kLinkEnd, addressEnd);
    return TextLink{ToUtf8(text.substr(address, addressEnd - address)), int(start),
                    int(end == text.npos ? addressEnd + 1 : end + kLinkEnd.size())};
}

std::optional<TextLink> UISymbolLabel::DropUrlAtCharacterIndex(int characterIndex) const {
    const std::u16string text = ToUtf16(GetPrintedText());
    auto link = FindLink(text, characterIndex);
    const bool isClosed = link && std::u16string_view(text).substr(0, link->end).ends_with(kLinkEnd);
    // FindLink also returns a link that was closed long before the character. Here the end is 21,
    // so indices up to 15 belong to the link and 16 doesn't. An unfinished link has no such bound
    // and holds for the characters after it.
    if (isClosed && characterIndex > link->end - int(kLinkEnd.size())) return {};
    return link;
}

std::string UISymbolLabel::GetUrlAtCharacterIndex(int characterIndex) const {
    const auto link = DropUrlAtCharacterIndex(characterIndex);
    return link ? link->address : "";
}

std::string UISymbolLabel::GetUrlAtPosition(const Vec2& localPos) const {
    return GetUrlAtCharacterIndex(FindCharacter(localPos).value_or(-1));
}

std::string UISymbolLabel::GetUrlAtPosition(const Vec3& worldPos) const {
    return GetUrlAtPosition(ToLabel(worldPos));
}

std::string UISymbolLabel::GetSymbolAtPosition(const Vec3& worldPos) const {
    // A link that leads to something in the game wins over a picture at the same point; when Parse
    // finds none, the picture is looked up.
    if (const auto link = UrlSymbol::Parse(GetUrlAtPosition(worldPos))) return link->Sequence();
    const auto index = FindCharacter(ToLabel(worldPos));
    const FontSymbol* symbol = index ? GetEngine().FindSymbol(GetProcessedText(), *index) : nullptr;
    return symbol ? ToUtf8(symbol->sequence) : "";
}

CaretPlace UISymbolLabel::GetCorrectCharacterIndex(std::u16string_view text, int currentIndex) const {
    const CaretPlace unchanged{currentIndex, currentIndex, currentIndex};
    if (!SupportsEncoding()) return unchanged;
    if (text.empty()) return {0, currentIndex, currentIndex};
    CaretPlaces places;
    GetEngine().PrintApproximateCharacterPositions(text, places.points, places.indices);
    if (places.indices.empty()) return unchanged;

    const auto distance = [&](int index) { return std::abs(index - currentIndex); };
    // Of two places equally far away the first in the list wins: with places at 3 and 11, index 5
    // goes to 3, and so does 7.
    const int nearest = int(std::ranges::min_element(places.indices, {}, distance) - places.indices.begin());
    const int index = places.indices[nearest];
    const Vec3 point = places.points[nearest];
    // The neighbours start out as currentIndex and keep that at either end of the text, so a step
    // beyond it moves nothing.
    CaretPlace place{index, currentIndex, currentIndex};
    // Tags have places, too, but they are those of the characters beside them.
    for (int i = nearest - 1; i >= 0; --i) {
        const Vec3& other = places.points[i];
        // y falls from line to line, so an earlier place has a smaller index and stands on a
        // higher line or further left. From (0, -30) a place at (90, -10) counts, being on the
        // line above; one at the same point belongs to a tag and is passed over.
        if (places.indices[i] >= index || (other.y <= point.y && other.x >= point.x)) continue;
        place.previous = places.indices[i];
        break;
    }
    for (int i = nearest + 1; i < int(places.indices.size()); ++i) {
        const Vec3& other = places.points[i];
        // The mirror image: a larger index, and a lower line or further right.
        if (places.indices[i] <= index || (other.y >= point.y && other.x <= point.x)) continue;
        place.next = places.indices[i];
        break;
    }
    return place;
}

int UISymbolLabel::GetCorrectTagIndex(std::u16string_view text, int currentIndex, int& tail) const {
    // Set before the early returns, so that a caller can read it whichever way this ends.
    tail = currentIndex;
    if (!SupportsEncoding()) return currentIndex;
    return text.empty() ? 0 : GetEngine().GetCorrectSymbolIndex(text, currentIndex, tail);
}

std::string UISymbolLabel::ProfanityFilter(const std::string& text,
                                           const Delegate<std::string(const std::string&)>& filterFunc) const {
    if (!SupportsEncoding() || text.empty()) return filterFunc(text);
    // The engine hands over the text between markup in parts, so filterFunc may run several times
    // for one text. It works on UTF-8 and the engine on UTF-16, hence the conversion of each part
    // both ways.
    return ToUtf8(GetEngine().ProfanityFilter(
        ToUtf16(text), [&](std::u16string_view part) { return ToUtf16(filterFunc(ToUtf8(part))); }));
}

}  // namespace game
