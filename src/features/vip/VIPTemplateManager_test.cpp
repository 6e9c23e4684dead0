/*
 * Checks the answers of the VIP tables against two small levels, 0 and 1, with the player at level
 * 1. The cases cover limits and unlocks, out-of-range input with its logged errors, and the widget
 * that announces the level.
 */
#include "features/vip/VIPTemplateManager.h"

#include "engine/ui/widgets/Label.h"
#include "features/vip/VIPLevelDataLookup.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;
using namespace VIPPrivilegeKey;

class VipTest : public GameTest {
protected:
    VipTest() {
        // Both levels have the same arena_times, while buy_gold_times and the refining flag
        // differ, so that the comparison of levels has something to leave out and something to
        // report.
        DeliverTables("Vip", R"({"vip": [{"level": 0, "total_hc": 5, "buy_gold_times": 1, "arena_times": 5},
            {"level": 1, "total_hc": 100, "buy_gold_times": 3, "arena_times": 5, "is_can_quick_refining": true}]})");
        data.CacheData("vip", 1);
    }

    DataLookupsCache& data = DataLookupsCache::Instance();
    VIPTemplateManager& vip = VIPTemplateManager::Instance();
};

TEST_F(VipTest, AnswersForThePlayersLevel) {
    data.CacheData("limit_state.buy_limit.gold.current", 1);
    // Level 1 allows 3 purchases and 1 is used, which leaves 2.
    EXPECT_EQ(vip.GetResidueNum(BuyGoldTimes), 2);
    EXPECT_TRUE(GetWidgetHooks().isPrivilegeOpen(IsCanQuickRefining));
    EXPECT_EQ(vip.GetOpenLevel(IsCanQuickRefining), 1);
    // Level 0 needs no top-up, even though its row has a total_hc of 5.
    EXPECT_EQ(vip.GetNeedChargeNum(0), 0);
    // Only differences from level 0 are listed: arena_times stays at 5 and is missing. An unlocked
    // feature has -1 in place of a count.
    EXPECT_THAT(vip.GetTemplate(1)->GetChanges(), ElementsAre(Pair(BuyGoldTimes, 3), Pair(IsCanQuickRefining, -1)));
    // The level is looked up at each call, so the same manager now answers for level 0.
    data.CacheData("vip", 0);
    EXPECT_FALSE(vip.GetIsOpen(IsCanQuickRefining));
}

TEST_F(VipTest, LevelsAndCountsOutOfRangeGiveNothing) {
    EXPECT_EQ(vip.GetTotalNum(-1, ArenaTimes), 0);
    EXPECT_EQ(vip.GetNeedChargeNum(2), 0);
    auto& label = SceneObject::Create("left").Add<Label>();
    // Using 6 of 5 would leave -1; the label shows 0 instead, and an error is logged.
    vip.SetVipResidueNum(ArenaTimes, 6, label);
    EXPECT_EQ(label.GetText(), "0/5");
    EXPECT_THAT(TakeErrors(),
                ElementsAre(HasSubstr("vipLevel=-1"), HasSubstr("vipLevel=2"), HasSubstr("residueNum < 0")));
}

TEST_F(VipTest, TheWidgetRaisesEachValidLevel) {
    std::vector<int32_t> levels;
    auto& widget = SceneObject::Create("vip").Add<VIPLevelDataLookup>();
    EventManager::AddListener<VIPLevelChangedEvent>({&widget, [&](auto& event) { levels.push_back(event.VipLevel); }});
    widget.dataIDList = {"vip"};
    RunFrames(1);
    data.CacheData("vip", 7);
    data.CacheData("vip", "gold");
    EXPECT_THAT(levels, ElementsAre(1, 7));
    EXPECT_EQ(QZ::Lumox::LoginManager::Instance().LocalUser()->Vip, 7);
}

}  // namespace
}  // namespace game
