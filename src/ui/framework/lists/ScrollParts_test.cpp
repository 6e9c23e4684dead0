/*
 * Plays clicks, drags and frames on small scenes to check the parts of scrolling lists.
 * ScrollPartsTest puts an item into a view, and a Listener reached by method name records what the
 * item reports. The other tests build their own objects and check positions, order or delegate
 * calls.
 */
#include "engine/base/Describe.h"
#include "engine/testing/UITest.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/framework/lists/SmartScroll.h"
#include "ui/framework/lists/UICorvaneDragScrollView.h"
#include "ui/framework/lists/UICorvaneWidgetContainer.h"
#include "ui/framework/lists/UIDragPanelContentButtons.h"
#include "ui/framework/lists/UIIndexedNameSortedTable.h"

namespace game {
namespace {

class Listener : public Component {
    DESCRIBE(Listener, Component)
public:
    int taps = 0;
    std::string chosen;

    void OnTap() { ++taps; }
    void OnChosen(SceneObject* button) { chosen = button->GetName(); }
};
// Send finds a method by its described name, so the texts "OnTap" and "OnChosen" in the tests
// depend on this entry.
DESCRIBE_MEMBERS(Listener, OnTap, OnChosen)

class ScrollPartsTest : public UITest {
protected:
    ScrollView& AddView(std::string name) {
        auto& view = SceneObject::Create(std::move(name), &root).Add<ScrollView>();
        view.GetPanel().SetClipping(Clipping::SoftClip);
        view.GetPanel().SetBaseClipRegion({{0, 0}, {400, 400}});
        return view;
    }
    /// Puts a tall widget that can be touched into a view.
    template <class T>
    T& AddItem(ScrollView& view) {
        // At 800 the widget is taller than the 400 view, so a vertical drag has something to
        // scroll.
        auto& widget = AddWidget("item", {0, -200}, {300, 800});
        widget.GetSceneObject().SetParent(&view.GetSceneObject(), false);
        return widget.GetSceneObject().Add<T>();
    }

    Listener& listener = SceneObject::Create("listener").Add<Listener>();
};

TEST_F(ScrollPartsTest, OnlyATapIsReported) {
    ScrollView& view = AddView("view");
    auto& item = AddItem<UICorvaneDragScrollView>(view);
    item.target = &listener.GetSceneObject();
    item.messageOnRelease = "OnTap";
    RunFrames(1);

    user.Click("item");
    EXPECT_EQ(listener.taps, 1);
    const Vec3 before = view.GetSceneObject().GetLocalPosition();
    user.Drag("item", {0, 100});
    EXPECT_NE(view.GetSceneObject().GetLocalPosition(), before);
    // Still 1 from the click: a release after a drag isn't a tap.
    EXPECT_EQ(listener.taps, 1);

    // Its view was found, so it follows the item into another one.
    ScrollView& other = AddView("other");
    view.GetSceneObject().SetActive(false);
    item.GetSceneObject().SetParent(&other.GetSceneObject(), false);
    user.Drag("item", {0, 100});
    EXPECT_NE(other.GetSceneObject().GetLocalPosition(), Vec3(0));
}

TEST_F(ScrollPartsTest, AButtonInAListSaysWhichOneItIs) {
    auto& item = AddItem<UIDragPanelContentButtons>(AddView("view"));
    item.messageTarget = &listener.GetSceneObject();
    item.onSelectedMessage = "OnChosen";
    // OnStarted has to find the view first, since OnPress reports no tap without one.
    RunFrames(1);
    user.Drag("item", {0, 100});
    EXPECT_EQ(listener.chosen, "");
    // This press clears the flag that the drag before it left set.
    user.Click("item");
    EXPECT_EQ(listener.chosen, "item");
}

TEST_F(ScrollPartsTest, AGroupOfWidgetsIsCentredWhenAsked) {
    auto& group = SceneObject::Create("group", &root);
    AddWidget("a", {100, 50}).GetSceneObject().SetParent(&group, false);
    AddWidget("b", {300, 50}).GetSceneObject().SetParent(&group, false);
    auto& container = group.Add<UICorvaneWidgetContainer>();
    int centred = 0;
    container.onCenter = [&] { ++centred; };
    container.center = true;
    RunFrames(3);
    // The middle between x 100 and 300 is 200, and y is 50 for both, so the group moves by the
    // negative of that.
    EXPECT_EQ(group.GetLocalPosition(), Vec3(-200, -50, 0));
    // Three frames but one call, because the first OnFrame clears the flag.
    EXPECT_EQ(centred, 1);
}

TEST_F(ScrollPartsTest, ATableGoesByTheNumbersInNames) {
    auto& table = SceneObject::Create("table", &root).Add<UIIndexedNameSortedTable>();
    table.sorting = Sorting::Custom;
    for (const char* name : {"none", "1_a", "10_b", "2_c"}) SceneObject::Create(name, &table.GetSceneObject());
    std::string order;
    for (const SceneObject* child : table.GetChildList()) order += child->GetName() + " ";
    // Compared as numbers, 10 goes before 2; as text it would come after it.
    EXPECT_EQ(order, "10_b 2_c 1_a none ");
}

TEST_F(ScrollPartsTest, AnItemTellsOnceThatItIsHidden) {
    auto& item = SceneObject::Create("item", &root).Add<SmartScroll>();
    int calls = 0;
    item.OnSetVisible = [&](bool) { ++calls; };
    item.SetVisible(false);
    item.SetVisible(false);
    EXPECT_FALSE(item.GetSceneObject().IsActive());
    // The item starts visible, so the first call is a change and the second returns early.
    EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace game
