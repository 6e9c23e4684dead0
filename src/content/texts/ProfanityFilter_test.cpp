/*
 * Tests the search for listed words and the masking of words and long numbers. The words are given
 * to Init in the test or come from the client's own list.
 */
#include "content/texts/ProfanityFilter.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"

namespace QZ {
namespace {

class ProfanityFilterTest : public SceneTest {};

TEST_F(ProfanityFilterTest, FindsWordsInAnyLetterCaseAndWithoutTheirBlanks) {
    EXPECT_TRUE(ProfanityFilter::Test("Dark Lord"));
    // The lines that are empty or blank must be dropped, because an empty word would be found in
    // every text.
    ProfanityFilter::Init("\r\nDark Lord\r\n \r\n坏人\n");
    for (const char* text : {"the dark lord", "DARKLORD1", "a坏人"}) EXPECT_FALSE(ProfanityFilter::Test(text)) << text;
    // Two blanks match neither "dark lord" nor "darklord".
    for (const char* text : {"", "Dark  Lord", "Lord Dark"}) EXPECT_TRUE(ProfanityFilter::Test(text)) << text;
}

TEST_F(ProfanityFilterTest, CoversWordsAndLongNumbers) {
    // The word "**" is its own mask, so the search ends only because it goes on behind each match.
    ProfanityFilter::Init("bad\n坏人\n**\nÉlan");
    // Makes 三 count as a digit. "four" can't, as the filter compares single characters.
    Localizer::LoadStringsInternal("ID_3,三\nID_4,four");
    const std::pair<std::string, std::string> cases[] = {
        {"Bad, BADBAD and worse", "***, ****** and worse"},
        {"你是坏人!", "你是**!"},
        {"ö ÉLAN élan", "ö **** ****"},
        {"** stays", "** stays"},
        {"1234", "1234"},
        {"1234567", "1234***"},
        {"123 456", "123 456"},
        // The first digit after a masked run doesn't count for the next one.
        {"1234567 123456 12345", "1234*** 12345* 12345"},
        {"12三三3", "12三三*"},
    };
    for (const auto& [text, filtered] : cases) EXPECT_EQ(ProfanityFilter::Filter(text), filtered);
}

TEST_F(ProfanityFilterTest, HasTheWordsOfTheClientFromTheStart) {
    const practice::GameServer game;
    EXPECT_FALSE(ProfanityFilter::Test("What a Bastard"));
}

}  // namespace
}  // namespace QZ
