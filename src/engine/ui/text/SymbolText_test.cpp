#include "engine/ui/text/SymbolText.h"

#include "engine/base/text/Utf16.h"
#include "engine/testing/FixedFont.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/text/Clusters.h"
#include "engine/ui/text/ThaiForms.h"

#include <set>

using namespace engine;
using testing::ElementsAre;

/// Texts in a font of size 20, whose characters are 10 wide, with two symbols: "(*)", 10 wide and 40 high, and "#7".
class SymbolTextTest : public SceneTest {
protected:
    SymbolTextTest() {
        text.dynamicFont = &font;
        text.fontSize = 20;
        text.encoding = true;
        text.symbolStyle = SymbolStyle::Normal;
        // The handler returns a pointer into the fixture's own list, so that list must not grow or
        // shrink while a text is being laid out. An index equal to the length gives an empty rest,
        // which matches no symbol.
        text.fakeSymbolHandler = [this](std::u16string_view s, int index, int) -> const FontSymbol* {
            for (const FontSymbol& symbol : symbols) {
                if (s.substr(index).starts_with(symbol.sequence)) return &symbol;
            }
            return nullptr;
        };
        text.Update();
    }

    /// Wraps a text into lines of so many characters.
    std::string Wrap(std::string_view words, int width, int lines = 0, bool useEllipsis = false) {
        text.regionWidth = width * 10;
        // Zero means no limit of its own: WrapText then counts only the lines that the region's
        // height holds.
        text.maxLines = lines;
        std::u16string wrapped;
        // Colours aren't wrapped here, so tags are copied as they stand and no line closes or
        // reopens them. The answer goes to a member, where the test can read it until the next
        // call overwrites it.
        fits = text.WrapText(ToUtf16(words), wrapped, keepCharCount, false, useEllipsis);
        return ToUtf8(wrapped);
    }

    std::vector<Vec3> Print(std::u16string_view words) {
        std::vector<Vec3> verts;
        // These lists outlive the call. They are emptied so that index 4 is the second quad of
        // this text and not one of an earlier text.
        uvs.clear();
        colours.clear();
        text.Print(words, verts, &uvs, &colours);
        EXPECT_EQ(uvs.size(), verts.size());
        EXPECT_EQ(colours.size(), verts.size());
        return verts;
    }

    /// The left edge and the top of each quad.
    static std::vector<Vec2> Corners(const std::vector<Vec3>& verts) {
        std::vector<Vec2> corners;
        for (size_t i = 0; i < verts.size(); i += 4)
            corners.emplace_back(verts[i].x, std::max(verts[i].y, verts[i + 1].y));
        return corners;
    }

    FixedFont font;
    std::vector<FontSymbol> symbols{{.sequence = u"(*)", .width = 10, .height = 40, .advance = 10},
                                    {.sequence = u"#7", .width = 10, .height = 20, .advance = 10}};
    SymbolText text;
    bool fits = false;
    bool keepCharCount = false;
    std::vector<Vec2> uvs;
    std::vector<Colour> colours;
};

TEST_F(SymbolTextTest, RemovesMarkupButNoOtherBrackets) {
    // A bracket counts as a tag only when its content can be read in full: [ff] is two hex digits
    // and goes, [fg] isn't and stays. An unclosed [url= takes the rest of the text with it, while
    // an unclosed [b is left alone.
    const std::pair<const char16_t*, const char16_t*> cases[] = {
        {u"[b][ff0000]Hi[-][/b]", u"Hi"},
        {u"a[x]b", u"a[x]b"},
        {u"[ff]a[fg]b", u"a[fg]b"},
        {u"[sub]1[/sub][sup]2[/sup]", u"12"},
        {u"[FF000080]a[ff000g]b", u"a[ff000g]b"},
        {u"[url=chat/x?name=a b]Bob[/url]!", u"Bob!"},
        {u"see [url=never closed", u"see "},
        {u"cut off [b", u"cut off [b"},
        {u"[c][/c][u][/u][i][/i][s][/s]", u""},
    };
    for (auto [marked, plain] : cases) EXPECT_EQ(ToUtf8(SymbolText::StripSymbols(marked)), ToUtf8(plain));
}

