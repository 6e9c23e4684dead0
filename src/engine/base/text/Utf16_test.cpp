/*
 * Checks counting, cutting and conversion between UTF-8 and UTF-16 against tables of inputs. The
 * inputs include characters of one and two units, the values at both ends of each UTF-8 length,
 * and malformed text in either encoding.
 */
#include "engine/base/text/Utf16.h"

#include <gtest/gtest.h>
#include <vector>

namespace engine {
namespace {

TEST(Utf16, CountsAndCutsInUnits) {
    const std::string text = "a金😀z";
    EXPECT_EQ(Utf16Length(text), 5u);

    // The units of the text are a at 0, 金 at 1, the emoji at 2 and 3, and z at 4. Cutting one unit
    // at 2 or starting at 3 thus divides the emoji, while a start of 5 or 9 gives an empty text.
    const struct {
        size_t start;
        size_t count;
        const char* part;
    } cases[] = {
        {0, 2, "a金"},     {1, 3, "金😀"}, {4, 9, "z"}, {1, std::string_view::npos, "金😀z"},
        {5, 1, ""},        {9, 1, ""},     {2, 0, ""},  {2, 1, "\uFFFD"},
        {3, 2, "\uFFFDz"},
    };
    for (const auto& [start, count, part] : cases) EXPECT_EQ(Utf16Substring(text, start, count), part) << start;
}

TEST(Utf16, ConvertsBothWays) {
    for (const char32_t codePoint : {0x0, 0x7F, 0x80, 0x7FF, 0x800, 0xD7FF, 0xE000, 0xFFFF, 0x10000, 0x10FFFF}) {
        std::string text = "<";
        AppendUtf8(text, codePoint);
        text += ">";
        EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
        // The increment steps over the "<" in front.
        EXPECT_EQ(*++CodePoints(text).begin(), codePoint);
    }
    EXPECT_EQ(ToUtf16("😀"), u"😀");
    // A second half without a first, a first half before a letter, and a first half at the end.
    const char16_t lone[] = {0xDE00, u'a', 0xD83D, u'b', 0xD83D};
    EXPECT_EQ(ToUtf8({lone, 5}), "\uFFFDa\uFFFDb\uFFFD");
}

TEST(Utf16, InvalidBytesBecomeReplacements) {
    const std::pair<std::string_view, std::u16string_view> cases[] = {
        {"\x80z", u"\uFFFDz"},                    // nothing to continue
        {"\xE9\x87", u"\uFFFD"},                  // cut off at the end
        {"\xE9\x87z", u"\uFFFDz"},                // cut off before another character
        {"\xC0\xAF", u"\uFFFD\uFFFD"},            // "/" in disguise
        {"\xED\xA0\x80", u"\uFFFD\uFFFD\uFFFD"},  // a surrogate
        {"\xF4\x90\x80\x80", u"\uFFFD\uFFFD\uFFFD\uFFFD"},
        {"\xFF", u"\uFFFD"},
    };
    for (const auto& [text, units] : cases) EXPECT_EQ(ToUtf16(text), units);
}

}  // namespace
}  // namespace engine
