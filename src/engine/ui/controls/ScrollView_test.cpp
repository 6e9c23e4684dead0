/*
 * Tests a ScrollView on a list of rows in a panel with a fixed clip region. Some tests call the
 * view directly and others send a finger through TestUser; nearly all read the result as
 * Scrolled(), the distance from the list's top to the view's upper edge. Fill adds rows and goes
 * to the start. Tests that depend on OnStarted run a frame first, because only there does the view
 * begin to follow changes of the region. The last two tests add CenterOnChild and WrapContent to
 * the list.
 */
#include "engine/ui/controls/ScrollView.h"

#include "engine/stage/contacts/Collider.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestUser.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/CenterOnChild.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/controls/ScrollBar.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/placement/WrapContent.h"
#include "engine/ui/widgets/UIRoot.h"

namespace engine {
namespace {

using testing::ElementsAre;

/// A view 200 wide and 100 high on a list of cells, each 50 high and 200 wide, on a screen of 720 by 1280 units.
class ScrollViewTest : public SceneTest {
protected:
    ScrollViewTest() {
        root.Add<UIRoot>();
        panel.SetClipping(Clipping::SoftClip);
        panel.SetBaseClipRegion({{0, 0}, {200, 100}});
        grid.cellWidth = 200;
        grid.cellHeight = 50;
        grid.arrangement = Arrangement::Vertical;
    }

    // Adds to the rows that are there already, so Fill(1) and then Fill(9) make ten. The grid must
    // place the rows before the reset, which measures the content's bounds.
    void Fill(int rows) {
        while (rows-- > 0) {
            auto& row = SceneObject::Create("row", &grid.GetSceneObject());
            auto& widget = row.Add<Widget>();
            widget.autoResizeBoxCollider = true;
            row.Add<BoxCollider>();
            widget.SetSize(int(grid.cellWidth), int(grid.cellHeight));
            row.Add<DragScrollView>();
        }
        grid.Reposition();
        view.ResetPosition();
    }

    /// Where the view's upper edge stands in the list, counted down from its top.
    float Scrolled() const { return view.GetBounds().Max().y - panel.GetLocalCorners()[1].y; }
    Vec2 Place() const { return view.GetSceneObject().GetLocalPosition(); }