TEST_F(SymbolTextTest, ShowsWhatPlayersWriteAsItIs) {
    for (const char* name : {"Ann", "[b]", "[url=", "[ff0000]Bo[-]", "#7", "[[b]b]"}) {
        const std::u16string shown = ToUtf16(SymbolText::Escape(name) + " wins[i]!");
        // For "Ann" this is 3 + 5 = 8 quads: the name and "wins!". The blank has no quad, and the
        // real tag [i] behind the name must still work as a tag. The width counts the blank too,
        // so it is 10 * 9 = 90.
        EXPECT_EQ(Print(shown).size(), 4 * (std::string(name).size() + 5)) << name;
        EXPECT_EQ(text.CalculatePrintedSize(shown).x, 10 * (std::string(name).size() + 6)) << name;
    }
}

TEST_F(SymbolTextTest, KeepsAStackOfColours) {
    const auto after = [](std::u16string_view tags, bool premultiply = false) {
        SymbolText::Markup markup;
        markup.colors = {{1, 1, 1, 0.5f}};
        // Each parse moves i behind its tag, so the strings given to this helper consist of tags
        // alone.
        for (int i = 0; i < int(tags.size());) EXPECT_TRUE(SymbolText::ParseSymbol(tags, i, markup, premultiply));
        return markup.colors;
    };
    const Colour base{1, 1, 1, 0.5f};
    // The lowest colour is the base and survives a closing tag too many.
    EXPECT_THAT(after(u"[-]"), ElementsAre(base));
    // Six digits carry no opacity, so the new colour takes the 0.5 of the base. Eight digits, as
    // in the last check of this test, bring their own.
    EXPECT_THAT(after(u"[ff0000]"), ElementsAre(base, Colour{1, 0, 0, 0.5f}));
    EXPECT_THAT(after(u"[ff0000][00ff00ff][-]"), ElementsAre(base, Colour{1, 0, 0, 0.5f}));
    // The red of 1 becomes 0.5 through the opacity, and the opacity itself goes from 0.5 to 0.25.
    EXPECT_THAT(after(u"[ff0000]", true), ElementsAre(base, Colour{0.5f, 0, 0, 0.25f}));
    EXPECT_FLOAT_EQ(after(u"[ff000080]").back().a, 128 / 255.f);
}

TEST_F(SymbolTextTest, WritesColours) {
    EXPECT_EQ(ToUtf8(SymbolText::EncodeColor(u"x", Colour::red)), "[c][FF0000]x[-][/c]");
    // Channels are rounded, not cut off: 0.5 * 255 = 127.5 becomes 128, which is 80 in hex.
    EXPECT_EQ(ToUtf8(SymbolText::EncodeColor32({0, 0.5f, 1, 1 / 255.f})), "0080FF01");
    EXPECT_EQ(ToUtf8(SymbolText::EncodeAlpha(0.5f)), "80");
    EXPECT_EQ(SymbolText::ParseColor32(u"00ff00FF", 0), Colour::green);
    // The index points at the bracket here, but at the first digit for ParseColor32.
    EXPECT_EQ(SymbolText::ParseAlpha(u"[ff]", 0), 1);
}

TEST_F(SymbolTextTest, MakesLinksOfAddresses) {
    std::u16string words = u"see http://a.b/c?d now or https://e/f and http://g";
    SymbolText::ReplaceLinks(words);
    // The link shows the host alone and keeps the full address as its target. The last address has
    // nothing behind its host and stays plain text.
    EXPECT_EQ(ToUtf8(words),
              "see [url=http://a.b/c?d][u]a.b[/u][/url] now or [url=https://e/f][u]e[/u][/url] and http://g");

    int index = 0;
    words = u"Ask BOB or Bob";
    EXPECT_TRUE(SymbolText::InsertHyperlink(words, index, u"bob", u"id"));
    // The first call moved the index behind its link. Otherwise this one would find the BOB inside
    // the link again instead of the second name. Case is ignored in the search, but the text keeps
    // its own spelling.
    EXPECT_TRUE(SymbolText::InsertHyperlink(words, index, u"bob", u"id"));
    EXPECT_FALSE(SymbolText::InsertHyperlink(words, index, u"bob", u"id"));
    EXPECT_EQ(ToUtf8(words), "Ask [url=id][u]BOB[/u][/url] or [url=id][u]Bob[/u][/url]");
    for (int outside : {-1, 1000}) EXPECT_FALSE(SymbolText::InsertHyperlink(words, outside, u"bob", u"id"));
}

