/*
 * Opens the lottery's screens for the tours and tests draws from the click to the presented
 * result. The tests run against a practice game server whose replies can be replaced or made to
 * fail, and they check the requests it received as well as what the screens show. Most draws
 * follow one pattern: prepare the reply, open the screen, click, call WaitForReply, then check.
 * Two tests need no screen: one reads a reply directly, the other builds a carousel by hand.
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/frame/Task.h"
#include "features/lottery/LotteryPools.h"
#include "features/lottery/UILotteryScrollItemData.h"
#include "features/lottery/carousel/RotateScroll.h"
#include "features/lottery/screens/DrawcardMainHudController.h"
#include "features/lottery/screens/UIBuddyShowContoller.h"
#include "features/lottery/screens/UILotteryLogic.h"
#include "features/lottery/screens/UILotteryResultController.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/Tour.h"

#include <string>
#include <vector>

namespace game {

using namespace QZ;

// The pool's table has no number of draws, so lottery_time is added to it. A single draw passes 1,
// ten draws pass 10.
static Table GoldDraw(int count) {
    Table parameters = UILotteryScrollItemData{"gold", eLotteryNum::Both, 1000, 9000, 5, true}.ToTable();
    parameters.Set("lottery_time", count);
    return parameters;
}

TOUR(LotteryView) {
    Open("LotteryView");
}
TOUR(LotteryView, Element) {
    Open("LotteryView"), Press("OnPreviousClick");
}
TOUR(UILotteryResult) {
    // The reply is fixed before the screen opens, because opening it already sends the draw. Three
    // items are enough here, although the parameters ask for ten.
    game.Answer("/lottery/draw", Dot::Object("", JSON::Parse(R"({"lottery": {"result": [
        {"type": "gaminventory", "data": "1001", "quantity": 10}, {"type": "gaminventory", "data": "1061", "quantity": 2},
        {"type": "gaminventory", "data": "40011", "quantity": 1}]}})")));
    Open("UILotteryResult", GoldDraw(10)), user.Wait(5);
}
TOUR(UIBuddyShow) {
    const Table partner{{"template_id", "15013"}, {"name", "Selene"}, {"init_star", 3}, {"convert", true}};
    Open("UIBuddyShow", Value::Of(UIBuddyShowParam{partner, {}}));
}
TOUR(UILotteryPreviewController) {
    UITooltipManager::Instance()->DisplayTooltipSrc("huo", "LotteryPreview");
}
TOUR(DrawcardView) {
    Open("DrawcardView");
}
TOUR(DrawcardView, Draws) {
    Open("DrawcardView"), Press("OnClickSilverCard");
}
TOUR(DrawcardView, Partner) {
    Open("DrawcardView"), Press("OnClickGoldenCard"), Press("HcDrawView/OnClickOneBtn"), user.Wait(2);
}

namespace {

using testing::ElementsAre;

class LotteryTest : public GameTest {
protected:
    LotteryTest() : GameTest(AllManagers()) {}

    // The first pause gives the click time to send its request; without it, a server that is still
    // idle could pass for one that has replied. The second lets the screen react to the reply.
    void WaitForReply() {
        user.Wait(0.5f);
        RunFramesUntil(practice::GameServer::IsIdle);
        user.Wait(0.5f);
    }
    // Gives null for a closed screen as well as for a missing one, so the result can be polled in
    // WaitUntil or checked for absence.
    template <class Screen>
    static Screen* FindOpen(const std::string& view) {
        auto* screen = GlobalMenuManager::Instance()->GetMenu<Screen>(view);
        return screen && screen->IsOpen() ? screen : nullptr;
    }
};

TEST_F(LotteryTest, AFreeDrawPresentsANewPartnerAsNew) {
    Open<UIController>("LotteryView");
    user.Wait(1);
    // Drops the requests recorded while the view opened. Otherwise the count of exactly one
    // request below would include them.
    game.TakeRequests();
    user.Click("hc/oneBlock/One");
    WaitForReply();
    user.WaitUntil([&] { return FindOpen<UIBuddyShowContoller>("UIBuddyShow") != nullptr; });
    EXPECT_EQ(FindOpen<UIBuddyShowContoller>("UIBuddyShow")->m_ConvertLabel->GetText(), "A new partner joins you!");
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    // Joins both fields into one comparison: "1" draw from the pool "hc".
    EXPECT_EQ(Dot::String("times", requests[0].data, "") + Dot::String("type", requests[0].data, ""), "1hc");
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 300);

    user.Wait(0.5f);
    user.Click("UIBuddyShow(Clone)/backButton");
    // The buttons for another draw appear only some time after the partner is dismissed, hence the
    // wait. By then the free draw is used up, so the next one must not be offered as free.
    const Ref<UILotteryLogic> again = FindOpen<UILotteryResultController>("UILotteryResult")->m_UILotteryLogic;
    user.WaitUntil([&] { return again->GetSceneObject().IsActive(); });
    EXPECT_FALSE(again->IsFree());
}

// Opening the screen sends the first request, OK sends the second, and Cancel sends none and
// closes the screen. That is why exactly two paths are expected.
TEST_F(LotteryTest, ARefusedDrawIsRepeatedOnlyOnRequest) {
    game.Fail("/lottery/draw", "^Not now", {{"fatal", false}, {"retry", false}});
    Open<UIController>("UILotteryResult", GoldDraw(1));
    WaitForReply();
    user.Click("OK");
    WaitForReply();
    user.Click("Cancel");
    WaitForReply();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/lottery/draw", "/lottery/draw"));
    EXPECT_FALSE(FindOpen<UIController>("UILotteryResult"));
}

// Relies on the practice player owning 15012 but not 15022. The first 15022 is new, the second is
// a repeat, and 15012 was owned before. The last entry has an owned id too, but it isn't of type
// "hero" and so is never converted.
TEST_F(LotteryTest, OnlyOwnedAndRepeatedPartnersAreConverted) {
    const Value reply = JSON::Parse(R"({"lottery": {"result": [{"type": "hero", "data": "15022"},
        {"type": "hero", "data": "15022"}, {"type": "hero", "data": "15012"}, {"type": "heroshard", "data": "15012"}]}})");
    std::vector<bool> converted;
    for (const ShowItemData& item : LotteryPools::ReadDraw(reply, LotteryPools::GetOwnedPartners()))
        converted.push_back(item.convert);
    EXPECT_THAT(converted, ElementsAre(false, true, true, false));
}

TEST_F(LotteryTest, ADrawCannotBeLeftBeforeItsReply) {
    auto& screen = Open<UILotteryResultController>("UILotteryResult", GoldDraw(1));
    // Makes sure that the reply is still outstanding, as the refused cancel below would prove
    // nothing otherwise.
    ASSERT_TRUE(screen.m_Request->IsWaiting());
    screen.OnCancelButtonClick();
    EXPECT_TRUE(screen.IsOpen());
    WaitForReply();
    screen.OnCancelButtonClick();
    EXPECT_FALSE(screen.IsOpen());
}

TEST_F(LotteryTest, TheCardDrawPresentsNewPartnersAndShowsAResultOnlyAfterASuccess) {
    const Value partners = JSON::Parse(R"([{"type": "hero", "data": "15022"}, {"type": "hero", "data": "15021"}])");
    // Replaces the drawn items with two partners, so two clicks on ShowNextPartner are needed to
    // get past them, even though ten draws are requested.
    game.Answer("/lottery/draw", {{"@amend", Table{{"lottery", Table{{"result", partners}}}}}});
    auto& screen = Open<DrawcardMainHudController>("DrawcardView");
    user.Click("OnClickGoldenCard");
    user.Click("HcDrawView/OnClickTenBtn");
    WaitForReply();
    // Copied, because the same label shows the next partner after the click.
    const std::string first = screen.DrewPartnerView->nameLabel->GetText();
    user.Click("ShowNextPartner");
    EXPECT_NE(screen.DrewPartnerView->nameLabel->GetText(), first);
    // The second partner is still on show, so the result must wait. Only the next click leads to
    // it.
    EXPECT_FALSE(screen.ResultView->GetSceneObject().IsActive());
    user.Click("ShowNextPartner");
    user.WaitUntil([&] { return screen.ResultView->m_cells[0]->GetSceneObject().IsActive(); });
    user.Click("OnConfirmBtnClick");
    user.Click("OnClickGoldenCard");
    // There aren't enough diamonds for another ten.
    user.Click("HcDrawView/OnClickTenBtn");
    WaitForReply();
    EXPECT_FALSE(screen.ResultView->GetSceneObject().IsActive());
}

// Builds the smallest carousel that works: a ring inside a parent that can be tilted, and a single
// card from which the others are copied.
TEST_F(LotteryTest, TheCarouselBringsTheSelectedCardToTheFrontAndEnablesItAlone) {
    auto& carousel = SceneObject::Create("carousel").Add<RotateScroll>();
    carousel.RotateTransform = &SceneObject::Create("ring", &SceneObject::Create("tilt"));
    carousel.m_PageContainer = &SceneObject::Create("cards");
    SceneObject& card = SceneObject::Create("card", carousel.m_PageContainer.Get());
    card.Add<RotateScrollCell>().m_FxObj = &SceneObject::Create("fx", &card);
    // Three cards have six anchors, so index 4 stays 4 and selects card 4 % 3 = 1. One card has
    // two anchors, so 4 wraps to 0 and selects card 0. Going from three to one also covers the
    // reuse of cards.
    for (const size_t count : {3, 1}) {
        carousel.SetDataItems(std::vector<UILotteryScrollItemData>(count));
        carousel.UpdateNow();
        carousel.ScrollTo(4);
        user.Wait(0.5f);
        for (size_t i = 0; i < count; ++i) EXPECT_EQ(carousel.Cards()[i]->m_FxObj->IsActive(), i == 4 % count);
        // The front of the ring is at z = R, 500 by default. The parent's angle is the default
        // LeanAngle of -20 with its sign reversed.
        EXPECT_NEAR(carousel.Cards()[4 % count]->GetSceneObject().GetLocalPosition().z, 500, 0.1);
        EXPECT_NEAR(carousel.RotateTransform->GetParent()->GetLocalAngles().x, 20, 0.1);
    }
    // One card is left, with two anchors and anchor 0 selected. One step back gives -1, which
    // wraps to 1.
    carousel.Back();
    EXPECT_EQ(carousel.CurrentIndex(), 1);
}

}  // namespace

}  // namespace game
