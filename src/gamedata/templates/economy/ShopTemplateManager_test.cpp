/*
 * Checks that delivered shop rows can be looked up by id, that an id without a row gives null, and
 * how a repeated id is settled.
 */
#include "gamedata/templates/economy/ShopTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

class ShopTemplates : public SceneTest {};

TEST_F(ShopTemplates, AreFoundByTheirIds) {
    DeliverTables();
    const auto shop = ShopTemplateManager::Instance().GetShop(3);
    EXPECT_EQ(shop->shop_type, "arena");
    EXPECT_EQ(shop->level_limit, 10);
    EXPECT_EQ(shop->refresh_time_1, 21);
    EXPECT_EQ(shop->refresh_time_2, -1);
    EXPECT_EQ(ShopTemplateManager::Instance().GetShop(9999), nullptr);
}

TEST_F(ShopTemplates, ComeFromTheLastRowOfAnId) {
    // Id 3 comes twice, with 5 between. The repeat is reported as one error, yet the later row
    // wins, so the name is "Last".
    DeliverTables("Shop", R"({"shop": [{"id": 3, "name": "First"}, {"id": 5}, {"id": 3, "name": "Last"}]})");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("InitShopTbl: 3 exists"));
    EXPECT_EQ(ShopTemplateManager::Instance().GetShop(3)->name, "Last");
}

}  // namespace
}  // namespace game
