/*
 * Checks real fonts for plausible measures across scripts, sizes and styles, a font of fixed
 * pictures for packing and regrowth of the texture, and a missing font file for its logged error
 * and lack of characters.
 */
#include "engine/testing/FixedFont.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/text/FreeTypeFont.h"

#include <set>

using namespace engine;

using DynamicFontTest = SceneTest;

TEST_F(DynamicFontTest, DrawsLatinChineseAndThaiCharacters) {
    DynamicFont& font = DefaultFont();
    for (char16_t code : std::u16string_view(u"Ag中文ก")) {
        auto* character = font.GetCharacter(code, 20);
        ASSERT_NE(character, nullptr);
        EXPECT_GT(character->place.width, 0);
        EXPECT_GT(character->advance, 5);
    }
    EXPECT_EQ(font.GetCharacter(u'中', 20)->advance, 20);
    EXPECT_GT(font.GetCharacter(u'A', 40)->advance, font.GetCharacter(u'A', 20)->advance);
    EXPECT_GT(font.GetCharacter(u'A', 40, FontStyle::Bold)->maxX, font.GetCharacter(u'A', 40)->maxX);
    EXPECT_GT(font.GetCharacter(u' ', 20)->advance, 0);
    // A tone mark lies on the character before it.
    EXPECT_EQ(font.GetCharacter(u'่', 20, FontStyle::Bold)->advance, 0);
    EXPECT_LT(font.GetCharacter(u'่', 20)->minX, 0);
    // This code lies in Unicode's private use area, so it stands for a character that the font
    // lacks.
    EXPECT_EQ(font.GetCharacter(0xE000, 20), nullptr);
}

TEST_F(DynamicFontTest, BeginsALargerTextureWhenItIsFull) {
    FixedFont font;
    int rebuilds = 0;
    // The delegate is shared by all dynamic fonts, so the handler counts the calls for this one.
    DynamicFont::OnTextureRebuilt().Add([&](DynamicFont& rebuilt) { rebuilds += &rebuilt == &font; });

    std::u16string text;
    // Pictures are 50 by 100 pixels with a gap of 1, so a side of 512 holds 10 in a shelf and 5
    // shelves. The 51st character forces a side of 1024, and the second pass of Request draws the
    // first 50 again.
    for (char16_t code = u'0'; code < u'0' + 60; ++code) text += code;
    font.Request(text, 100);

    EXPECT_EQ(rebuilds, 1);
    // No two characters share a place.
    std::set<std::pair<float, float>> places;
    for (char16_t code : text) {
        const Rect& place = font.GetCharacter(code, 100)->place;
        places.emplace(place.x, place.y);
        EXPECT_EQ(place.Size() * float(font.GetTexture()->GetWidth()), Vec2(50, 100));
    }
    EXPECT_EQ(places.size(), text.size());
    // Looking the characters up again found them in the cache and began no new texture.
    EXPECT_EQ(rebuilds, 1);
}

TEST_F(DynamicFontTest, LogsAFontThatIsMissing) {
    FreeTypeFont font({"missing.ttf"});
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("Font missing.ttf can't be read: its texts stay empty"));
    EXPECT_EQ(font.GetCharacter(u'A', 20), nullptr);
}
