/*
 * Checks how the list views place, order, redraw and scroll their entries in a small scene.
 * MakeList builds a view of 300 by 400 with an inactive template, the tests put data under
 * "tasks", and the list has drawn its slots once frames have run.
 */
#include "engine/ui/placement/WrapContent.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/lists/ListViewDataLookup.h"

namespace game {
namespace {

class ListViewTest : public DataTest {
protected:
    template <class T>
    T& MakeList(Movement movement) {
        SceneObject& object = SceneObject::Create("list");
        auto& view = object.Add<ScrollView>();
        view.movement = movement;
        view.GetPanel().SetClipping(Clipping::SoftClip);
        view.GetPanel().SetBaseClipRegion({{0, 0}, {300, 400}});
        T& list = object.Add<T>();
        list.SlotsContainer = &SceneObject::Create("container", &object);
        list.SlotsContainer->template Add<WrapContent>().itemSize = 81;
        // The template is a child of the list and not of the container, so the container's
        // children are the entries alone.
        SceneObject& item = SceneObject::Create("template", &object);
        item.SetActive(false);
        item.Add<Widget>().SetSize(300, 80);
        list.item_template = &item.Add<ListItemDataLookup>();
        list.PageSettings = {{.DataID = "tasks"}};
        return list;
    }
};

TEST_F(ListViewTest, PlacesAnObjectForEachItemInItsOrder) {
    Table tasks;
    // Twelve keys tell the table's own order from an alphabetical one, in which task10 would come
    // third instead of eleventh.
    for (int i = 0; i < 12; ++i) tasks.Set("task" + std::to_string(i), Table());
    data.CacheData("tasks", tasks);
    auto& list = MakeList<ListViewDataLookup>(Movement::Vertical);
    RunFrames(2);
    ASSERT_EQ(list.Slots().size(), 12u);
    EXPECT_EQ(list.SlotsContainer->GetLocalPosition(), Vec3(0, 159, 0));
    // Entry 10 lies 10 * 81 = 810 below the first.
    EXPECT_EQ(list.Slots()[10]->GetSceneObject().GetLocalPosition(), Vec3(0, -810, 0));
    EXPECT_EQ(list.Slots()[10]->DefaultDataID(), "tasks.task10");

    Merge(R"({"tasks": {"task3": null}})");
    EXPECT_EQ(list.SlotsContainer->GetChildren().size(), 11u);
    EXPECT_EQ(list.Slots()[3]->DefaultDataID(), "tasks.task4");

    auto& view = *list.GetSceneObject().Get<ScrollView>();
    const auto isSeen = [&](int index) {
        return view.GetPanel().IsVisible(list.Slots()[index]->GetSceneObject().GetPosition());
    };
    view.SetDragAmount(0, 1);
    EXPECT_FALSE(isSeen(0));
    data.SetCache("tasks", Table{{"last", Table()}});
    EXPECT_TRUE(isSeen(0)) << "though the view was far below";
}

TEST_F(ListViewTest, FollowedTasksComeByTheirType) {
    // The table's order is c, a, b. The text "3" is read as a number and the missing type of "a"
    // counts as 1, so the types sort as 1, 2, 3.
    Merge(R"({"tasks": {"c": {"task_type": "3"}, "a": {}, "b": {"task_type": 2}}})");
    auto& list = MakeList<TaskFollowListDataLookup>(Movement::Horizontal);
    RunFrames(1);
    std::string order;
    for (const auto& slot : list.Slots()) order += list.GetItemKeyFromDataID(slot->DefaultDataID());
    EXPECT_EQ(order, "abc");
    EXPECT_EQ(list.Slots()[2]->GetSceneObject().GetLocalPosition(), Vec3(162, 0, 0));

    // Starting at 50 shows that the scroll moves the panel from where it is, by 2 * 81 = 162. The
    // clip offset moves the opposite way.
    list.GetSceneObject().SetLocalPosition({50, 0, 0});
    list.ScrollToFrame(2);
    EXPECT_EQ(list.GetSceneObject().GetLocalPosition(), Vec3(50 - 162, 0, 0));
    EXPECT_EQ(list.GetSceneObject().Get<Panel>()->GetClipOffset(), Vec2(162, 0));
}

}  // namespace
}  // namespace game
