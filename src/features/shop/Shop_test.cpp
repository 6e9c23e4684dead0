/*
 * Tests buying in the stores through the real screens against a practice server, and offers tours
 * that open those screens. Most tests open a store, press Buy on its first item and confirm in the
 * dialog, then compare the requests that reached the server with the expected ones. Taking the
 * requests also empties the record, so each check covers only what was sent since the last take.
 * The final test parses a list directly, without a screen.
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "engine/frame/Task.h"
#include "features/shop/StoreItemData.h"
#include "features/shop/screens/UIStoreCellController.h"
#include "features/shop/screens/UIStorePageController.h"
#include "features/shop/screens/ZVStoreBuyController.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/Tour.h"

#include <string>

namespace game {

using namespace QZ;

TOUR(StoreView) {
    Open("StoreView", "common");
}
TOUR(ZVStoreUI) {
    Open("ZVStoreUI", "mystery");
}
TOUR(ZVStoreBuyUI) {
    Open("StoreView", "arena"), Press("arena/Goods/0/cellCtrls/0/Buy");
}

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class StoreTest : public GameTest {
protected:
    StoreTest() : GameTest(AllManagers()) {}

    // The first wait gives a press time to send its request, as the server would otherwise count
    // as idle at once. The second lets the screens react to the answer.
    void Settle() {
        user.Wait(0.5f);
        RunFramesUntil(practice::GameServer::IsIdle);
        user.Wait(0.5f);
    }
    // Returns the open buy dialog. The requests made by opening the store are dropped, so that a
    // test sees only those of the purchase.
    ZVStoreBuyController& ChooseFirstGood(const std::string& store) {
        Open<UIController>("StoreView", store);
        Settle();
        user.Click(store + "/Goods/0/cellCtrls/0/Buy");
        Settle();
        game.TakeRequests();
        return *GlobalMenuManager::Instance()->GetMenu<ZVStoreBuyController>("ZVStoreBuyUI");
    }
};

// Both presses come before any frame runs, so the second one meets a purchase that is still under
// way.
TEST_F(StoreTest, ASecondPressBuysNothingMore) {
    auto& dialog = ChooseFirstGood("common");
    dialog.OnBuyClick();
    dialog.OnBuyClick();
    Settle();
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(Dot::String("shopType", requests[0].data, ""), "common");
    EXPECT_EQ(Dot::Integer("index", requests[0].data, -1), 0);
    // The cost is taken from the request, so the test holds for any price: with a cost of 500,
    // 12000 gold would have to remain.
    EXPECT_EQ(BalanceResourceUtil::GetUserGold(), 12500 - Dot::Integer("cost", requests[0].data, -1));
    EXPECT_FALSE(dialog.IsOpen());
}

TEST_F(StoreTest, APressDuringARepeatedPurchaseBuysNothingMore) {
    game.Fail("/shops/buy", "Not now", {{"fatal", false}, {"retry", false}});
    auto& dialog = ChooseFirstGood("common");
    dialog.OnBuyClick();
    Settle();
    // Drops the failed first purchase. The single path expected at the end is therefore the
    // repeated one.
    game.TakeRequests();
    const auto* page =
        GlobalMenuManager::Instance()->GetMenu("StoreView")->GetSceneObject().GetBelow<UIStorePageController>();
    // Presses Buy at the very moment the repeated request is sent, which a user's click could
    // hardly hit.
    page->m_BuyRequest->onSendRequest.Add(&dialog, &ZVStoreBuyController::OnBuyClick);
    user.Click("OK");
    Settle();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/shops/buy"));
}

// This error has its own handling: no floating text, and OK fetches the shop's data instead of
// sending the purchase again.
TEST_F(StoreTest, OldGoodsAreLoadedAnewAndNotBoughtAgain) {
    game.Fail("/shops/buy", "ID_STORE_DATA_OLD", {{"fatal", false}, {"retry", false}});
    ChooseFirstGood("mystery").OnBuyClick();
    Settle();
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
    user.Click("OK");
    Settle();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/shops/buy", "/shops/getShopInfo"));
}

// Each case changes the cached store while the dialog is open. Another item in the slot, or a
// refresh time that has come, must lead to a reload, while a missing refresh time must not stop
// the purchase.
TEST_F(StoreTest, OnlyTheItemInTheDialogIsBought) {
    const struct {
        const char* path;
        Value value;
        bool isSold;
    } changes[] = {
        {"userShops.common.itemList[0].redeems.data", "1003", false},
        {"userShops.common.nextRefreshTime", Time::Now(), false},
        {"userShops.common.nextRefreshTime", nullptr, true},
    };
    for (const auto& [path, value, isSold] : changes) {
        SCOPED_TRACE(path);
        auto& dialog = ChooseFirstGood("common");
        DataLookupsCache::Instance().CacheData(path, value);
        dialog.OnBuyClick();
        Settle();
        // Only a refused purchase shows a message that has to be confirmed before the reload.
        if (!isSold) user.Click("OK");
        Settle();
        EXPECT_THAT(game.TakePaths(), ElementsAre(isSold ? "/shops/buy" : "/shops/getShopInfo"));
        // Closes the screens, so that the next case opens the store and its dialog anew.
        stack.ExitStack(true);
        Settle();
    }
}

// The item changes between the failure and the OK, so the repeat would buy something that the
// player didn't choose. Nothing may be sent.
TEST_F(StoreTest, ARepeatedPurchaseBuysNothingElse) {
    game.Fail("/shops/buy", "Not now", {{"fatal", false}, {"retry", false}});
    ChooseFirstGood("common").OnBuyClick();
    Settle();
    DataLookupsCache::Instance().CacheData("userShops.common.itemList[0].redeems.data", "1003");
    game.TakeRequests();
    user.Click("OK");
    Settle();
    EXPECT_THAT(game.TakePaths(), IsEmpty());
}

TEST_F(StoreTest, PricesAreRedOnlyUntilTheGoldIsThere) {
    DataLookupsCache& data = DataLookupsCache::Instance();
    data.CacheData("res.gold.v", 0);
    auto& dialog = ChooseFirstGood("common");
    const Label& listed = *TestUser::Find("common/Goods/0/cellCtrls/0").Get<UIStoreCellController>()->m_Cost_Label;
    EXPECT_EQ(dialog.m_Cost_Label->GetColour(), GameColorValue::Red_Color);
    EXPECT_EQ(listed.GetColour(), GameColorValue::Red_Color);

    // Gold arrives while another menu covers the dialog. The dialog's price is checked once that
    // menu has closed, and the price in the list once the dialog has closed too.
    GlobalMenuManager::Instance()->Open("GoldNormalBuy");
    Settle();
    data.CacheData("res.gold.v", 100000);
    GlobalMenuManager::Instance()->CloseMenu("GoldNormalBuy");
    Settle();
    EXPECT_EQ(dialog.m_Cost_Label->GetColour(), GameColorValue::Write_Color);
    dialog.Close();
    Settle();
    EXPECT_EQ(listed.GetColour(), GameColorValue::Write_Color);
}

// The entries at 1 and 2 are skipped, one for lacking an item and one for being a number, yet the
// last keeps index 3. A num of -1 is not sold out, but a missing num is.
TEST_F(StoreTest, GoodsKeepTheirPositionsBehindASkippedEntry) {
    const auto goods = StoreItemData::ParseList(JSON::Parse(R"({"itemList": [
        {"redeems": {"data": "1001"}, "num": -1}, {"num": 1}, 7, {"redeems": {"data": "1002"}}]})"),
                                                "common");
    ASSERT_EQ(goods.size(), 2u);
    EXPECT_FALSE(goods[0].sell_out);
    EXPECT_EQ(goods[1].buy_id, 3);
    EXPECT_TRUE(goods[1].sell_out);
}

}  // namespace

}  // namespace game