TEST_F(SymbolTextTest, MeasuresWhatIsPrinted) {
    const struct {
        const char16_t* words;
        int width;
        Vec2 size;
    } cases[] = {
        {u"", 100, {0, 0}},
        {u"abc", 100, {30, 20}},
        {u"[b]a[/b]\tb", 100, {20, 20}},
        {u"abc\n", 100, {30, 40}},
        {u"abcde", 3, {30, 40}},
        // A tall symbol raises its line, also when it wraps.
        {u"a(*)", 100, {20, 40}},
        {u"a(*)b", 2, {20, 60}},
    };
    for (auto& [words, width, size] : cases) {
        // At width 3 the region is 30, so "abcde" takes two lines: 30 wide and 40 high. With
        // "a(*)b" at width 2 the first line is 40 high because of the symbol and the second 20,
        // together 60. A newline at the end counts as a line of its own.
        text.regionWidth = width * 10;
        EXPECT_EQ(text.CalculatePrintedSize(words), size) << ToUtf8(words);
    }
    text.spacingX = 2;
    text.spacingY = 5;
    text.Update();
    text.regionWidth = 100;
    // Three characters of 10 + 2 make 36, less the gap behind the last one: 34. The line spacing
    // isn't taken off, so a single line is 25 high.
    EXPECT_EQ(text.CalculatePrintedSize(u"abc"), Vec2(34, 25));
}

TEST_F(SymbolTextTest, BreaksLines) {
    // At width 7 "one two" uses up the 70 units. The blank behind it is copied although it goes
    // over the edge, and the break then turns it into the newline. Words that are cut inside count
    // as not fitting, except in Eastern texts, which may break anywhere.
    const struct {
        const char* words;
        int width;
        int lines;
        const char* wrapped;
        bool fits;
    } cases[] = {
        {"one two three", 20, 0, "one two three", true},
        {"one two three", 7, 0, "one two\nthree", true},
        {"one two three", 6, 0, "one\ntwo\nthree", true},
        {"one two three", 9, 1, "one two t", false},
        // Only the line limit may cut at a line end and count it as fitting.
        {"one\ntwo", 9, 1, "one", true},
        {"abcdefgh", 3, 0, "abc\ndef\ngh", false},
        {"one [ff0000]two[-] x", 7, 0, "one [ff0000]two[-]\nx", true},
        {"a (*)(*)", 3, 0, "a\n(*)(*)", true},
        {"中文可以在任何地方换行", 4, 0, "中文可以\n在任何地\n方换行", true},
        // Thai has no blanks between words.
        {"เล่นเกมกับเพื่อน", 8, 0, "เล่นเกม\nกับ\nเพื่อน", true},
        {"", 4, 0, " ", true},
    };
    for (auto& [words, width, lines, wrapped, wantsToFit] : cases) {
        // Wrap also sets the fits member, so it has to run before the check of that member.
        EXPECT_EQ(Wrap(words, width, lines), wrapped);
        EXPECT_EQ(fits, wantsToFit) << words;
    }
    // A region narrower than 1 is refused before any breaking: the output is empty and the answer
    // is false.
    EXPECT_EQ(Wrap("one", 0), "");
    EXPECT_FALSE(fits);
}

TEST_F(SymbolTextTest, KeepsTheCharacterCountWhenItReplacesSpaces) {
    keepCharCount = true;
    // Both texts have 17 characters. The long word is broken after "abcd" and again after "efgh",
    // but with no blank to replace nothing is written there, so that indices into the original
    // stay valid.
    EXPECT_EQ(Wrap("one two abcdefghi", 4), "one\ntwo\nabcdefghi");
    // No space marks these words, but they still stay whole.
    EXPECT_EQ(Wrap("เล่นเกมกับ", 8), "เล่นเกมกับ");
    // The region is still 80 wide from the call above. The first word fills 70 with seven quads,
    // and the second needs 30 more, so quad 7 opens the second line although the string holds no
    // newline.
    EXPECT_EQ(Corners(Print(u"เล่นเกมกับ"))[7], Vec2(0, -20));
    EXPECT_EQ(text.CalculatePrintedSize(u"เล่นเกมกับ"), Vec2(70, 40));
}

