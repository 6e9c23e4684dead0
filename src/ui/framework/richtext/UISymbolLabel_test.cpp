/*
 * Checks that a label turns the markup in its text into sprites, and that links, words, symbols
 * and caret places are found by index or by point. The tests share one label, 200 wide, with a
 * fixed font and a small atlas, so each expected place follows from counting characters. Sprites
 * are read only after a frame has run, while indexes and points are asked for straight after
 * SetText. Indexes count the text with its markup; points meet only what is shown.
 */
#include "ui/framework/richtext/UISymbolLabel.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Utf16.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/FixedFont.h"
#include "engine/testing/UITest.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Sprite.h"
#include "ui/framework/richtext/AtlasSymbols.h"
#include "ui/framework/richtext/UrlSymbol.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A label with characters of 10 x 20, and symbols of 20 x 20 but for a tall one.
class UISymbolLabelTest : public UITest {
protected:
    UISymbolLabelTest() {
        atlas.texture = &texture;
        // The frames of 5 don't stand side by side, so finding them can't rest on their order.
        // 7_00 has two digits behind the underscore, which keeps it from being an emoji's frame.
        for (const char* name : {"5_0", "heart", "5_1", "5_2", "1_0", "12_3", "7_00"})
            atlas.sprites.push_back({.name = name, .width = 20, .height = 20});
        atlas.sprites.push_back({.name = "tower", .width = 20, .height = 50});
        label.mSymbolAtlas = &atlas;
        label.SetFont(&font);
        label.SetFontSize(20);
        // Places count from the top left corner, so everything below it has a negative y.
        label.SetPivot(Pivot::TopLeft);
        // The width stays at 200 while the height follows the lines.
        label.SetOverflow(Overflow::ResizeHeight);
    }

    /// The sprites with their left bottom corners.
    std::vector<std::string> Symbols() {
        // The label needs a frame to bring its sprites in line with a text that was just set.
        RunFrames(1);
        std::vector<std::string> found;
        for (const auto* sprite : label.GetSceneObject().GetAllBelow<Sprite>()) {
            // The corner is relative to the sprite's own position, so the sum holds wherever the
            // sprite has its pivot.
            const Vec2 place = Vec2(sprite->GetSceneObject().GetLocalPosition()) + Vec2(sprite->GetLocalCorners()[0]);
            found.push_back(sprite->GetSpriteName() + " " + ToText(place.x) + " " + ToText(place.y));
        }
        return found;
    }

    Texture texture{64, 64};
    Atlas atlas;
    FixedFont font;
    UISymbolLabel& label = AddWidget<UISymbolLabel>("label", {0, 0}, {200, 20});
};

TEST_F(UISymbolLabelTest, SymbolsStandOverTheRoomThatTheTextLeaves) {
    label.SetText("I #5 you ${heart}");
    // "I " takes 20, the emoji 20 and " you " 50, which puts the heart at 90.
    EXPECT_THAT(Symbols(), ElementsAre("5_0 20 -20", "heart 90 -20"));
    RunFrames(1, 0.2f);
    EXPECT_THAT(Symbols(), ElementsAre("5_1 20 -20", "heart 90 -20"));

    // The emoji moves and goes on; the heart is gone.
    label.SetText("[ff0000]#5[-]");
    // 5_2 and not 5_0, since a new text doesn't start the animation over. The colour tags take no
    // room, so the emoji stands at 0.
    EXPECT_THAT(Symbols(), ElementsAre("5_2 0 -20"));
    label.SetText("");
    EXPECT_THAT(Symbols(), IsEmpty());
}

