/*
 * Tests the mine's managers and market shelves on data, without looking at the scene. Some tests
 * merge JSON into the player's data and let a manager read it anew; others set the answer to a
 * request by its path, send the request and run frames until the reply has taken effect. The
 * shelves are tested on their own, with parsed JSON handed straight to them.
 */
#include "core/json/JSON.h"
#include "mining/MineEvents.h"
#include "mining/coins/JQDorinApi.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/market/JQMarketShelf.h"
#include "mining/miners/JQMinerDataManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class MineManagers : public GameTest {
protected:
    MineManagers() : GameTest({"JQMinerDataManager", "JQMineFieldDataManager", "JQMineRoadDataManager"}) {}

    static void Merge(std::string_view json) { DataLookupsCache::Instance().CacheData(QZ::JSON::Parse(json)); }
    static std::vector<int32_t> IdsOf(const std::vector<JQMinerData>& list) {
        std::vector<int32_t> ids;
        for (const JQMinerData& miner : list) ids.push_back(miner.MinerId);
        return ids;
    }

    JQMinerDataManager& miners = JQMinerDataManager::Instance();
    JQMineRoadDataManager& roads = JQMineRoadDataManager::Instance();
};

TEST_F(MineManagers, GearAddsPowerOnlyWhileUnlockedAndCharged) {
    // The hammer is locked and the second piece has no charge, so their 1 and 2 don't count. The
    // third piece is charged to 0.1, which is enough for its full 4: 100 + 4 = 104.
    const JQMinerData miner = JQMinerDataManager::ParseMinerData(QZ::JSON::Parse(R"({
        "power": {"diamond": 100}, "equips": {
            "chuizi": {"id": 1, "unLock": false, "charge": 1, "power": {"diamond": 1}},
            "yifu": {"id": 2, "unLock": true, "charge": 0, "power": {"diamond": 2}},
            "xiezi": {"id": 3, "unLock": true, "charge": 0.1, "power": {"diamond": 4}}}})"));
    EXPECT_EQ(miner.TotalSuanli(), 104);
    EXPECT_EQ(miner.TotalFees(), 1);
}

TEST_F(MineManagers, IdleMinersComeBestFirstWithWholePowersCompared) {
    Merge(R"({"miners": {"506": {"level": 1, "power": {"diamond": 10.9}}, "507": {"power": {"diamond": 10.1}}}})");
    miners.InitAllMiners();
    // Cut to whole numbers, 10.9 and 10.1 are both 10, so something other than power decides
    // between 506 and 507. Comparing the fractions would put 506 first.
    EXPECT_THAT(IdsOf(miners.GetIdleMinerIdList()), ElementsAre(505, 507, 506));
}

TEST_F(MineManagers, ATitleComesAtTheLevelCapAndBothNeedCash) {
    EXPECT_TRUE(miners.IsCanLevelUp(501) && !miners.IsCanUpgrade(501));
    EXPECT_TRUE(miners.IsCanUpgrade(502) && !miners.IsCanLevelUp(502));
    Merge(R"({"res": {"cash": {"v": 5}}})");
    EXPECT_FALSE(miners.HaveCanLevelUpOrUpGrade());
}

TEST_F(MineManagers, TheNextMinerTakesTheFirstGapOrTheNextOpenPosition) {
    // A 0 marks a place that a miner has left. In the first road it is filled before the end is
    // used; the second has no gap, so the miner goes to position 2; the third has all three
    // positions taken, which gives -1.
    const std::pair<const char*, int> cases[] = {{"[5, 0, 7]", 1}, {"[5, 7]", 2}, {"[5, 6, 7]", -1}};
    for (const auto& [road, position] : cases) {
        Merge(std::string(R"({"player": {"mineRoad": [{"miners": )") + road + "}]}}");
        roads.InitAllRoad();
        EXPECT_EQ(roads.GetEnteringPos(0), position) << road;
    }
    // The merged data hold only one road, so the index 1 has no place to offer.
    EXPECT_EQ(roads.GetEnteringPos(1), -1);
}