TEST_F(SymbolTextTest, EndsCutTextsWithDots) {
    // The three dots need 30. The text overflows at the "h" with no room left, and going back
    // frees 10, 20 and then 30 before the "o" of "two". The text is cut there, which takes back
    // characters already copied to the output.
    EXPECT_EQ(Wrap("one two three", 9, 1, true), "one tw...");
    EXPECT_EQ(Wrap("one two three", 10, 1, true), "one two...");
    // Going back to 30 units of room ends behind "one " here, and the blank is removed before the
    // dots are added.
    EXPECT_EQ(Wrap("one two three", 7, 1, true), "one...");
    EXPECT_FALSE(fits);
    EXPECT_EQ(Wrap("one two three four", 8, 2, true), "one two\nthree...");
    EXPECT_EQ(Wrap("one two", 7, 1, true), "one two");
    EXPECT_TRUE(fits);
    // Tags take no room, and none is cut in two.
    EXPECT_EQ(Wrap("one [ff0000]two[-] three", 9, 1, true), "one [ff0000]tw...");
    // The dots must be narrower than the line. Here both are 30, so the text is cut without them.
    EXPECT_EQ(Wrap("one two", 3, 1, true), "one");
    // The dots stand as far apart as the letters.
    text.spacingX = 10;
    text.Update();
    // Each character now takes 20 and the dots 60. In a region of 200 that much room is left
    // before the second blank.
    EXPECT_EQ(Wrap("one two three", 20, 1, true), "one two...");
}

TEST_F(SymbolTextTest, FindsTheEndOfALineThatFits) {
    text.regionWidth = 30;
    EXPECT_EQ(text.CalculateOffsetToFit(u"abc"), 0);
    EXPECT_EQ(text.CalculateOffsetToFit(u"abcdef"), 3);
    // The result counts characters to drop from the front. The symbol counts as its three
    // characters, so 2 + 3 + 1 = 6 go and "[b]def" remains.
    EXPECT_EQ(text.CalculateOffsetToFit(u"ab(*)c[b]def"), 6);
    EXPECT_EQ(ToUtf8(text.GetEndOfLineThatFits(u"abcdef")), "def");
    // Without markup a bracket is a character like others.
    text.encoding = false;
    EXPECT_EQ(text.CalculateOffsetToFit(u"a[b]"), 1);
}

TEST_F(SymbolTextTest, AlignsLines) {
    const struct {
        Alignment alignment;
        int rectWidth;
        float printedWidth;
        std::vector<float> places;
    } cases[] = {
        {Alignment::Left, 100, 49, {0, 10}},      {Alignment::Automatic, 100, 49, {0, 10}},
        {Alignment::Right, 100, 49, {51, 61}},    {Alignment::Right, 40, 49, {0, 10}},
        {Alignment::Center, 100, 49, {26, 36}},   {Alignment::Center, 101, 50, {25.5f, 35.5f}},
        {Alignment::Justified, 100, 60, {0, 10}}, {Alignment::Justified, 30, 20, {0, 20}},
    };
    for (auto& [alignment, rectWidth, printedWidth, places] : cases) {
        text.alignment = alignment;
        text.rectWidth = rectWidth;
        // Two points stand for a character here, its left and right edges, so boxes[0] and
        // boxes[2] are the left edges of the two characters.
        std::vector<Vec3> boxes{{0, 0, 0}, {10, 0, 0}, {10, 0, 0}, {20, 0, 0}};
        // Both centred cases leave 25.5 on each side. That becomes 26 in the even width of 100 but
        // stays 25.5 in the odd width of 101. A text wider than its rectangle isn't moved left,
        // and justifying spreads a line only when it is full enough: 20 of 30 is, 60 of 100 isn't.
        text.Align(boxes, 0, printedWidth, 2);
        EXPECT_THAT((std::vector{boxes[0].x, boxes[2].x}), places) << ToText(alignment) << rectWidth;
    }
}

