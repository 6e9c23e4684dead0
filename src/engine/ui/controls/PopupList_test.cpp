/*
 * Drives a PopupList with a simulated user: one text is picked, then the list is opened again and
 * closed without a choice.
 */
#include "engine/ui/controls/PopupList.h"

#include "engine/testing/UITest.h"

namespace engine {
namespace {

TEST_F(UITest, APopupListTakesTheClickedText) {
    auto& filter = AddWidget("filter").GetSceneObject().Add<PopupList>();
    filter.items = {"Friends", "NearBy", "Recent"};
    std::string reported;
    // Appending would show a second report, so closing without a choice must add nothing.
    filter.onChange.Add([&] { reported += PopupList::Current()->GetValue(); });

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
    EXPECT_EQ(reported, "NearBy");
}

}  // namespace
}  // namespace engine
