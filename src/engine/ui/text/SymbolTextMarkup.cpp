// The markup of SymbolText: reading, writing and removing tags.

#include "engine/base/text/Utf16.h"
#include "engine/ui/text/SymbolText.h"

#include <algorithm>

namespace engine {

namespace {

/// The longest tag but for links is [RRGGBBAA].
constexpr size_t kLongestTag = 10;

// Anything that is no digit counts as 15, just like f. Callers who must know the difference ask
// IsHex first.
int HexValue(char16_t digit) {
    if (digit >= u'0' && digit <= u'9') return digit - u'0';
    if (digit >= u'a' && digit <= u'f') return digit - u'a' + 10;
    if (digit >= u'A' && digit <= u'F') return digit - u'A' + 10;
    return 15;
}

/// Two digits as a colour's channel.
float ParseChannel(std::u16string_view text, int index) {
    // Maps 00 to 0 and ff to 1; "80" is 8 * 16 + 0 = 128, about 0.5. Both digits must exist.
    return (HexValue(text[index]) * 16 + HexValue(text[index + 1])) * (1 / 255.f);
}

std::u16string ToHex(const Colour& color, int digits) {
    // Cuts from the front: 6 digits leave out the alpha, and 2 keep just the first channel.
    return ToUtf16(color.ToHex()).substr(0, digits);
}

Colour Premultiply(const Colour& color) {
    // The same as blending from clear black to the colour by its alpha, so the alpha is squared as
    // well: 0.5 becomes 0.25.
    return {color.r * color.a, color.g * color.a, color.b * color.a, color.a * color.a};
}

// Styles are switches and don't nest: one [/b] ends bold even after two [b]. sub and sup share a
// field, so opening one replaces the other and closing either ends both. An unknown name changes
// nothing, which lets ApplyTag try it as a colour.
bool ApplyStyle(std::u16string_view name, bool isOn, SymbolText::Markup& markup) {
    if (name == u"b") {
        markup.bold = isOn;
    } else if (name == u"i") {
        markup.italic = isOn;
    } else if (name == u"u") {
        markup.underline = isOn;
    } else if (name == u"s") {
        markup.strike = isOn;
    } else if (name == u"c") {
        markup.ignoreColor = isOn;
    } else if (name == u"sub") {
        markup.sub = isOn ? 1 : 0;
    } else if (name == u"sup") {
        markup.sub = isOn ? 2 : 0;
    } else {
        return false;
    }
    return true;
}

bool ApplyColour(std::u16string_view digits, SymbolText::Markup& markup, bool premultiply) {
    if (!std::ranges::all_of(digits, SymbolText::IsHex)) return false;
    Colour color;
    if (digits.size() == 2) {
        // This sets the alpha beside the stack of colours, so a later [-] doesn't take it back.
        markup.alpha = ParseChannel(digits, 0);
        return true;
    } else if (digits.size() == 6) {
        color = SymbolText::ParseColor24(digits, 0);
        // Six digits say nothing about alpha, so the present colour's is kept. The stack is empty
        // when a caller only wants to skip tags.
        if (!markup.colors.empty()) color.a = markup.colors.back().a;
    } else if (digits.size() == 8) {
        color = SymbolText::ParseColor32(digits, 0);
    } else {
        // An empty tag ends here too, since all_of is true for no digits.
        return false;
    }
    markup.colors.push_back(premultiply && color.a != 1 ? Premultiply(color) : color);
    return true;
}

/// Applies what stands between the brackets; false when it is no tag.
bool ApplyTag(std::u16string_view tag, SymbolText::Markup& markup, bool premultiply) {
    if (tag == u"-") {
        // The first colour is the text's own.
        if (markup.colors.size() > 1) markup.colors.pop_back();
        // Without a colour to take away [-] is still a tag, so it is skipped and not printed.
        return true;
    }
    if (tag == u"/url") return true;
    const bool ends = tag.starts_with(u'/');
    // An unknown end tag reaches ApplyColour with its slash, which is no hex digit, and is
    // refused.
    return ApplyStyle(tag.substr(ends ? 1 : 0), !ends, markup) || ApplyColour(tag, markup, premultiply);
}

}  // namespace

bool SymbolText::IsHex(char16_t character) {
    // F has to be asked for by itself, because HexValue gives 15 for it and for wrong characters
    // alike.
    return character == u'F' || character == u'f' || HexValue(character) != 15;
}

float SymbolText::ParseAlpha(std::u16string_view text, int index) {
    // The index is that of the bracket, and the digits follow it: "[80]" at 0 gives about 0.5.
    return Clamp01(ParseChannel(text, index + 1));
}

// The offset is that of the first digit. Neither the length nor the digits are checked here;
// ApplyColour does both before it calls.
Colour SymbolText::ParseColor24(std::u16string_view text, int offset) {
    return {ParseChannel(text, offset), ParseChannel(text, offset + 2), ParseChannel(text, offset + 4), 1};
}

Colour SymbolText::ParseColor32(std::u16string_view text, int offset) {
    Colour color = ParseColor24(text, offset);
    color.a = ParseChannel(text, offset + 6);
    return color;
}

std::u16string SymbolText::EncodeColor(std::u16string_view text, const Colour& color) {
    // Inside of [c] the printer leaves out the tint, so the text shows this very colour. Its alpha
    // isn't written.
    return u"[c][" + EncodeColor24(color) + u"]" + std::u16string(text) + u"[-][/c]";
}

std::u16string SymbolText::EncodeColor24(const Colour& color) {
    return ToHex(color, 6);
}

std::u16string SymbolText::EncodeColor32(const Colour& color) {
    return ToHex(color, 8);
}

std::u16string SymbolText::EncodeAlpha(float alpha) {
    // ToHex keeps the front digits, so the alpha travels in the red channel.
    return ToHex({alpha, 0, 0, 0}, 2);
}

bool SymbolText::ParseSymbol(std::u16string_view text, int& index) {
    // Saves making a Markup for each ordinary character. The one below is thrown away, since this
    // overload only steps over tags. The index must lie inside the text.
    if (text[index] != u'[') return false;
    Markup markup;
    return ParseSymbol(text, index, markup, false);
}

// Moves index behind the tag and returns true, or leaves index alone and returns false so that the
// caller treats the bracket as text.
bool SymbolText::ParseSymbol(std::u16string_view text, int& index, Markup& markup, bool premultiply) {
    const auto rest = text.substr(index);
    if (!rest.starts_with(u'[')) return false;
    if (rest.starts_with(u"[url=") && rest.size() > 5) {
        const size_t end = text.find(u']', index);
        // Links come first because they may be longer than kLongestTag. One without a closing
        // bracket takes the rest of the text.
        index = int(end == text.npos ? text.size() : end + 1);
        return true;
    }
    // A bracket further away can't close a tag, so a long text isn't searched for each "[". In
    // "[ff0000]x" end is 7, the tag is six digits and index grows by 8.
    const size_t end = rest.substr(0, kLongestTag).find(u']');
    if (end == rest.npos || !ApplyTag(rest.substr(1, end - 1), markup, premultiply)) return false;
    index += int(end) + 1;
    return true;
}

std::u16string SymbolText::StripSymbols(std::u16string_view text) {
    std::u16string plain;
    plain.reserve(text.size());
    for (int i = 0; i < int(text.size());) {
        // A bracket that begins no tag is copied like any other character.
        if (!ParseSymbol(text, i)) plain += text[i++];
    }
    return plain;
}

std::string SymbolText::Escape(std::string_view written) {
    std::string text;
    // The added character splits a tag: ApplyTag then gets a name that begins with \x01 and knows
    // neither a style nor a colour by it.
    for (const char c : written) {
        text += c;
        // Nobody sees a control character, but no tag or symbol has one.
        if (c == '[' || c == '#' || c == '$') text += '\x01';
    }
    return text;
}

bool SymbolText::ReplaceLink(std::u16string& text, int& index, std::u16string_view prefix) {
    const size_t start = index == -1 ? text.npos : text.find(prefix, index);
    if (start == text.npos) {
        // -1 tells the caller that no prefix is left, and a further call with it finds nothing
        // either.
        index = -1;
        return false;
    }
    const size_t domain = start + prefix.size();
    const size_t domainEnd = text.find_first_of(u"/ ", domain);
    if (domainEnd == text.npos || domainEnd == domain) {
        index += 7;
        return true;
    }
    // The address runs to the next space. Without one the length is far too large, and substr cuts
    // it to the rest of the text.
    const auto address = text.substr(start, text.find(u' ', domain) - start);
    const auto link = u"[url=" + address + u"][u]" + text.substr(domain, domainEnd - domain) + u"[/u][/url]";
    text.replace(start, address.size(), link);
    // Behind the whole link, or the address inside of the new tag would be found again.
    index = int(start + link.size());
    return true;
}

void SymbolText::ReplaceLinks(std::u16string& text) {
    // The two prefixes differ before the colon, so neither pass finds the addresses of the other.
    for (auto prefix : {u"http://", u"https://"}) {
        int index = 0;
        while (index < int(text.size()) && ReplaceLink(text, index, prefix)) {
        }
    }
}

bool SymbolText::InsertHyperlink(std::u16string& text, int& index, std::u16string_view keyword,
                                 std::u16string_view link) {
    if (index < 0 || index > int(text.size())) return false;
    // Only A to Z are folded; other letters must match exactly.
    const auto lower = [](char16_t c) { return c >= u'A' && c <= u'Z' ? char16_t(c + 32) : c; };
    const auto found =
        std::ranges::search(text.begin() + index, text.end(), keyword.begin(), keyword.end(), {}, lower, lower);
    // An empty keyword ends here as well, since it matches an empty range. The index stays as it
    // was.
    if (found.empty()) return false;
    // Copies the found letters, which keeps their case, and does so before replace makes the
    // iterators invalid.
    const auto replaced =
        u"[url=" + std::u16string(link) + u"][u]" + std::u16string(found.begin(), found.end()) + u"[/u][/url]";
    const int start = int(found.begin() - text.begin());
    text.replace(start, keyword.size(), replaced);
    // A further call goes on behind this link and finds the next occurrence.
    index = start + int(replaced.size());
    return true;
}

}  // namespace engine