TEST_F(MineManagers, AFollowUpRequestKeepsItsOwnErrorFilter) {
    game.Answer("/miner/equipmentChargeOneKey", Table{{"charged", true}});
    game.Answer("/miner/minerUpgrade",
                Table{{"@error", "minerUpgrade:cash not enough"}, {"fatal", false}, {"retry", false}});
    bool calledBack = false;
    // The second request is sent from the callback of the first, while that one is still being
    // finished. If finishing it cleared the filter of the second, the missing cash would no longer
    // end in a floating text.
    miners.OneKeyCharge([&](bool) { miners.GradeUp(502, [&](bool) { calledBack = true; }); });
    RunFramesUntil([] { return !TakeFloatingTexts().empty(); });
    EXPECT_FALSE(calledBack);
}

TEST_F(MineManagers, ARefusedMinerDoesNotEnterTheScene) {
    game.Answer("/miner/minerEntering", Table{{"@error", "^No room"}, {"fatal", false}, {"retry", false}});
    int events = 0;
    bool answered = false;
    EventManager::AddListener<OnMinerEnteringEvent>({&roads, [&](auto&) { ++events; }});
    roads.MinerEntering(505, 0, 2, [&] { answered = true; });
    // The callback runs after a refusal too, so it only shows that the reply is in. Whether the
    // miner has entered is told by the event, which must not come.
    RunFramesUntil([&] { return answered; });
    EXPECT_EQ(events, 0);
    EXPECT_TRUE(roads.IsMinerFree(505));
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("No room")));
}

TEST_F(MineManagers, ALostReplyToWhatTheMineAsksByItselfDoesNotEndTheSession) {
    JQDorinApi api;
    int failures = 0;
    // A lost reply arrives as an empty result, so each of the three requests adds 1.
    const auto count = [&](const Value& result) { failures += result ? 0 : 1; };
    for (const char* path : {"/miner/cyclicalOutputDiamond", "/miner/collectDiamond", "/miner/collectGold"})
        game.Drop(path);
    api.GetCoin(count);
    api.PickupCoin({1}, count, {});
    api.GetGold(count);
    RunFramesUntil([&] { return failures == 3; });
    EXPECT_EQ(QZ::Lumox::Hub::Instance().State(), QZ::Lumox::HubState::Connected);
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("Read Failed")));
}

TEST(MarketShelves, TheOwnOneMergesByMinerAndTheListingIsReplaced) {
    JQMarketSelfShelf own;
    own.OnUpdate(QZ::JSON::Parse(R"({"11": {"mid": 11}, "12": {"mid": 12, "salePrice": 5}})"));
    const MarketOffer held = own.Find(12);
    // The null removes 11, 12 is updated and 13 is new. The offer 12 stays the same object, so the
    // pointer held from before sees the price 9.
    own.OnMerge(QZ::JSON::Parse(R"({"11": null, "12": {"mid": 12, "salePrice": 9}, "13": {"mid": 13}})"));
    EXPECT_THAT(own.List, ElementsAre(held, own.Find(13)));
    EXPECT_EQ(held->price, 9);

    // The key "x" is no id, so the offer is filed under its own mid, 14.
    own.OnMerge(QZ::JSON::Parse(R"({"x": {"mid": 14}, "13": null})"));
    EXPECT_THAT(own.List, ElementsAre(held, own.Find(14)));

    // A list has indexes as keys, which are no miners' ids.
    const Value list = QZ::JSON::Parse(R"([{"mid": 1}, {"mid": 7}])");
    own.OnUpdate(list);
    own.OnMerge(list);
    EXPECT_THAT(own.List, ElementsAre(own.Find(1), own.Find(7)));

    // The key is only an index here: 1 must not be taken for the miner with the id 1.
    JQMarketShelf listing;
    const Value offers = QZ::JSON::Parse(R"([{"mid": 1}, {"mid": 7}])");
    listing.OnUpdate(offers);
    // A listing is replaced as a whole, so the same two offers remain and don't become four.
    listing.OnMerge(offers);
    ASSERT_EQ(listing.List.size(), 2u);
    EXPECT_TRUE(listing.Find(1) && listing.Find(7));
}

}  // namespace
}  // namespace game
