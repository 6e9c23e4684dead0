/*
 * Checks that the widget passes on a level cached before it was bound as well as later changes,
 * and that it ignores text that isn't a number.
 */
#include "features/vip/VIPLevelDataLookup.h"

#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

TEST_F(GameTest, TheVipWidgetRaisesEachValidLevel) {
    auto& data = DataLookupsCache::Instance();
    data.CacheData("vip", 1);
    std::vector<int32_t> levels;
    auto& widget = SceneObject::Create("vip").Add<VIPLevelDataLookup>();
    EventManager::AddListener<VIPLevelChangedEvent>({&widget, [&](auto& event) { levels.push_back(event.VipLevel); }});
    widget.dataIDList = {"vip"};
    RunFrames(1);
    data.CacheData("vip", 7);
    // This can't be parsed as an integer, so no event is raised and the user keeps level 7.
    data.CacheData("vip", "gold");
    EXPECT_THAT(levels, testing::ElementsAre(1, 7));
    EXPECT_EQ(QZ::Lumox::LoginManager::Instance().LocalUser()->Vip, 7);
}

}  // namespace
}  // namespace game
