/*
 * Plays through the VIP screens as a user would, by clicking widgets by name and then checking the
 * widgets, the request sent and the floating texts.
 */
#include "core/json/Dot.h"
#include "features/vip/screens/VIPController.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

TOUR(VIPHudView) {
    Open("VIPHudView");
}

namespace {

class VipScreens : public GameTest {
protected:
    VipScreens() : GameTest(AllManagers()) {}
};

TEST_F(VipScreens, TheGiftOfAReachedLevelIsBoughtOnce) {
    const Ref<VIPController> screen = &Open<VIPController>("VIPHudView");
    // The screen opens at the player's level, here 2, so the next page is a level not yet reached
    // and its gift can't be bought.
    user.Click("Next");
    EXPECT_FALSE(screen->GiftBuyBtn->IsClickable());
    user.Click("Previous");
    // Tries to change the page during the request. The reply would then mark the gift of another level.
    screen->GiftBuyReq->onSendRequest.Add(screen.Get(), &VIPController::OnRightPageClick);
    user.Click("GiftBuyBtn");
    user.Wait(0.5f);
    user.Click("OK");
    // The button was clickable before the purchase, so this waits until the reply has marked the
    // gift as bought.
    RunFramesUntil([&] { return !screen->GiftBuyBtn->IsClickable(); });
    EXPECT_EQ(Dot::Integer("level", game.TakeRequests().back().data, 0), 2);
    EXPECT_EQ(screen->GiftBtnTextLabel->GetText(), "Bought");
    EXPECT_EQ(screen->ContentTitleVipLabel->GetText(), "VIP 2");
}

TEST_F(VipScreens, TheTopUpScreenLeavesTheOneBelowOnTop) {
    Open<VIPController>("VIPHudView");
    user.Click("OnChargeBtnClick");
    user.Wait(1);
    const UIController* topUp = GlobalMenuManager::Instance()->GetMenu("ChargeView");
    EXPECT_FALSE(topUp && topUp->IsOpen());
    EXPECT_THAT(TakeFloatingTexts(), testing::ElementsAre("Not open yet."));
    // The click needs a reachable button, so it shows that the VIP screen takes input again.
    user.Click("Next");
}

}  // namespace

}  // namespace game
