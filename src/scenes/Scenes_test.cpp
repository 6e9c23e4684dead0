#include "scenes/testing/MainLandTest.h"

namespace game {
namespace {

TEST_F(MainLandTest, TheHeroStandsAmongTheNpcsAndWalksWhereThePlayerClicks) {
    EXPECT_LT(glm::distance(Hero().GetPosition(), Vec3(0, 0, -3)), 0.5f);
    EXPECT_EQ(Logic().EnemyControllers().size(), 2u);
    ClickWorld({2, 0, 3});
    PlayUntil([] { return glm::distance(Hero().GetPosition(), Vec3(2, 0, 3)) < 0.7f; });
}

}  // namespace
}  // namespace game