TEST_F(SymbolTextTest, PrintsAQuadForEachVisibleCharacter) {
    const auto verts = Print(u"a b");
    // Corners run from the top left down and around to the top right. The blank moves "b" to 20
    // without a quad of its own.
    EXPECT_THAT(verts, ElementsAre(Vec3(0, 0, 0), Vec3(0, -20, 0), Vec3(10, -20, 0), Vec3(10, 0, 0), Vec3(20, 0, 0),
                                   Vec3(20, -20, 0), Vec3(30, -20, 0), Vec3(30, 0, 0)));
    const auto place = font.GetCharacter(u'b', 20)->place;
    EXPECT_EQ(uvs[4], Vec2(place.x, place.Max().y));
    EXPECT_EQ(uvs[6], Vec2(place.Max().x, place.y));

    text.regionWidth = 9;
    // Not even one character of 10 fits into 9, so nothing is printed.
    EXPECT_THAT(Print(u"abc"), ElementsAre());
}

TEST_F(SymbolTextTest, PrintsStyles) {
    // Bold is made of four copies of the letter, slightly shifted; the first lies 0.25 to the
    // left.
    EXPECT_EQ(Print(u"[b]x").size(), 16u);
    EXPECT_EQ(Print(u"[b]x")[0], Vec3(-0.25f, 0, 0));
    // Italics push the top edge 2 to the right and the bottom edge 2 to the left.
    EXPECT_EQ(Print(u"[i]x")[0], Vec3(2, 0, 0));
    EXPECT_EQ(Print(u"[i]x")[1], Vec3(-2, -20, 0));
    // Two characters, a space and the line under all three.
    EXPECT_EQ(Print(u"[u]a b[/u] ").size(), 6 * 4u);
    EXPECT_EQ(Print(u"a[s]b").size(), 3 * 4u);

    const auto lowered = Print(u"[sub]a[/sub]b");
    EXPECT_EQ(lowered[0], Vec3(0, -8, 0));
    // Lowered letters have three quarters of the size: 7.5 wide and 15 high, from -8 to -23. The
    // next letter starts at the whole number 8.
    EXPECT_EQ(lowered[2], Vec3(7.5f, -23, 0));
    EXPECT_EQ(lowered[4].x, 8);
    EXPECT_EQ(Print(u"[sup]a")[0].y, 1);
}

TEST_F(SymbolTextTest, PrintsColours) {
    text.tint = {0.5f, 1, 1, 0.5f};
    // The tint is multiplied into tag colours, except between [c] and [/c]. The single [-] takes
    // back the red although [80] came after it, so an opacity tag adds nothing to the stack; [ff]
    // has to restore the opacity.
    Print(u"a[ff0000]b[80]c[c]d[-][/c][ff]e");
    EXPECT_EQ(colours[0], text.tint);
    EXPECT_EQ(colours[4], (Colour{0.5f, 0, 0, 0.5f}));
    EXPECT_FLOAT_EQ(colours[8].a, 0.5f * 128 / 255);
    EXPECT_EQ(colours[12].r, 1);
    EXPECT_EQ(colours[16], text.tint);

    text.tint = Colour::white;
    text.gradient = true;
    text.gradientTop = Colour::white;
    text.gradientBottom = Colour::black;
    Print(u"a");
    EXPECT_THAT(colours, ElementsAre(Colour::white, Colour::black, Colour::black, Colour::white));
}

TEST_F(SymbolTextTest, MakesRoomForTallSymbols) {
    EXPECT_THAT(Corners(Print(u"a(*)\nb")), ElementsAre(Vec2(0, -20), Vec2(10, 0), Vec2(0, -40)));
    // The symbol's quad holds its place but is fully transparent.
    EXPECT_EQ(colours[4].a, 0);
    text.regionWidth = 20;
    // The symbol that raises the second line comes after "b", so the letter already placed has to
    // move down: the line starts at -40 and "b" has its top at -60.
    EXPECT_THAT(Corners(Print(u"(*)ab(*)")), ElementsAre(Vec2(0, 0), Vec2(10, -20), Vec2(0, -60), Vec2(10, -40)));
}

