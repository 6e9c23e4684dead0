/*
 * Checks widgets in a small scene: how size and pivot place the corners, how anchors follow their
 * targets, how alpha multiplies, and how bounds and colliders are measured. The fixture gives each
 * test a fresh object with a UIRoot, which adds its own Panel, and widgets are hung below it.
 * Places are given in design units and compared exactly, so the numbers are chosen to come out
 * without rounding errors. Anchors that must follow a later change are given one frame to do so.
 */
#include "engine/ui/widgets/Widget.h"

#include "engine/stage/contacts/Collider.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/placement/SideAnchor.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace engine {
namespace {

class WidgetTest : public SceneTest {
protected:
    // The pivot stays at its default, the centre, so the place given is the middle of the widget.
    Widget& AddWidget(SceneObject& parent, const Vec2& place, int width, int height) {
        auto& widget = SceneObject::Create("widget", &parent).Add<Widget>();
        widget.GetSceneObject().SetLocalPosition(Vec3(place, 0));
        widget.SetSize(width, height);
        return widget;
    }

    // Must stay above uiRoot, whose initialiser uses it: members are set up in the order of their
    // declaration.
    SceneObject& root = SceneObject::Create("root");
    UIRoot& uiRoot = root.Add<UIRoot>();
};

TEST_F(WidgetTest, ThePivotStaysInPlaceWhenTheSizeChanges) {
    struct Case {
        Pivot pivot;
        Vec3 low, high;
    };
    Widget& widget = AddWidget(root, {7, 7}, 10, 10);
    auto& collider = widget.GetSceneObject().Add<BoxCollider>();
    widget.autoResizeBoxCollider = true;
    // With the size 100 x 40, each low corner is minus the pivot's offset times the size: TopLeft
    // has (0, 1), which gives (0, -40).
    for (const auto& [pivot, low, high] : {
             Case{Pivot::TopLeft, {0, -40, 0}, {100, 0, 0}},
             Case{Pivot::Top, {-50, -40, 0}, {50, 0, 0}},
             Case{Pivot::TopRight, {-100, -40, 0}, {0, 0, 0}},
             Case{Pivot::Left, {0, -20, 0}, {100, 20, 0}},
             Case{Pivot::Center, {-50, -20, 0}, {50, 20, 0}},
             Case{Pivot::Right, {-100, -20, 0}, {0, 20, 0}},
             Case{Pivot::BottomLeft, {0, 0, 0}, {100, 40, 0}},
             Case{Pivot::Bottom, {-50, 0, 0}, {50, 40, 0}},
             Case{Pivot::BottomRight, {-100, 0, 0}, {0, 40, 0}},
         }) {
        SCOPED_TRACE(ToText(pivot));
        widget.SetPivot(pivot);
        // Only the first round changes the size. In later ones this call does nothing, so SetPivot
        // alone has to refit the collider.
        widget.SetSize(100, 40);
        EXPECT_EQ(widget.GetLocalCorners()[0], low);
        EXPECT_EQ(widget.GetLocalCorners()[2], high);
        EXPECT_EQ(collider.GetLocalBounds(), Bounds::FromMinMax(low, high));
        EXPECT_EQ(widget.GetSceneObject().GetLocalPosition(), Vec3(7, 7, 0));
    }
}

TEST_F(WidgetTest, AnchoredSidesFollowTheirTargets) {
    struct Case {
        const char* what;
        Anchor left, bottom, right, top;
        Rect place;  ///< from the bottom left corner, after the target grew from 100 x 100 to 200 x 100
    };
    Widget& target = AddWidget(root, {50, 0}, 100, 100);
    const Ref<SceneObject> to = &target.GetSceneObject();
    for (const auto& [what, left, bottom, right, top, place] : {
             // An anchor holds a target, a fraction along it and a distance. The grown target
             // spans -50 to 150 across and -50 to 50 upwards, so a margin of 10 leaves -40 to 140
             // and -40 to 40: a rectangle of 180 x 80.
             Case{
                 "all sides, with a margin", {to, 0, 10}, {to, 0, 10}, {to, 1, -10}, {to, 1, -10}, {-40, -40, 180, 80}},
             Case{"only the sides", {to, 0, 0}, {}, {to, 1, 0}, {}, {-50, -15, 200, 30}},
             Case{"held at the middle", {to, 0.5f, -5}, {to, 0.5f, -5}, {to, 0.5f, 5}, {to, 0.5f, 5}, {45, -5, 10, 10}},
             Case{"one free side", {to, 1, 0}, {}, {}, {}, {150, -15, 65, 30}},
         }) {
        SCOPED_TRACE(what);
        // Undoes the growth of the round before. Widgets of earlier rounds stay in the scene, but
        // the bounds are taken from the new one only.
        target.SetSize(100, 100);
        Widget& widget = AddWidget(root, {200, 0}, 30, 30);
        widget.leftAnchor = left;
        widget.bottomAnchor = bottom;
        widget.rightAnchor = right;
        widget.topAnchor = top;
        // Settles the widget on the small target first, so the frame below has to react to the
        // growth. In the last case the left side goes from 100 to 150 while the free right side
        // stays at 215, which leaves a width of 65.
        widget.UpdateAnchors();
        target.SetWidth(200);
        RunFrames(1);
        const Bounds bounds = GetWidgetBounds(widget.GetSceneObject(), root);
        EXPECT_EQ(bounds, Bounds::FromMinMax(Vec3(place.Min(), 0), Vec3(place.Max(), 0)));
    }
}

TEST_F(WidgetTest, AnchorsFollowOthersThatAreAnchoredThemselves) {
    Widget& target = AddWidget(root, {0, 0}, 100, 100);
    Widget& last = AddWidget(root, {0, 0}, 1, 1);
    Widget& middle = AddWidget(target.GetSceneObject(), {0, 0}, 1, 1);
    // The follower is created and anchored before the one it follows, so the result must not
    // depend on that order.
    last.SetAnchor(&middle.GetSceneObject(), 1, 1, -1, -1);
    middle.SetAnchor(&target.GetSceneObject(), 1, 1, -1, -1);
    target.SetSize(60, 50);
    target.GetSceneObject().SetLocalPosition({5, 0, 0});
    RunFrames(1);
    // Each step takes one unit off every side: 60 x 50 becomes 58 x 48 for the middle one and 56 x
    // 46 here.
    EXPECT_EQ(last.GetSize(), Vec2(56, 46));
    EXPECT_EQ(last.GetSceneObject().GetLocalPosition(), Vec3(5, 0, 0));
}

TEST_F(WidgetTest, AnchorsHoldBelowAnotherParent) {
    Widget& target = AddWidget(root, {50, 0}, 100, 100);
    Widget& widget = AddWidget(root, {0, 0}, 1, 1);
    widget.SetAnchor(&target.GetSceneObject());
    auto& parent = SceneObject::Create("parent", &root);
    parent.SetLocalPosition({20, 0, 0});
    widget.GetSceneObject().SetParent(&parent, false);
    RunFrames(1);
    // The target's centre is at 50 in the root's space, and the new parent lies at 20, so 30
    // remains.
    EXPECT_EQ(widget.GetSceneObject().GetLocalPosition(), Vec3(30, 0, 0));
}

TEST_F(WidgetTest, AnchorsHoldWhileAWindowPopsUpFromNothing) {
    Widget& window = AddWidget(root, {50, 0}, 100, 100);
    Widget& widget = AddWidget(window.GetSceneObject(), {0, 0}, 1, 1);
    window.GetSceneObject().SetLocalScale(Vec3(0));
    widget.SetAnchor(&AddWidget(root, {0, 0}, 200, 300).GetSceneObject());
    EXPECT_EQ(widget.GetSize(), Vec2(200, 300));
    // The window's scale of 0 counts as 1 here. The target's centre at 0, seen from a window at
    // 50, is -50, and the size comes through unshrunk. No frame is run, so SetAnchor itself must
    // place the widget.
    EXPECT_EQ(widget.GetSceneObject().GetLocalPosition(), Vec3(-50, 0, 0));
}

TEST_F(WidgetTest, TheFinalAlphaIsTheProductOfAllAbove) {
    Widget& outer = AddWidget(root, {0, 0}, 10, 10);
    auto& between = SceneObject::Create("plain", &outer.GetSceneObject());
    Widget& inner = AddWidget(between, {0, 0}, 10, 10);
    root.Get<Panel>()->SetAlpha(0.5f);
    outer.SetAlpha(0.5f);
    inner.SetAlpha(0.5f);
    // Three halves, from the panel, the outer and the inner widget, make 0.125; the plain object
    // between them changes nothing.
    EXPECT_EQ(inner.GetFinalAlpha(), 0.125f);
    EXPECT_TRUE(inner.IsVisible());
    root.Get<Panel>()->SetAlpha(0);
    EXPECT_FALSE(inner.IsVisible());
}

TEST_F(WidgetTest, BoundsAreExactInTheSpaceOfAnotherObject) {
    auto& list = SceneObject::Create("list", &root);
    list.SetLocalPosition({33, 10, 0});
    EXPECT_EQ(GetWidgetBounds(list), Bounds());
    AddWidget(list, {10, 0}, 20, 10);
    Widget& half = AddWidget(list, {0, -100}, 20, 10);
    half.GetSceneObject().SetLocalScale(Vec3(0.5f));
    AddWidget(list, {1000, 0}, 20, 10).GetSceneObject().SetActive(false);
    // The first widget covers 0 to 20 and -5 to 5. The halved one measures 10 x 5 around (0,
    // -100), which brings in the left side at -5 and the bottom at -102.5. The inactive one at
    // 1000 is left out.
    EXPECT_EQ(GetWidgetBounds(list), Bounds::FromMinMax({-5, -102.5f, 0}, {20, 5, 0}));
    EXPECT_EQ(GetWidgetBounds(list, root), Bounds::FromMinMax({28, -92.5f, 0}, {53, 15, 0}));
    // Seen from the halved widget, lengths double and count from (0, -100): the right side 20
    // becomes 40 and the top 5 becomes (5 + 100) * 2 = 210.
    EXPECT_EQ(GetWidgetBounds(list, half.GetSceneObject()), Bounds::FromMinMax({-10, -5, 0}, {40, 210, 0}));
    EXPECT_EQ(GetWidgetBounds(list, Search::All).Max().x, 1010);

    auto& view = SceneObject::Create("view", &list).Add<Panel>();
    view.SetClipping(Clipping::SoftClip);
    // Centre and size: the region reaches from 30 to 70 upwards, so the top rises to 70 while the
    // right side stays at 20.
    view.SetBaseClipRegion({{0, 50}, {10, 40}});
    AddWidget(view.GetSceneObject(), {0, 0}, 999, 999);
    EXPECT_EQ(GetWidgetBounds(list).Max(), Vec3(20, 70, 0)) << "what a panel cuts off takes no room";
}

TEST_F(WidgetTest, AColliderCoversTheWidgets) {
    auto& button = SceneObject::Create("button", &root);
    AddWidget(button, {10, 0}, 20, 10);
    EXPECT_EQ(FitCollider(button).GetLocalBounds(), Bounds::FromMinMax({0, -5, 0}, {20, 5, 0}));
    Widget& back = button.Add<Widget>();
    back.SetSize(30, 30);
    FitCollider(button);
    // No further FitCollider call follows, so the collider has to take the new width through
    // autoResizeBoxCollider.
    back.SetSize(40, 30);
    EXPECT_EQ(button.GetAll<BoxCollider>().size(), 1u);
    EXPECT_EQ(button.Get<BoxCollider>()->size, Vec3(40, 30, 0));
}

TEST_F(WidgetTest, ASideAnchorFollowsTheScreen) {
    auto& group = SceneObject::Create("group", &root);
    group.SetLocalPosition({100, 0, 0});
    auto& corner = SceneObject::Create("corner", &group);
    corner.Add<SideAnchor>().side = ScreenSide::TopRight;
    RunFrames(1);
    // The screen is 720 x 1280 units around the root, so its corner is at (360, 640), and the
    // group's 100 goes off x. At 1280 x 1280 the height stays 1280 and the corner moves to 640 -
    // 100 = 540.
    EXPECT_EQ(corner.GetLocalPosition(), Vec3(260, 640, 0));
    GetInput().Resize(1280, 1280);
    RunFrames(1);
    EXPECT_EQ(corner.GetLocalPosition(), Vec3(540, 640, 0));
}

}  // namespace
}  // namespace engine
