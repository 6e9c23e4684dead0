/*
 * Delivers the test tables and checks that purchases are found by their number.
 */
#include "gamedata/templates/economy/BuyResourceTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

class BuyResources : public SceneTest {};

TEST_F(BuyResources, HaveAPriceForEachPurchaseOfTheDay) {
    // The tables must arrive before the lookups, because the checks below dereference the results
    // directly.
    DeliverTables();
    const auto& manager = BuyResourceTemplateManager::Instance();
    EXPECT_EQ(manager.GetBuyVigor(2)->price_hc, 40);
    EXPECT_EQ(manager.GetBuyVigor(2)->vigor, 60);
    EXPECT_EQ(manager.GetBuyGold(1)->base_gold, 1000);
    EXPECT_EQ(manager.GetBuyGold(1)->level_inc_gold, 10);
    // Purchases count from 1, so 0 has no row, and 1000 lies beyond the delivered ones. Both give
    // null.
    EXPECT_EQ(manager.GetBuyVigor(0), nullptr);
    EXPECT_EQ(manager.GetBuyGold(1000), nullptr);
}

}  // namespace
}  // namespace game
