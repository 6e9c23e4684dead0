/*
 * Plays a user who opens a popup list, picks an entry, opens it again and closes it by a press
 * elsewhere, and checks the value and the reports of change.
 */
#include "engine/ui/PopupList.h"

#include "engine/stage/Collider.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/User.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

TEST_F(SceneTest, APopupListTakesTheClickedText) {
    auto& root = SceneObject::Create("root");
    root.Add<UIRoot>();
    auto& object = SceneObject::Create("filter", &root);
    object.Add<BoxCollider>();
    object.Add<Widget>().ResizeCollider();
    auto& filter = object.Add<PopupList>();
    filter.items = {"Friends", "NearBy", "Recent"};
    std::string reported;
    filter.onChange.Add([&] { reported += PopupList::Current()->GetValue(); });

    User user;
    user.Click("filter");
    user.Click("Drop-down List/NearBy");
    EXPECT_EQ(filter.GetValue(), "NearBy");
    EXPECT_FALSE(filter.IsOpen());
    user.Click("filter");
    EXPECT_TRUE(filter.IsOpen());
    // A press beside it closes it.
    GetInput().PressFinger(0, {5, 5});
    user.Release();
    EXPECT_FALSE(filter.IsOpen());
    // Reports are appended, so a second one, from closing without a choice, would show here as
    // "NearByNearBy".
    EXPECT_EQ(reported, "NearBy");
}

}  // namespace
}  // namespace engine
