/*
 * Compares rank sprites and coloured counts with their exact texts, and the colour values with the
 * markup they belong to.
 */
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(GameStringValue, GivesTheFirstThreeRanksASpriteEach) {
    EXPECT_EQ(GameStringValue::GetRankIcon(1), "RankingList_Icon_1");
    // isX makes no difference up to rank 3; rank 4 is the first for which it does.
    EXPECT_EQ(GameStringValue::GetRankIcon(3, true), "RankingList_Icon_3");
    EXPECT_EQ(GameStringValue::GetRankIcon(4), "RankingList_Icon_45");
    EXPECT_EQ(GameStringValue::GetRankIcon(4, true), "RankingList_Icon_46");
}

TEST(GameColorValue, WritesWhatIsLeftInAColour) {
    EXPECT_EQ(GameColorValue::FormatResidueStr(1, 5), "[00ff00]1[-]/5");
    EXPECT_EQ(GameColorValue::FormatResidueStr(0, 5), "[f53838]0[-]/5");
    EXPECT_EQ(GameColorValue::FormatResidueStr(-1, 5), "[f53838]-1[-]/5");
}

TEST(GameColorValue, HasTheSameColoursAsTheMarkup) {
    // Yellow_Str has eight digits, of which Read uses six, so this also covers a text longer than
    // the value needs.
    EXPECT_EQ(GameColorValue::Yellow_Color, Colour::FromHex(GameColorValue::Yellow_Str));
    EXPECT_EQ(GameColorValue::Blue_Color, Colour::FromHex(GameColorValue::Blue_Str));
    EXPECT_EQ(GameColorValue::Green_Color, Colour::green);
}

}  // namespace
}  // namespace game
