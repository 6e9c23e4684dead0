/*
 * Checks the text helpers together: skill numbers from a delivered table, tokens for the player's
 * character, and the packaged table of general strings. Each test sets up its own data first,
 * since the helpers read it from shared places.
 */
#include "engine/assets/Resources.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"
#include "shell/util/text/GlobalStringData.h"
#include "shell/util/text/StringManager.h"
#include "shell/util/text/StringUtils.h"

namespace game {
namespace {

class Texts : public SceneTest {};

TEST_F(Texts, SayWhatASkillDoes) {
    DeliverTables(
        "Combat",
        R"({"impacts": [{"impact_id": 7, "param_1": 10, "upgrade_1": 2, "param_2": 0.15, "upgrade_2": 0.01}]})");
    // At level 3 the first parameter is 10 + 2 * 2 = 14 and the second 0.15 + 2 * 0.01 = 0.17, or
    // 17%. The last row collects what must stay as it is: a parameter out of range, an unknown
    // impact, too few or too many numbers, a word, and a bracket that never closes.
    const std::pair<std::string, std::string> cases[] = {
        {"Deals <7,1> damage.", "Deals 14 damage."},
        {"<7,2,%>, <7,2%> or <7,2,>", "17%, 17% or 0.17"},
        {"a < b > c <7,1>", "a < b > c 14"},
        {"no number", "no number"},
        {"<7,0> <7,6> <8,1> <7> <7,1,1> <x,1> <> <7,1", "<7,0> <7,6> <8,1> <7> <7,1,1> <x,1> <> <7,1"},
    };
    for (const auto& [description, text] : cases) {
        EXPECT_EQ(StringManager::ChangeDescription(description, 3), text);
    }
}

TEST_F(Texts, SpeakOfThePlayersCharacter) {
    // Has to come before the delegate is set, because it checks the case without a character.
    EXPECT_EQ(StringUtils::ReplaceTokens("#CHAR_NAME#?"), "#CHAR_NAME#?") << "nobody plays";
    StringUtils::GetCurrentCharacter() = [] { return StringUtils::Character{"ada", "Sorcerer", false}; };
    EXPECT_EQ(
        StringUtils::ReplaceTokens("#CHAR_NAME#, #CHAR_NAME_ALLCAPS# and #CHAR_CLASS_HISHER_LOWER# #CHAR_CLASS_LOWER#: "
                                   "#CHAR_CLASS_HESHE_UPPER# is #CHAR_GENDER_LOWER#. #CHAR_OTHER#"),
        "Ada, ADA and her sorcerer: She is female. #CHAR_OTHER#");
    EXPECT_EQ(StringUtils::Capitalize("a"), "A");
    EXPECT_EQ(StringUtils::Capitalize("élan"), "Élan");
    EXPECT_EQ(StringUtils::Capitalize(""), "");
}

TEST_F(Texts, StandInAPackagedTable) {
    AddAssetFolder(TESTDATA);
    const auto& data = GlobalStringData::Instance();
    // A key with an empty text and an unknown key both give "", so callers can't tell them apart.
    // In "a|b" the single bar belongs to the text.
    const std::pair<std::string, std::string> cases[] = {
        {"greeting", "Hello"}, {"silence", ""}, {"long", "a|b"}, {"unknown", ""}, {"", ""}};
    for (const auto& [key, text] : cases) EXPECT_EQ(data.GetString(key), text) << key;
    EXPECT_EQ(data.GetRandomLoadingTip(), "Rest.");
}

}  // namespace
}  // namespace game
