/*
 * Checks the lookups for titles, levels, gear and settings, and that titles follow the player's
 * language.
 */
#include "gamedata/templates/economy/MinersTitleupManager.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

class MinerTitles : public SceneTest {
protected:
    static MinersTitleupManager& Manager() { return MinersTitleupManager::Instance(); }
};

TEST_F(MinerTitles, ComeWithAllThatMakesTheMineBetter) {
    DeliverTables();
    EXPECT_EQ(Manager().GetTitleUp(2)->levelLimit, 8);
    EXPECT_EQ(Manager().GetLevelUp(3)->costGold, 10);
    // This is the number of rows in the level table, not a value from one of them.
    EXPECT_EQ(Manager().GetLevelupCount(), 20);
    EXPECT_EQ(Manager().GetEquipmentInfo(2)->equipmentIcon, "Miner_Clothes");
    EXPECT_EQ(Manager().GetMineLevelInfo(2)->maxGold, 40000);
    EXPECT_THAT(Manager().GetUniConfigInfo("Rule_Exchange_English")->value,
                testing::EndsWith("Coins arrive within a day."));
    EXPECT_EQ(Manager().GetTitleUp(6), nullptr);
}

TEST_F(MinerTitles, ComeWithSettingsOfWhichTheFirstCounts) {
    // The setting comes twice, and the first value, 50, wins over the later 60. A name that
    // differs only in case finds nothing.
    DeliverTables("Miners",
                  R"({"miner_base": [{"attr": "buyPrice", "value": 50}, {"attr": "buyPrice", "value": 60}]})");
    EXPECT_EQ(Manager().GetConfigInfo("buyPrice")->value, 50);
    EXPECT_EQ(Manager().GetConfigInfo("buyprice"), nullptr);
}

TEST_F(MinerTitles, SpeakThePlayersLanguage) {
    // The text must be there before the tables, because a title's name is looked up while its row
    // is parsed.
    QZ::Localizer::LoadStringsInternal("ID_Miners_TitleUp_Name_2,Foreman");
    DeliverTables();
    const auto held = Manager().GetTitleUp(2);
    EXPECT_EQ(held->titleName, "Foreman");

    QZ::Localizer::LoadStringsInternal("ID_Miners_TitleUp_Name_2,工头");
    // Loading new texts doesn't touch names that are already stored; the switch does. The title
    // isn't fetched again, which proves that the held row itself changes.
    ClientDataUtil::OnSwitchLanguage();
    EXPECT_EQ(held->titleName, "工头");
}

}  // namespace
}  // namespace game