TEST_F(SymbolTextTest, FindsCharactersUnderAPoint) {
    std::vector<Vec3> verts;
    std::vector<int> indices;
    text.PrintExactCharacterPositions(u"[b]ab[/b]\nc#7d", verts, indices);
    // Indices refer to the text with its tags: "a" is 3 because of the [b] before it. The symbol
    // has one entry, at its first character 11, and "d" follows at 13.
    EXPECT_THAT(indices, ElementsAre(3, 4, 10, 11, 13));
    const std::pair<Vec2, std::optional<int>> exact[] = {
        {{5, -5}, 3}, {{15, -5}, 4}, {{15, -25}, 11}, {{25, -5}, {}}, {{5, 1}, {}}};
    for (auto [point, index] : exact) EXPECT_EQ(SymbolText::GetExactCharacterIndex(verts, indices, point), index);

    verts.clear();
    indices.clear();
    text.PrintApproximateCharacterPositions(u"ab\ncd", verts, indices);
    // The nearest gap between characters wins: 4 is closer to the gap at 0, and 6 to the one at
    // 10. Points beyond a line's end give the index of its newline, or the text's length on the
    // last line.
    const std::pair<Vec2, int> nearest[] = {{{4, 0}, 0}, {{6, 0}, 1}, {{99, -19}, 2}, {{0, -21}, 3}, {{99, -99}, 5}};
    for (auto [point, index] : nearest) {
        EXPECT_EQ(SymbolText::GetApproximateCharacterIndex(verts, indices, point), index) << point.x;
    }
}

TEST_F(SymbolTextTest, NothingPartsACharacterFromItsSigns) {
    std::vector<Vec3> verts;
    std::vector<int> indices;
    text.PrintApproximateCharacterPositions(u"ที่น", verts, indices);
    // The first letter carries two signs, so 1 and 2 are no places for a caret.
    EXPECT_THAT(std::set(indices.begin(), indices.end()), ElementsAre(0, 3, 4));
    // The dots leave room for five of the nine characters, but the fifth is a sign of the second
    // syllable, so the cut falls back to the third.
    EXPECT_EQ(Wrap("กินที่นี่", 8, 1, true), "กิน...");

    EXPECT_EQ(CutText("กินที่นี่", 5), "กิน");

    // Signs lie on their character, however far apart the characters are.
    text.spacingX = 7;
    text.Update();
    // The sign follows its letter at 10 without spacing. The next letter stands at 10 + 10 + 7 =
    // 27, as the spacing comes only behind the whole group.
    EXPECT_EQ(Corners(Print(u"กิน")), (std::vector<Vec2>{{0, 0}, {10, 0}, {27, 0}}));
}

TEST(ThaiForms, FitTheirNeighbours) {
    // Forms that fit their neighbours are private-use characters that replace the usual ones one
    // for one, so the length is the same in these cases.
    const std::pair<const char16_t*, const char16_t*> cases[] = {
        {u"ที่", u"ที่"},              // a tone over a vowel
        {u"ต้", u"ต\uF70B"},        // over a bare consonant
        {u"น้ำ", u"น้ำ"},            // over the ring of the next letter
        {u"ปี่", u"ป\uF702\uF713"},  // beside a long stem
        {u"ญู", u"\uF70Fู"},         // the tail makes way
    };
    for (const auto& [text, forms] : cases) EXPECT_EQ(ChooseThaiForms(text), forms) << ToUtf8(text);
}

