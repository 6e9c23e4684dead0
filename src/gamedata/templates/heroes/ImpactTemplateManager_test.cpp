/*
 * Checks that an impact is found by its id with its first-level numbers and its gain per level,
 * and that the unknown id 42 gives null.
 */
#include "gamedata/templates/heroes/ImpactTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

class Impacts : public SceneTest {};

TEST_F(Impacts, AreFoundByTheirIds) {
    DeliverTables();
    const auto impact = ImpactTemplateManager::Instance().GetTemplate(21002);
    EXPECT_THAT(impact->Param, testing::ElementsAre(200, 3, 0, 0, 0));
    EXPECT_EQ(impact->Upgrade[0], 20);
    EXPECT_EQ(ImpactTemplateManager::Instance().GetTemplate(42), nullptr);
}

}  // namespace
}  // namespace game
