/*
 * Plays through the purchase screens with simulated taps and a practice server. The tests compare
 * the requests that were sent, the messages that were shown and the values on the screen.
 * PurchaseTest covers prices, limits and refusals, while DoubleTapTest checks for a range of
 * screens that two taps on the same spot lead to one request. The tours only open the screens and,
 * for gold, press the button a few times.
 */
#include "engine/ui/widgets/Label.h"
#include "features/purchase/GoldBuyResult.h"
#include "features/purchase/GoldBuyUI.h"
#include "features/purchase/MultiBuyController.h"
#include "features/purchase/UIGoldBuyLogic.h"
#include "features/purchase/UIVigorBuyLogic.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using testing::ElementsAre;

namespace {

class PurchaseTest : public GameTest {
protected:
    GoldBuyUI& OpenGold() {
        auto& view = Open<GoldBuyUI>("GoldNormalBuy");
        WaitForServer();
        return view;
    }

    void WaitForServer() {
        // The request may be sent a few frames after the tap.
        user.Wait(0.1f);
        // The server is also idle before the request leaves, so without the wait above this could
        // end at once.
        RunFramesUntil(practice::GameServer::IsIdle);
        user.Wait(0.6f);
    }

    /// Adds all following messages to `messages`, and answers them with this button.
    void AnswerMessages(int32_t button) {
        // Each call replaces the previous handler, but messages keeps growing. A test that changes
        // the button halfway therefore sees the messages from both phases in order.
        GetMessageScreen() = [this, button](int32_t id, const Table&, const OnMessageClosed& onClosed) {
            messages.push_back(id);
            onClosed(button);
        };
    }

    std::vector<int32_t> messages;
};

class DoubleTapTest : public GameTest {
protected:
    DoubleTapTest() : GameTest(AllManagers()) {}

    static void Tap(const Vec2& place) {
        GetInput().PressFinger(0, place);
        RunFrame(0.05f);
        GetInput().Release(0);
        RunFrame(0.05f);
    }
};

}  // namespace

TOUR(GoldNormalBuy) {
    Open("GoldNormalBuy");
    // Stops early once 240 diamonds or fewer are left.
    for (int i = 0; i < 3 && BalanceResourceUtil::GetUserDiamond() > 240; ++i) Press("OnOnceClick");
    user.Wait(3);
}
TOUR(GoldMultiBuy) {
    Open("GoldMultiBuy", Table{{"usedTimes", 1}, {"listTimes", 5}});
}
TOUR(VigorBuy) {
    Open("VigorBuy");
}

// Four single purchases leave two for the day, so the batch shrinks from m_ConcatTimes to 2. The
// six purchases give six results, of which the list keeps five.
TEST_F(PurchaseTest, ABatchIsCutToTheDaysAllowanceAndOnlyFiveResultsStay) {
    GoldBuyUI& view = OpenGold();
    for (int i = 0; i < 4; ++i) {
        user.Click("OnOnceClick");
        WaitForServer();
    }
    TakeFloatingTexts();
    // Drops the requests of the single purchases, so that index 0 below is the batch.
    game.TakeRequests();
    user.Click("OnMultiClick");
    user.Wait(0.3f);
    const auto& batch = *ui.GetSceneObject().GetBelow<UIGoldMultiBuyLogic>();
    // The sum of the prices of the fifth and sixth purchases, as InitData adds them up from step
    // 5.
    EXPECT_EQ(batch.m_BlueNumLabel->GetText(), "100");
    EXPECT_EQ(batch.m_GoldNumLabel->GetText(), "2600");

    user.Click("MultiBuyBtn");
    WaitForServer();
    // The server gets the number of purchases, not their price.
    EXPECT_EQ(game.TakeRequests().at(0).data["times"].ToText(), "2");
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 100);
    const auto& results = view.m_GoldBuyResult->Results();
    ASSERT_EQ(results.size(), 5u);
    EXPECT_TRUE(results.front()->m_Crit->IsActive());
    EXPECT_EQ(results.back()->m_BlueNum->GetText(), "20");

    WaitForServer();
    game.TakeRequests();
    // From here on the allowance is used up. Both buttons must stop at CheckTimesLeft: one message
    // for each click, and no request.
    AnswerMessages(1);
    user.Click("OnOnceClick");
    user.Click("OnMultiClick");
    EXPECT_THAT(messages, ElementsAre(902075, 902075));
    EXPECT_THAT(game.TakePaths(), ElementsAre());
}

// The first purchase costs 10 diamonds. With 9 the click ends in message 901030 without a request;
// with 10 it goes through and message 901033 reports the gold. That is why there are two messages
// but only one path.
TEST_F(PurchaseTest, TheExactPriceIsEnoughAndLessNeverReachesTheServer) {
    OpenGold();
    game.TakeRequests();
    AnswerMessages(1);
    for (const int diamonds : {9, 10}) {
        // Writes the balance straight into the cache that the client's check reads, so the limit
        // is tested without the server.
        DataLookupsCache::Instance().CacheData("res.hc.v", diamonds);
        user.Click("OnOnceClick");
        WaitForServer();
    }
    EXPECT_THAT(messages, ElementsAre(901030, 901033));
    EXPECT_THAT(game.TakePaths(), ElementsAre("/userres/buyGold"));
}