TEST_F(SymbolTextTest, PrintsTheCaretAndTheSelection) {
    const struct {
        const char16_t* words;
        int start;
        int end;
        Vec2 caret;
        std::vector<Vec2> highlight;
    } cases[] = {
        {u"abc", 1, 1, {9, 0}, {}},
        {u"abc", 3, 1, {9, 0}, {{10, 0}}},
        {u"", 0, 0, {-1, 0}, {}},
        {u"ab\ncd", 1, 4, {9, -20}, {{10, 0}, {0, -20}}},
        // An empty selected line shows a mark, also at the end.
        {u"a\n\nb", 0, 3, {-1, -40}, {{0, 0}, {0, -20}}},
        {u"a\n", 0, 2, {-1, -20}, {{0, 0}, {0, -20}}},
        // A line with a tall symbol keeps its caret at the bottom.
        {u"a(*)", 0, 0, {-1, -20}, {}},
    };
    for (auto& [words, start, end, caretPlace, highlightPlaces] : cases) {
        SCOPED_TRACE(ToUtf8(words));
        std::vector<Vec3> caret, highlight;
        // The caret follows the end of the selection, even when that lies before the start, and
        // stands 1 to the left of its gap: 10 - 1 = 9. Each selected line has a highlight of its
        // own.
        text.PrintCaretAndSelection(words, start, end, &caret, &highlight);
        EXPECT_THAT(Corners(caret), ElementsAre(caretPlace));
        EXPECT_EQ(Corners(highlight), highlightPlaces);
    }
}

TEST_F(SymbolTextTest, LimitsTextsWithoutBreakingTheirTags) {
    // A limit of 0 means none, and wide characters count twice: "ab" and one Chinese character
    // reach 4. Tags that enclose nothing or lack their partner are removed, and the caret moves
    // back by what went before it: 13 becomes 2 once the 11 characters of [FF0000][-] are gone.
    const struct {
        const char16_t* words;
        int caret;
        int limit;
        const char* stripped;
        int newCaret;
    } cases[] = {
        {u"ab中文", 4, 4, "ab中", 3},
        {u"a[b]bold[/b]", 0, 3, "a", 0},
        {u"a[b]bold[/b]c", 13, 0, "a[b]bold[/b]c", 13},
        {u"a[FF0000][-]b", 13, 0, "ab", 2},
        {u"ab[FF0000]", 1, 0, "ab", 1},
        {u"[b]ab", 5, 0, "ab", 2},
        {u"ab[/b]c", 7, 0, "abc", 3},
        {u"[u][b]x[/b]y[/u]", 16, 0, "[u][b]x[/b]y[/u]", 16},
        {u"#7#7a", 4, 4, "#7#7", 4},
        {u"นที่", 4, 3, "น", 1},
        {u"[FF0000][00FF00]a[-][-]", 0, 0, "[FF0000][00FF00]a[-][-]", 0},
        {u"a[FF0000][00FF00][-][-]b", 1, 0, "ab", 1},
        {u"[u][b][/b][/u][b]a[/u]", 0, 0, "a", 0},
        {u"[FF0000][/u]a", 0, 0, "a", 0},
    };
    for (auto& [words, caret, limit, stripped, newCaret] : cases) {
        int index = caret;
        EXPECT_EQ(ToUtf8(text.StripSymbol(words, index, limit)), stripped);
        EXPECT_EQ(index, newCaret) << ToUtf8(words);
    }
}

/// If each tag were compared with the whole rest, this would take minutes.
TEST_F(SymbolTextTest, LimitsLongTextsWithoutFreezing) {
    constexpr int kTags = 100'000;
    std::u16string unfinished, nested;
    for (int i = 0; i < kTags; ++i) unfinished += u"[a";
    for (int i = 0; i < kTags; ++i) nested += u"[FF0000]";
    for (int i = 0; i < kTags; ++i) nested += u"[-]";
    int caret = 0;
    // None of these brackets is ever closed, so they are plain text and must all remain.
    EXPECT_EQ(text.StripSymbol(unfinished, caret, 0).size(), unfinished.size());
    EXPECT_EQ(text.StripSymbol(nested, caret, 0), u"");
}

TEST_F(SymbolTextTest, FindsTheTagsAroundACaret) {
    // The start is that of the outermost pair around the caret, and the tail is the place behind
    // its closing tag. A caret before the tags gets the next pair. Without an opening tag the
    // range starts at 0, and without a closing one it ends with the text.
    const struct {
        const char16_t* words;
        int caret;
        int start;
        int tail;
    } cases[] = {
        {u"hi [url=a]Bob[/url]!", 11, 3, 19}, {u"[u][b]x[/b][/u]", 7, 0, 15}, {u"hi [b]x[/b]", 1, 3, 11},
        {u"[b]x[/b] hi", 9, 9, 11},           {u"hi x[/b]", 1, 0, 8},         {u"hi [b]x", 7, 3, 7},
    };
    for (auto& [words, caret, start, tail] : cases) {
        int end = -1;
        EXPECT_EQ(text.GetCorrectSymbolIndex(words, caret, end), start) << ToUtf8(words);
        EXPECT_EQ(end, tail) << ToUtf8(words);
    }
}