    // The order of these members matters: the panel is created under the root, and the view and
    // the list need the panel.
    SceneObject& root = SceneObject::Create("root");
    Panel& panel = SceneObject::Create("view", &root).Add<Panel>();
    ScrollView& view = panel.GetSceneObject().Add<ScrollView>();
    Grid& grid = SceneObject::Create("list", &panel.GetSceneObject()).Add<Grid>();
};

// The opposite clip offset keeps the clip region where it is while the content moves. The sideways
// 3 arrives although the view is vertical, since MoveRelative doesn't check the axes as dragging
// does.
TEST_F(ScrollViewTest, MovingAddsToThePlaceAndTakesFromTheClipOffset) {
    view.MoveRelative({3, 40, 0});
    EXPECT_EQ(Place(), Vec2(3, 40));
    EXPECT_EQ(panel.GetClipOffset(), Vec2(-3, -40));
}

TEST_F(ScrollViewTest, TheDragAmountGoesFromTheStartToTheEnd) {
    struct Case {
        const char* what;
        int rows;
        Pivot start;
        float amount;
        float scrolled;
        float read;
    };
    // Ten rows are 500 high in a view of 100, which leaves 400 to scroll: an amount of 0.5 gives
    // 200. A list that fits ignores the amount and reads 0. One row held below leaves 50 free
    // above it, hence -50.
    for (const auto& [what, rows, start, amount, scrolled, read] : {
             Case{"the start", 10, Pivot::TopLeft, 0, 0, 0},
             Case{"the middle", 10, Pivot::TopLeft, 0.5f, 200, 0.5f},
             Case{"the end", 10, Pivot::TopLeft, 1, 400, 1},
             Case{"a list that fits", 1, Pivot::TopLeft, 1, 0, 0},
             Case{"a list that fits, held below", 1, Pivot::Bottom, 0, -50, 0},
             Case{"a list that is as long as the view", 2, Pivot::Center, 1, 0, 0},
         }) {
        SCOPED_TRACE(what);
        while (!grid.GetSceneObject().GetChildren().empty()) DestroyNow(grid.GetSceneObject().GetChildren().front());
        view.contentPivot = start;
        Fill(rows);
        view.SetDragAmount(0, amount);
        EXPECT_EQ(Scrolled(), scrolled);
        EXPECT_EQ(view.GetDragAmount().y, read);
        EXPECT_EQ(Place().x, 0) << "this view only moves up and down";
        EXPECT_FALSE(view.RestrictWithinBounds(true));
    }
}

TEST_F(ScrollViewTest, ComesBackWithinItsBounds) {
    Fill(10);
    // The ten rows can be scrolled from 0 to 400. Only -30 and 475 lie outside, so only these two
    // start a spring and return true; the frames that follow let it arrive.
    for (auto [scrolled, back] : {std::pair(-30, 0), {30, 30}, {400, 400}, {475, 400}}) {
        SCOPED_TRACE(scrolled);
        view.MoveRelative({0, float(scrolled) - Scrolled(), 0});
        EXPECT_EQ(view.RestrictWithinBounds(false), scrolled != back);
        RunFrames(20);
        EXPECT_EQ(Scrolled(), back);
    }
}

TEST_F(ScrollViewTest, TheContentStaysAtItsPlaceWhenTheRegionChanges) {
    Fill(10);
    RunFrames(1);
    panel.SetBaseClipRegion({{0, 50}, {200, 200}});
    EXPECT_EQ(Scrolled(), 0) << "its start stays at the upper edge";
    // The view is 200 high here, so the end is at 500 - 200 = 300. The smaller region below keeps
    // the upper edge there, although its own end would be at 400.
    view.SetDragAmount(0, 1);
    panel.SetBaseClipRegion({{0, 0}, {200, 100}});
    EXPECT_EQ(Scrolled(), 300);
    // Keeping 300 would show the list down to 600, beyond its 500, so the view goes back to 500 -
    // 300 = 200.
    panel.SetBaseClipRegion({{0, 0}, {200, 300}});
    EXPECT_EQ(Scrolled(), 200) << "nothing is seen beyond its end";
}

TEST_F(ScrollViewTest, AListThatIsHiddenBeyondItsBoundsIsBackWithinThemWhenItIsShown) {
    Fill(10);
    RunFrames(1);
    // A view hidden under the finger is brought back at once when it is disabled. After a release
    // a spring may be on its way; disabling leaves it alone, and it arrives in the frames after
    // the view is shown.
    for (const bool isReleased : {false, true}) {
        SCOPED_TRACE(isReleased);
        view.Press(true);
        view.Drag({0, -50});
        if (isReleased) view.Press(false);
        root.SetActive(false);
        root.SetActive(true);
        RunFrames(10);
        EXPECT_EQ(Scrolled(), 0);
    }
}

TEST_F(ScrollViewTest, AFlickGlidesAsFarInLongFramesAsInShortOnes) {
    Fill(200);
    RunFrames(1);
    for (const float frame : {1 / 120.f, 1 / 60.f, 1 / 30.f}) {
        SCOPED_TRACE(frame);
        view.ResetPosition();
        view.Press(true);
        // Each drag takes the velocity 60% of the way to 1200, so four of them reach about 1169
        // whatever the frame's length.
        for (int i = 0; i < 4; ++i) {
            RunFrame(frame);
            view.Drag({0, 1200 * frame});
        }
        const float dragged = Scrolled();
        // The release comes in the frame of the last drag; after more than 0.1 seconds of rest the
        // velocity would be dropped.
        view.Press(false);
        RunFrames(int(3 / frame), frame);
        // Friction of 4 turns lost speed into way: from 1169 down to 20 that is (1169 - 20) / 4,
        // about 287.
        EXPECT_NEAR(Scrolled() - dragged, 290, 10);
    }
}

TEST_F(ScrollViewTest, AFingerDragsTheListOverItsRows) {
    Fill(200);
    RunFrames(1);
    std::vector<std::string> events;
    view.onDragStarted.Add([&] { events.push_back("started"); });
    view.onDragFinished.Add([&] { events.push_back("finished"); });
    view.onStoppedMoving.Add([&] { events.push_back("stopped"); });

    TestUser user;
    user.frameSeconds = 0.02f;
    user.Press("view/list/row");
    // The 30 sideways are dropped, as this view only moves vertically.
    user.MoveBy({30, 40});
    EXPECT_EQ(Scrolled(), 40) << "the list follows the finger";
    EXPECT_TRUE(view.IsDragging());
    user.Release();
    EXPECT_FALSE(view.IsDragging());
    user.Wait(2);
    EXPECT_GT(Scrolled(), 60) << "it glides on";
    // The stop is reported once the glide has run out, after the finger has gone.
    EXPECT_THAT(events, ElementsAre("started", "finished", "stopped"));

    const float rested = Scrolled();
    RunFrames(10);
    EXPECT_EQ(Scrolled(), rested);
}

TEST_F(ScrollViewTest, ATapThatStopsTheListPressesNothing) {
    Fill(200);
    int clicks = 0;
    for (int i = 0; SceneObject * row : grid.GetSceneObject().GetChildren()) {
        row->SetName(std::to_string(i++));
        row->Add<Button>().onClick.Add([&] { ++clicks; });
    }
    RunFrames(1);
    TestUser user;
    user.frameSeconds = 0.02f;
    // The middle lies 50 below the upper edge: scrolled by 130, it is at 180 in the list, which is
    // row 3.
    const auto tapInTheMiddle = [&] { user.Click("view/list/" + std::to_string(int(Scrolled() + 50) / 50)); };

    user.Drag("view/list/0", {0, 40});
    // The list still glides fast enough here, so the press stops it and takes the click from the
    // touch.
    tapInTheMiddle();
    EXPECT_EQ(clicks, 0);
    const float stopped = Scrolled();
    EXPECT_GT(stopped, 40);
    user.Wait(1);
    EXPECT_EQ(Scrolled(), stopped);
    // Now the list rests, and the same tap counts as a click.
    tapInTheMiddle();
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, ADisabledViewAndAListThatFitsStayInPlace) {
    Fill(1);
    view.disableDragIfFits = true;
    view.Press(true);
    view.Drag({0, 30});
    view.Press(false);
    EXPECT_EQ(Scrolled(), 0);
    // With ten rows there is more than the view shows, so from here on only the disabled view
    // holds the list in place.
    Fill(9);
    view.SetEnabled(false);
    view.Press(true);
    view.Drag({0, 30});
    view.Scroll(-1);
    EXPECT_EQ(Scrolled(), 0);
    view.SetEnabled(true);
    view.Scroll(-1);
    EXPECT_EQ(Scrolled(), 100);
    // Five steps back would be 500 from a place of 100; the wheel stops at the start at once,
    // without a spring.
    view.Scroll(5);
    EXPECT_EQ(Scrolled(), 0);
}

TEST_F(ScrollViewTest, ItsBarShowsAndMovesTheContent) {
    auto& bar = SceneObject::Create("bar", &root).Add<ScrollBar>();
    view.verticalScrollBar = &bar;
    // The view subscribes to its bars in OnEnabled, so it has to be enabled again after a bar is
    // assigned.
    view.SetEnabled(false);
    view.SetEnabled(true);
    Fill(10);
    // The view shows 100 of 500. Moving by 100 out of the 400 that can be scrolled then gives
    // 0.25.
    EXPECT_EQ(bar.GetBarSize(), 0.2f);
    view.MoveRelative({0, 100, 0});
    EXPECT_EQ(bar.GetValue(), 0.25f);
    bar.SetValue(1);
    EXPECT_EQ(Scrolled(), 400);
    // Without the update the bar keeps its old value, although the content has moved to the
    // middle.
    view.SetDragAmount(0, 0.5f, false);
    EXPECT_EQ(bar.GetValue(), 1);
    // Starts the view, which then follows the region. It isn't reset, because its clip offset is
    // no longer 0.
    RunFrame(0.1f);
    panel.SetBaseClipRegion({{0, -25}, {200, 150}});
    EXPECT_EQ(bar.GetBarSize(), 0.3f);
}

TEST_F(ScrollViewTest, ComesToRestOnAChild) {
    struct Case {
        const char* what;
        float threshold;
        float drag;
        int centered;
    };
    Fill(5);
    // Without momentum the release adds no way of its own, so the drag alone decides which row is
    // chosen.
    view.dragEffect = DragEffect::None;
    auto& center = grid.GetSceneObject().Add<CenterOnChild>();
    const auto rows = grid.GetSceneObject().GetChildren();
    int finished = 0;
    center.onFinished.Add([&] { ++finished; });
    // Rows are 50 high, so beyond 25 the next one is nearer. With a threshold of 10, a drag of 15
    // is already enough to turn a page, and the sign gives the direction.
    for (const auto& [what, threshold, drag, centered] : {
             Case{"too short a way", 0, 20, 2},
             Case{"nearer to the next", 0, 30, 3},
             Case{"a page down", 10, 15, 3},
             Case{"a page up", 10, -15, 1},
             Case{"not enough for a page", 10, 5, 2},
         }) {
        SCOPED_TRACE(what);
        center.nextPageThreshold = threshold;
        center.CenterOn(*rows[2]);
        RunFrames(30);
        view.Press(true);
        view.Drag({0, drag});
        RunFrames(2);
        // Forgets what the centring before the drag reported, so that only the release is counted.
        finished = 0;
        view.Press(false);
        EXPECT_EQ(center.GetCenteredObject(), rows[centered]);
        RunFrames(30);
        // Row 2 has its middle at 125, and the view's middle is 50 below its edge: 125 - 50 = 75,
        // which is 2 * 50 - 25.
        EXPECT_EQ(Scrolled(), centered * 50 - 25);
        EXPECT_EQ(finished, 1);
    }

    view.Press(true);
    // On a release, 30 would turn the page at this threshold. Hiding the view doesn't count as
    // one, so row 2 is centred again.
    view.Drag({0, 30});
    root.SetActive(false);
    root.SetActive(true);
    EXPECT_EQ(Scrolled(), 2 * 50 - 25) << "it was hidden under the finger";
}

TEST_F(ScrollViewTest, WrappedChildrenComeInAgainOnTheOtherSide) {
    grid.SetEnabled(false);
    Fill(4);
    auto& wrap = grid.GetSceneObject().Add<WrapContent>();
    wrap.itemSize = 50;
    // Places count down from 0 at the top to -5, which gives six places for four rows.
    wrap.minIndex = -5;
    wrap.maxIndex = 0;
    std::vector<std::pair<int, int>> places;
    wrap.onInitializeItem.Add([&](SceneObject&, int child, int place) { places.emplace_back(child, place); });
    RunFrames(1);
    EXPECT_THAT(places, ElementsAre(std::pair(0, 0), std::pair(1, -1), std::pair(2, -2), std::pair(3, -3)));

    places.clear();
    view.MoveRelative({0, 120, 0});
    // The first row has left at the top and returns below the fourth, at place -4, or -4 * 50 =
    // -200. One place is still free, so the view isn't held to its bounds yet.
    EXPECT_THAT(places, ElementsAre(std::pair(0, -4)));
    EXPECT_EQ(grid.GetSceneObject().GetChildren()[0]->GetLocalPosition(), Vec3(0, -200, 0));
    EXPECT_FALSE(view.restrictWithinPanel);

    places.clear();
    view.MoveRelative({0, 120, 0});
    EXPECT_THAT(places, ElementsAre(std::pair(1, -5)));
    EXPECT_TRUE(view.restrictWithinPanel) << "there is no place for the third one any more";
}

}  // namespace
}  // namespace engine
