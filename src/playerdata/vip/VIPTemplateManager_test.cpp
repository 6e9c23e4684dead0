/*
 * Checks the VIP queries against a small table with two levels. The fixture delivers the table and
 * caches the player's VIP level as 1; the tests then read the answers, after changing cached data
 * where they need to, and the logged errors.
 */
#include "playerdata/vip/VIPTemplateManager.h"

#include "engine/ui/widgets/Label.h"
#include "gamedata/testing/DeliverTables.h"
#include "playerdata/testing/DataTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;
using namespace VIPPrivilegeKey;

class VipTest : public DataTest {
protected:
    VipTest() {
        // The total_hc of level 0 differs from the 0 that GetNeedChargeNum(0) must give.
        // arena_times is equal on both levels, so GetChanges must leave it out.
        DeliverTables("Vip", R"({"vip": [{"level": 0, "total_hc": 5, "buy_gold_times": 1, "arena_times": 5},
            {"level": 1, "total_hc": 100, "buy_gold_times": 3, "arena_times": 5, "is_can_quick_refining": true}]})");
        data.CacheData("vip", 1);
    }

    VIPTemplateManager& vip = VIPTemplateManager::Instance();
};

TEST_F(VipTest, AnswersForThePlayersLevel) {
    data.CacheData("limit_state.buy_limit.gold.current", 1);
    // 3 purchases at level 1, less the 1 cached as used.
    EXPECT_EQ(vip.GetResidueNum(BuyGoldTimes), 2);
    EXPECT_TRUE(vip.GetIsOpen(IsCanQuickRefining));
    EXPECT_EQ(vip.GetOpenLevel(IsCanQuickRefining), 1);
    EXPECT_EQ(vip.GetNeedChargeNum(0), 0);
    EXPECT_THAT(vip.GetTemplate(1)->GetChanges(), ElementsAre(Pair(BuyGoldTimes, 3), Pair(IsCanQuickRefining, -1)));
    data.CacheData("vip", 0);
    EXPECT_FALSE(vip.GetIsOpen(IsCanQuickRefining));
}

TEST_F(VipTest, LevelsAndCountsOutOfRangeGiveNothing) {
    EXPECT_EQ(vip.GetTotalNum(-1, ArenaTimes), 0);
    EXPECT_EQ(vip.GetNeedChargeNum(2), 0);
    auto& label = SceneObject::Create("left").Add<Label>();
    vip.SetVipResidueNum(ArenaTimes, 6, label);
    EXPECT_EQ(label.GetText(), "0/5");
    EXPECT_THAT(TakeErrors(),
                ElementsAre(HasSubstr("vipLevel=-1"), HasSubstr("vipLevel=2"), HasSubstr("residueNum < 0")));
}

}  // namespace
}  // namespace game
