/*
 * Tests clipping, the order of panels and which widgets a panel draws. Each test builds a small
 * tree below a root with a UIRoot and asks the panels directly, or through GetDrawCalls.
 */
#include "engine/ui/widgets/Panel.h"

#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/DrawCall.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {
namespace {

using testing::ElementsAre;

class PanelTest : public SceneTest {
protected:
    Panel& AddPanel(SceneObject& parent, const char* name) { return SceneObject::Create(name, &parent).Add<Panel>(); }

    // Adding the UIRoot has to leave a Panel on the same object, because tests read
    // root.Get<Panel>() without adding one.
    SceneObject& root = SceneObject::Create("root");
    UIRoot& uiRoot = root.Add<UIRoot>();
};

TEST_F(PanelTest, ShowsWhatLiesInItsRegionAndInThoseAbove) {
    Panel& outer = AddPanel(root, "outer");
    Panel& panel = AddPanel(outer.GetSceneObject(), "panel");
    outer.SetClipping(Clipping::SoftClip);
    outer.SetBaseClipRegion({{0, 0}, {200, 200}});
    panel.SetClipping(Clipping::SoftClip);
    panel.SetBaseClipRegion({{50, 0}, {200, 50}});
    panel.SetClipOffset({0, 100});
    EXPECT_EQ(panel.GetFinalClipRegion(), (ClipRegion{{50, 100}, {200, 50}}));
    EXPECT_EQ(panel.GetViewSize(), Vec2(200, 50));
    // The bottom left corner: 50 - 200 / 2 = -50 and 100 - 50 / 2 = 75.
    EXPECT_EQ(panel.GetLocalCorners()[0], Vec3(-50, 75, 0));

    auto& widget = SceneObject::Create("widget", &panel.GetSceneObject()).Add<Widget>();
    widget.SetSize(20, 20);
    struct Case {
        Vec2 place;
        bool point, widget;
    };
    // The inner region spans x -50 to 150 and y 75 to 125, the outer one -100 to 100 both ways.
    // The widget reaches 10 to each side: at y 70 it ends at 80 and is seen, at y 65 it ends at 75
    // and is not. At x 105 it begins at 95, still inside the outer region.
    for (const auto& [place, point, isWidgetSeen] : {
             Case{{0, 90}, true, true},
             Case{{0, 70}, false, true},   // only its upper half
             Case{{0, 65}, false, false},  // touches the region's edge
             Case{{-55, 90}, false, true},
             Case{{120, 90}, false, false},  // in its own region, but outside of the outer one's
             Case{{105, 90}, false, true},
             Case{{0, 0}, false, false},
         }) {
        SCOPED_TRACE(testing::Message() << place.x << ", " << place.y);
        widget.GetSceneObject().SetLocalPosition(Vec3(place, 0));
        EXPECT_EQ(panel.IsVisible(panel.GetSceneObject().ToWorld(Vec3(place, 0))), point);
        EXPECT_EQ(widget.IsVisible(), isWidgetSeen);
    }
}

TEST_F(PanelTest, HandlersOfItsClippingAreCalledOnlyWhenItMoves) {
    Panel& panel = AddPanel(root, "panel");
    int moves = 0;
    // Counts a call only if it hands over this very panel.
    panel.onClipMove.Add([&](Panel& moved) { moves += &moved == &panel; });
    panel.SetClipOffset({0, 5});
    panel.SetClipOffset({0, 5});
    EXPECT_EQ(moves, 1);
}

TEST_F(PanelTest, AnUnclippedPanelHasTheWholeScreen) {
    uiRoot.manualHeight = 1600;
    // Both sizes have the same 9:16 shape: a height of 1600 gives a width of 900, and a width of
    // 720 gives a height of 1280.
    EXPECT_EQ(root.Get<Panel>()->GetViewSize(), Vec2(900, 1600));
    uiRoot.fitWidth = true;
    uiRoot.fitHeight = false;
    EXPECT_EQ(root.Get<Panel>()->GetViewSize(), Vec2(720, 1280));
}

TEST_F(PanelTest, OrdersPanelsBySortingOrderThenDepth) {
    Panel& a = AddPanel(root, "a");
    Panel& b = AddPanel(root, "b");
    a.depth = 5;
    b.depth = -1;
    // The root's panel has the default depth 0, so it comes between -1 and 5.
    EXPECT_THAT(Panel::GetAll(), ElementsAre(&b, root.Get<Panel>(), &a));
    b.sortingOrder = 1;
    EXPECT_THAT(Panel::GetAll(), ElementsAre(root.Get<Panel>(), &a, &b));
    // An inactive panel leaves the list through OnDisabled.
    a.GetSceneObject().SetActive(false);
    EXPECT_THAT(Panel::GetAll(), ElementsAre(root.Get<Panel>(), &b));
}

/// Draws one quad of its own.
class Spot : public Widget {
    DESCRIBE(Spot, Widget)
protected:
    void OnFill(Geometry& geometry) override { geometry.AddQuad({0, 0, 10, 10}, {}, GetFinalColour()); }
};
DESCRIBE_MEMBERS(Spot)

TEST_F(PanelTest, DrawsItsWidgetsByDepthAndTakesOverThoseBelowANewPanel) {
    auto add = [&](SceneObject& parent, const char* name, int depth) -> Spot& {
        auto& spot = SceneObject::Create(name, &parent).Add<Spot>();
        spot.SetDepth(depth);
        return spot;
    };
    // The greatest int: an order found by subtracting depths would overflow against -1.
    Spot& top = add(root, "top", 2147483647);
    Spot& bottom = add(root, "bottom", -1);
    Spot& middle = add(bottom.GetSceneObject(), "middle", 3);

    auto calls = GetDrawCalls();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_THAT(calls[0].widgets, ElementsAre(&bottom, &middle, &top));
    // Three quads of four vertices each, joined in one draw call.
    EXPECT_EQ(calls[0].geometry.Size(), 12);
    // The top right corner of the first quad, (10, 10) in design units, each of which is 1/640
    // here.
    EXPECT_TRUE(Approximately(calls[0].geometry.vertices[2], {1 / 64.f, 1 / 64.f, 0}));

    // The panel sits on the same object as bottom, and so draws it as well as middle below it.
    Panel& panel = bottom.GetSceneObject().Add<Panel>();
    EXPECT_EQ(middle.GetPanel(), &panel);
    panel.renderQueueMode = RenderQueueMode::StartAt;
    panel.startingRenderQueue = 3011;
    panel.SetAlpha(0.5f);
    calls = GetDrawCalls(panel);
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_THAT(calls[0].widgets, ElementsAre(&bottom, &middle));
    EXPECT_EQ(calls[0].renderQueue, 3011);
    // The spot's own opacity of 1 times the panel's 0.5.
    EXPECT_EQ(calls[0].geometry.colours[0].a, 0.5f);

    Panel& above = middle.GetSceneObject().Add<Panel>();
    above.depth = 1;
    EXPECT_EQ(GetDrawCalls().back().panel, &above);
}

}  // namespace
}  // namespace engine