TEST_F(SymbolTextTest, FiltersOnlyPlainText) {
    const auto stars = [](std::u16string_view run) { return std::u16string(run.size(), u'*'); };
    // The filter gets each plain run by itself, blanks included, so " x" becomes two stars while
    // the tags and the symbol pass unchanged.
    EXPECT_EQ(ToUtf8(text.ProfanityFilter(u"[b]bad[/b]#7 x", stars)), "[b]***[/b]#7**");
}

TEST_F(SymbolTextTest, CountsWideCharactersTwice) {
    EXPECT_EQ(SymbolText::GetCharacterWidth(u'\n'), 0);
    EXPECT_EQ(SymbolText::GetCharacterWidth(u'A'), 1);
    // Half-width katakana count once, although they lie far above the first Eastern character.
    EXPECT_EQ(SymbolText::GetCharacterWidth(u'ｱ'), 1);
    EXPECT_EQ(SymbolText::GetStringWidth(u"中a"), 3);
}

TEST_F(SymbolTextTest, PrintsBitmapFonts) {
    BitmapFont bitmap;
    bitmap.textureWidth = bitmap.textureHeight = 128;
    bitmap.uvRect = {0.5f, 0, 0.5f, 0.5f};
    bitmap.glyphs[u'a'] = {
        .x = 16, .y = 20, .width = 8, .height = 12, .offsetX = 1, .offsetY = 4, .advance = 11, .kerning = {{u'V', -2}}};
    bitmap.glyphs[u'V'] = {.width = 9, .height = 12, .advance = 10};
    bitmap.glyphs[u' '] = {.advance = 5};
    bitmap.symbols = {{.sequence = u":)", .width = 16, .height = 16, .advance = 18, .uvRect = {0, 0.5f, 0.5f, 0.5f}}};
    bitmap.defaultSize = 20;
    text.SetFont(&bitmap);
    // Without the handler ":)" is found among the symbols of the bitmap font itself.
    text.fakeSymbolHandler = nullptr;
    text.Update();

    EXPECT_EQ(text.GetGlyphWidth(u'a'), 11);
    // The kerning is listed with the second letter under the one before it: 11 - 2 = 9.
    EXPECT_EQ(text.GetGlyphWidth(u'a', u'V'), 9);
    EXPECT_EQ(text.GetGlyphWidth(0x2009), 2);
    EXPECT_EQ(text.GetGlyphWidth(u'b'), 0);
    const auto verts = Print(u"Va:)");
    // "V" advances 10, the kerning takes 2 and the offset adds 1: 9. The glyph's top is at -4 and
    // its height 12, so the bottom is at -16, which is where its quad starts.
    EXPECT_EQ(verts[4], Vec3(9, -16, 0));
    EXPECT_EQ(verts[6], Vec3(17, -4, 0));
    // Glyph places are pixels counted from the top of the font's part of the texture. Across it is
    // 0.5 + 16 / 128 * 0.5 = 0.5625; the lower edge is 20 + 12 = 32 pixels down, so 0.5 * (1 - 32
    // / 128) = 0.375.
    EXPECT_EQ(uvs[4], Vec2(0.5625f, 0.375f));
    EXPECT_EQ(uvs[6], Vec2(0.59375f, 0.421875f));
    EXPECT_EQ(verts[8], Vec3(19, -20, 0));
    EXPECT_EQ(uvs[10], Vec2(0.5f, 1));

    BitmapFont old;
    old.replacement = &font;
    text.SetFont(&old);
    // A font with a replacement hands over to it: the text ends up with the dynamic font and no
    // bitmap font.
    EXPECT_EQ(text.dynamicFont, &font);
    EXPECT_FALSE(text.bitmapFont);
}
