/*
 * Checks the balance getters against player data that each test writes itself, and the display
 * functions against the currency table. The tests cover the edges of the number conversions, the
 * defaults for missing data and the errors that are logged on the way. TakeErrors is compared with
 * the complete list of messages, so an additional error would fail a test as well.
 */
#include "gamedata/templates/economy/BalanceResourceUtil.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/PlayerData.h"
#include "service/login/YQAuthenticator.h"

namespace game {
namespace {

using namespace BalanceResourceUtil;
using testing::ElementsAre;

class Balances : public SceneTest {};

TEST_F(Balances, AreWhatTheServerToldLast) {
    GetPlayerData().Set(
        "res",
        Table{{"hc", Table{{"v", 30}}}, {"alliance-gold", Table{{"v", 7}}}, {"vigor", Table{{"v", 60}, {"max", 120}}}});
    EXPECT_EQ(GetUserDiamond(), 30);
    EXPECT_EQ(GetUserAllianceGold(), 7);
    EXPECT_EQ(GetUserVigor(), 60);
    EXPECT_EQ(GetUserVigorMax(), 120);
    // No such currency was set, so the path leads nowhere and the default of 0 comes back.
    EXPECT_EQ(GetResValue("cookies"), 0);
    GetPlayerData().Set("res", Table{{"gold", Table{{"v", 3e9}}}});
    EXPECT_EQ(GetUserGold(), INT32_MAX);
}

TEST_F(Balances, CountWholeCoinsOnly) {
    // In turn: a fraction is cut off, a small negative amount becomes 0, text that holds a number
    // is read as that number, a huge amount stops at the limit, and "NaN" counts as 0.
    const std::pair<Value, int> expected[] = {{12.9, 12}, {-0.5, 0}, {"7", 7}, {1e20, INT32_MAX}, {"NaN", 0}};
    for (const auto& [coins, count] : expected) {
        GetPlayerData().Set("res", Table{{"diamond", Table{{"v", coins}}}});
        EXPECT_EQ(GetUserDorin(), count) << coins.ToText();
    }
}

TEST_F(Balances, HaveDefaultsForNewPlayers) {
    EXPECT_EQ(GetUserGold(), 0);
    EXPECT_EQ(GetUserLevel(), 1);
    EXPECT_EQ(GetMinePlayerLevel(), 1);
    EXPECT_EQ(GetChatLevel(), 2);
    EXPECT_EQ(GetUserName(), "");

    EXPECT_EQ(VipLevel(), 0);
    EXPECT_EQ(ArenaRank(), 0);
    // The getters for gold, levels and the name have defaults and log nothing. Only the two values
    // read through ReadTold appear here, in the order of the calls.
    EXPECT_THAT(TakeErrors(), ElementsAre("SearchDataByID(vip) fail ", "SearchDataByID(arena.info.rank) fail "));
}

TEST_F(Balances, CountRanksFromOne) {
    // The last pair is the edge where adding 1 would overflow, so the rank is reported as 0.
    const std::pair<int, int> expected[] = {{0, 1}, {99, 100}, {INT32_MAX, 0}};
    for (const auto& [sent, rank] : expected) {
        GetPlayerData().Set("arena", Table{{"info", Table{{"rank", sent}}}});
        EXPECT_EQ(ArenaRank(), rank);
    }
}

TEST_F(Balances, ShowTheWholePhoneNumber) {
    QZ::Lumox::YQAuthenticator::UserPhone() = "812345678";
    // The area code is still empty here, so the joined number is just the phone number.
    EXPECT_EQ(GetUserPhone(), "812345678");
    QZ::Lumox::YQAuthenticator::UserAreaCode() = "+66";
    EXPECT_EQ(GetUserPhone(), "+66812345678");
}

TEST_F(Balances, HaveNamesAndSprites) {
    QZ::Localizer::LoadStringsInternal("ID_RESOURCE_NAME_LADDER_GOLD,Ladder coins\nID_RESOURCE_NAME_GOLD,Gold");
    EXPECT_EQ(GetResID("ladder-gold"), 8);
    EXPECT_EQ(GetResName("ladder-gold"), "Ladder coins");
    EXPECT_EQ(GetResIcon("ladder-gold"), "Ty_Icon_Tianti");
    EXPECT_EQ(GetResName("diamond"), "USDT");

    // "food" is a balance but has no row in the currency table, so the default entry answers: id 1
    // and the name and sprite of gold.
    EXPECT_EQ(GetResID("food"), 1);
    EXPECT_EQ(GetResName("food"), "Gold");
    EXPECT_EQ(GetResSpriteName("food"), GetResSpriteName("gold"));
    // The default entry has no icon, so this call gives the substitute and logs the error that is
    // expected below.
    EXPECT_EQ(GetResIcon("food"), "Goods_Prop_2");
    EXPECT_THAT(TakeErrors(), ElementsAre("res_id error for id=food"));
}

}  // namespace
}  // namespace game
