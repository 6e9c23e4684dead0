/*
 * Checks how a bar bounds, snaps, reports and draws its value, then how a finger moves a Slider
 * and a ScrollBar. The fixture puts the control on a square sprite, so one length serves the
 * horizontal and the vertical directions.
 */
#include "engine/ui/controls/ProgressBar.h"

#include "engine/testing/UITest.h"
#include "engine/ui/controls/ScrollBar.h"
#include "engine/ui/widgets/Sprite.h"

namespace engine {
namespace {

class ProgressBarTest : public UITest {
protected:
    /// 200 long in either direction.
    template <class Bar>
    Bar& Add() {
        return AddWidget<Sprite>("bar", {0, 0}, {200, 200}).GetSceneObject().Add<Bar>();
    }
};

TEST_F(ProgressBarTest, KeepsItsValueInBoundsAndReportsEachChange) {
    auto& bar = Add<ProgressBar>();
    int changes = 0;
    bar.onChange.Add([&] { changes += ProgressBar::Current() == &bar; });
    // Three changes are expected from four calls: 2 is cut to 1, so setting 1 next changes nothing
    // and isn't reported.
    for (const auto& [set, value] : {std::pair(0.3f, 0.3f), {2, 1}, {1, 1}, {-1, 0}}) {
        bar.SetValue(set);
        EXPECT_EQ(bar.GetValue(), value);
    }
    EXPECT_EQ(changes, 3);
    bar.steps = 5;
    bar.SetValue(0.3f);
    EXPECT_EQ(bar.GetValue(), 0.25f);
}

TEST_F(ProgressBarTest, ShowsItsValueByTheForegroundAndTheThumb) {
    auto& bar = Add<ProgressBar>();
    bar.thumb = &SceneObject::Create("thumb", &bar.GetSceneObject());
    auto& sprite = *bar.GetSceneObject().Get<Sprite>();
    struct Case {
        BarDirection direction;
        Vec4 seen;
        Vec2 thumb;
    };
    // At 0.25 the thumb stands 50 from the end where the bar starts, which is 100 from the middle:
    // -100 + 50 = -50.
    for (const auto& [direction, seen, thumb] : {
             Case{BarDirection::LeftToRight, {0, 0, 0.25f, 1}, {-50, 0}},
             Case{BarDirection::RightToLeft, {0.75f, 0, 1, 1}, {50, 0}},
             Case{BarDirection::BottomToTop, {0, 0, 1, 0.25f}, {0, -50}},
             Case{BarDirection::TopToBottom, {0, 0.75f, 1, 1}, {0, 50}},
         }) {
        SCOPED_TRACE(ToText(direction));
        bar.direction = direction;
        // Setting the direction draws nothing, and setting an equal value returns early. Going
        // through 1 makes 0.25 a change in each round.
        bar.SetValue(1);
        bar.SetValue(0.25f);
        EXPECT_EQ(sprite.GetDrawRegion(), seen);
        EXPECT_LT(glm::distance(Vec2(bar.thumb->GetLocalPosition()), thumb), 0.01f);
    }
    sprite.SetType(SpriteType::Filled);
    bar.SetValue(0.5f);
    EXPECT_EQ(sprite.GetFillAmount(), 0.5f);
}

TEST_F(ProgressBarTest, FollowsTheFinger) {
    auto& slider = Add<Slider>();
    const float pixels = 200 * 0.25f;
    user.Press("bar");
    EXPECT_NEAR(slider.GetValue(), 0.5f, 0.001f);
    user.MoveBy({pixels, 0});
    EXPECT_NEAR(slider.GetValue(), 0.75f, 0.001f);
    // Far beyond the end, where the value stays at exactly 1.
    user.MoveBy({pixels * 9, 0});
    user.Release();
    EXPECT_EQ(slider.GetValue(), 1);
}

TEST_F(ProgressBarTest, AScrollBarIsHeldByItsMiddle) {
    auto& bar = Add<ScrollBar>();
    bar.direction = BarDirection::TopToBottom;
    bar.SetBarSize(0.5f);
    user.Press("bar");
    // The middle of a half-sized bar is held at 0.5, so the value is (0.5 - 0.25) / 0.5 = 0.5, and
    // the part from 0.25 to 0.75 is seen.
    EXPECT_NEAR(bar.GetValue(), 0.5f, 0.001f);
    EXPECT_NEAR(bar.foreground->GetDrawRegion().y, 0.25f, 0.001f);
    EXPECT_NEAR(bar.foreground->GetDrawRegion().w, 0.75f, 0.001f);
    // A quarter of the length further down, at 0.75, the value is (0.75 - 0.25) / 0.5 = 1.
    user.MoveBy({0, -50});
    EXPECT_NEAR(bar.GetValue(), 1, 0.001f);
}

}  // namespace
}  // namespace engine