TEST_F(PurchaseTest, ARefusedPurchaseSaysWhy) {
    for (const auto& [view, path] :
         {std::pair{"GoldNormalBuy", "/userres/buyGold"}, {"VigorBuy", "/userres/buyVigor"}}) {
        // The server's text starts with a caret, but the dialog is expected to show it without
        // one.
        game.Fail(path, "^Not today");
        Open<UIController>(view);
        WaitForServer();
        user.Click("OnOnceClick");
        RunFramesUntil([&] { return stack.GetDialog().IsOpen(); });
        EXPECT_EQ(stack.GetDialog().Option()->body, "Not today");
        stack.GetDialog().Close();
        // Empties the stack, so that the next screen's OnOnceClick is the only one to be found.
        stack.ExitStack(true);
        user.Wait(0.5f);
    }
}

// At 999 vigor the click has to ask before it buys. Answer 1 declines, and so leaves just the
// question 902137; answer 0 confirms, which brings the question again and then 902108 for the
// vigor received. Hence three messages and one request.
TEST_F(PurchaseTest, VigorAsksFirstWhenThereIsPlenty) {
    DataLookupsCache::Instance().CacheData("res.vigor.v", 999);
    auto& view = Open<PhysicalBuyUI>("VigorBuy");
    for (const int32_t button : {1, 0}) {
        AnswerMessages(button);
        user.Click("OnOnceClick");
        WaitForServer();
    }
    EXPECT_THAT(messages, ElementsAre(902137, 902137, 902108));
    EXPECT_THAT(game.TakePaths(), ElementsAre("/userres/buyVigor"));
    // UpdateUI has run after the reply, so the label already shows the price of the second
    // purchase.
    EXPECT_EQ(view.m_UIVigorBuyLogic->m_BlueCostNumLabel->GetText(), "40");
}

// Each row names a screen, its parameter, the clicks that lead to the button, the button itself
// and the path that may be requested only once. The second tap comes 0.1 seconds after the first
// request was answered, when a button that is merely locked during the request would work again.
TEST_F(DoubleTapTest, PaysOnce) {
    const struct {
        const char* view;
        Value param;
        std::vector<const char*> steps;
        const char* button;
        const char* path;
    } purchases[] = {
        {"VigorBuy", {}, {}, "OnOnceClick", "/userres/buyVigor"},
        {"GoldNormalBuy", {}, {}, "OnOnceClick", "/userres/buyGold"},
        {"StoreView", "mystery", {}, "mystery/RefreshBtnClick", "/shops/refresh"},
        {"ZVLegionMainMenu", {}, {"OnClickChoiceDonate"}, "OnClickGoldDonate", "/alliances/detail/donate"},
        {"AllianceSkillUI", {}, {}, "SkillItems/0/LearnBtn", "/alliances/learnSkill"},
        {"NewBB_Strech", "NewForge_Stretch", {}, "OnForgeClick", "/refining/forge"},
        {"NewBB_Strech", "NewRefine_Stretch", {"OnAutoBuyMaterialClick"}, "m_RefineButton", "/refining/refine"},
        {"InventoryView", {}, {}, "UseItem", "/gaminventory/useItem"},
    };
    // The player must be able to go on: with enough gold, and with a single chest that gets selected next. Refining
    // must cost diamonds.
    game.Answer("/alliances/detail/donate", Table());
    game.Answer("/refining/refine", Table());
    DataLookupsCache::Instance().CacheData("inventory.16.num", 1);
    DataLookupsCache::Instance().CacheData("inventory.1.num", 1);
    for (const auto& [view, param, steps, button, path] : purchases) {
        SCOPED_TRACE(path);
        Open<UIController>(view, param);
        user.Wait(1);
        AwaitReplies();
        for (const char* step : steps) user.Click(step), user.Wait(1);
        // Set again for each row, after the steps, because earlier purchases may have spent gold.
        DataLookupsCache::Instance().CacheData("res.gold.v", 50000);
        // Requests from opening the screen and from the steps must not count.
        game.TakeRequests();

        int sent = 0;
        const auto isBought = [&] {
            // TakePaths hands out each request once, so the counts are added up over the frames.
            sent += int(std::ranges::count(game.TakePaths(), path));
            return sent > 0 && practice::GameServer::IsIdle();
        };
        // The position is taken before the first tap, since the reply can move or close the
        // button. The second tap hits the same pixels, whatever is there by then.
        const Vec2 place = UIRoot::ToPixels(TestUser::Find(button).GetPosition());
        Tap(place);
        RunFramesUntil(isBought);
        user.Wait(0.1f);
        Tap(place);
        AwaitReplies();
        // Called for its side effect: it adds the requests that the second tap caused.
        isBought();
        EXPECT_EQ(sent, 1);
        stack.ExitStack(true);
        user.Wait(1);
    }
}

}  // namespace game