TEST_F(UISymbolLabelTest, OnlyWhatTheAtlasHasIsASymbol) {
    const AtlasSymbols symbols(atlas);
    // "#123" has no sprites of its own and falls back to 12, the longest number that the atlas
    // knows, not to 1. "#7" finds nothing although 7_00 can be had by its full name.
    const std::pair<std::u16string, std::string> cases[] = {{u"#123", "12_3"},    {u"#1", "1_0"},   {u"#7", ""},
                                                            {u"${7_00}", "7_00"}, {u"${star}", ""}, {u"$", ""}};
    for (const auto& [text, sprite] : cases) {
        const FontSymbol* symbol = symbols.Match(text, 0);
        EXPECT_EQ(symbol ? symbol->spriteName : "", sprite) << ToUtf8(text);
    }
}

TEST_F(UISymbolLabelTest, ATallSymbolPushesItsLineDown) {
    label.SetText("${tower}\n${heart}");
    // The first line grows to the tower's 50, and the heart's line of 20 ends at -70.
    EXPECT_THAT(Symbols(), ElementsAre("tower 0 -50", "heart 0 -70"));
    label.SetAlignment(Alignment::Right);
    // Symbols follow the alignment: 200 less their width of 20 is 180.
    EXPECT_THAT(Symbols(), ElementsAre("tower 180 -50", "heart 180 -70"));
}

TEST_F(UISymbolLabelTest, HiddenLabelsAndCopiesHaveTheirOwnSymbols) {
    label.GetSceneObject().SetActive(false);
    // The text arrives while the label is inactive, and its symbol still has to appear once the
    // label is shown.
    label.SetText("#5");
    RunFrames(1);
    label.GetSceneObject().SetActive(true);
    EXPECT_THAT(Symbols(), ElementsAre("5_0 0 -20"));
    auto& copy = Clone(label.GetSceneObject(), &root);
    RunFrames(1);
    // Exactly one: a sprite that was cloned along must not stay beside a new one.
    EXPECT_THAT(copy.GetAllBelow<Sprite>(), testing::SizeIs(1));
}

TEST_F(UISymbolLabelTest, FindsTheLinkAroundACharacter) {
    // The end lies behind the closing tag: 9 for "[url=abc]", 3 for "Bob" and 6 for "[/url]" make
    // 18. The opening bracket itself belongs to the link, but index 4 in the fourth case, just
    // behind a bracket, finds none. A link that is never closed ends with its opening tag, at 9.
    // An unfinished tag or an empty address is no link.
    const struct {
        std::string text;
        int index;
        std::string address;
        int start, end;
    } cases[] = {{"[url=abc]Bob[/url] hi", 0, "abc", 0, 18},
                 {"[url=abc]Bob[/url] hi", 10, "abc", 0, 18},
                 {"[url=abc]Bob[/url] hello you", 20, "", 0, 0},
                 {"hi [url=abc]Bob[/url] ", 4, "", 0, 0},
                 {"[url=a]1[/url] [url=b]2[/url]", 22, "b", 15, 29},
                 {"[url=abc]Bob is here", 10, "abc", 0, 9},
                 {"[url=abc", 0, "", 0, 0},
                 {"[url=]", 0, "", 0, 0},
                 {"", -1, "", 0, 0}};
    for (const auto& example : cases) {
        SCOPED_TRACE(example.text + " " + ToText(example.index));
        label.SetText(example.text);
        EXPECT_EQ(label.GetUrlAtCharacterIndex(example.index), example.address);
        // No link is compared as 0 to 0.
        const TextLink link = label.DropUrlAtCharacterIndex(example.index).value_or(TextLink());
        EXPECT_EQ(link.start, example.start);
        EXPECT_EQ(link.end, example.end);
    }
}

TEST_F(UISymbolLabelTest, FindsWhatLiesUnderAPoint) {
    label.SetText("Ask [url=abc]Bob[/url], he knows");
    // Tags take no room, so 55 falls on the "o" of "Bob", which spans 40 to 70, and 95 on the "h"
    // of "he". A y of -10 is the middle of the first line.
    const auto at = [&](float x) { return label.GetSceneObject().ToWorld({x, -10, 0}); };
    EXPECT_EQ(label.GetUrlAtPosition(at(55)), "abc");
    EXPECT_EQ(label.GetWordAtPosition(at(55)), "Bob");
    EXPECT_EQ(label.GetUrlAtPosition(at(15)), "");
    EXPECT_EQ(label.GetWordAtPosition(at(95)), "he");

    label.SetText("[url=abc]Bob[/url] is here");
    EXPECT_EQ(label.GetUrlAtPosition(at(5)), "abc");
    EXPECT_EQ(label.GetUrlAtPosition(at(1000)), "") << "a finger beside the text";
    EXPECT_EQ(label.GetWordAtPosition(at(1000)), "");
}

TEST_F(UISymbolLabelTest, LinksToTheGameComeBackAsTheyWereWritten) {
    // The brackets in the name would be read as markup if they weren't escaped, and the address
    // has to carry them too.
    const std::string hero = UrlSymbol{"hero", {{"id", "7"}, {"name", "[b]中]"}}}.Sequence();
    label.SetText(hero + " #5");
    const auto at = [&](float x) { return label.GetSceneObject().ToWorld({x, -10, 0}); };
    const auto link = UrlSymbol::Parse(label.GetUrlAtPosition(at(5)));
    ASSERT_TRUE(link) << hero;
    EXPECT_EQ(link->Type, "hero");
    EXPECT_EQ(link->Args["id"], Value("7"));
    EXPECT_EQ(link->Args["name"], Value("[b]中]"));
    EXPECT_EQ(label.GetSymbolAtPosition(at(5)), hero);
    // The name shows five characters, so the emoji spans 60 to 80 behind the space.
    EXPECT_EQ(label.GetSymbolAtPosition(at(70)), "#5");
    EXPECT_FALSE(UrlSymbol::Parse("https://example.com/hero"));
}

TEST_F(UISymbolLabelTest, KeysTakeTheCaretThroughTheLines) {
    // The lines start at 0, 4 and 8. Index 5 is one character into "two", and Up and Down keep
    // that column: 1 and 9. End stops before the line break, at 7.
    label.SetText("one\ntwo\nsix");
    EXPECT_EQ(label.GetCharacterIndex(5, Key::Up), 1);
    EXPECT_EQ(label.GetCharacterIndex(5, Key::Down), 9);
    EXPECT_EQ(label.GetCharacterIndex(5, Key::Home), 4);
    EXPECT_EQ(label.GetCharacterIndex(5, Key::End), 7);
    // With no line above, Up goes to the start of the text.
    EXPECT_EQ(label.GetCharacterIndex(1, Key::Up), 0);
    EXPECT_EQ(label.GetCharacterIndex(11, Key::End), 11);
}

TEST_F(UISymbolLabelTest, ACaretNeverStandsInsideASymbol) {
    const std::u16string text = u"ab${heart}c";
    label.SetText(ToUtf8(text));
    // The heart covers 2 to 9. Index 3 goes back to 2 and 8 on to 10, the nearer edge in both
    // cases; places outside stay.
    for (const auto& [index, correct] : {std::pair(3, 2), {8, 10}, {10, 10}, {1, 1}})
        EXPECT_EQ(label.GetCorrectCharacterIndex(text, index).index, correct) << index;
    // A single step crosses the whole symbol, in either direction.
    EXPECT_EQ(label.GetCorrectCharacterIndex(text, 10).previous, 2);
    EXPECT_EQ(label.GetCorrectCharacterIndex(text, 2).next, 10);
}

TEST_F(UISymbolLabelTest, AFilterSeesOnlyPlainText) {
    std::vector<std::string> seen;
    const auto mask = [&](const std::string& part) {
        seen.push_back(part);
        return std::string(part.size(), '*');
    };
    EXPECT_EQ(label.ProfanityFilter("[ff0000]bad[-] word #5", {mask}), "[ff0000]***[-]******#5");
    // Tags and symbols split the text, and the filter is also asked about the empty parts before
    // the first tag and behind the emoji.
    EXPECT_THAT(seen, ElementsAre("", "bad", " word ", ""));
}

}  // namespace
}  // namespace game
