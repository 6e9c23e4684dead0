/*
 * Tests the widgets that move, blink or change colour over time, as well as the gyro tilt behind
 * the parallax. The tests set up the phone or the objects directly, run frames or call Update
 * themselves, and compare the outcome with values worked out from the widgets' own limits and
 * scales.
 */
#include "engine/device/Phone.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "shell/settings/UserData.h"
#include "ui/framework/widgets/ParallaxRotation.h"
#include "ui/framework/widgets/TweenLabelEffectColor.h"
#include "ui/framework/widgets/UIBlinker.h"
#include "ui/framework/widgets/UITweenActivator.h"

namespace game {
namespace {

using testing::ElementsAre;

class WidgetsTest : public SceneTest {
protected:
    // Each tween gets an object of its own below the shared one, so the activator finds it only by
    // looking at the children. It grows from a scale of 1 to 2.
    TweenScale& AddTween(const char* name, int group, float duration) {
        auto& tween = SceneObject::Create(name, &object).Add<TweenScale>();
        tween.group = group;
        tween.duration = duration;
        tween.to = Vec3(2);
        return tween;
    }

    SceneObject& object = SceneObject::Create("object");
};

// Plays a group both ways, then switches to another group, loses its tween, and ends with a group
// that has none.
TEST_F(WidgetsTest, PlaysAGroupOfTweensTogether) {
    TweenScale& quick = AddTween("quick", 1, 0.2f);
    TweenScale& slow = AddTween("slow", 1, 0.5f);
    const TweenScale& other = AddTween("other", 2, 5);
    UITweenActivator group(object, 1, true);
    EXPECT_THAT(group.GetAllObjects(), ElementsAre(&quick.GetSceneObject(), &slow.GetSceneObject()));
    int finished = 0;
    group.onFinished = [&] { ++finished; };
    group.PlayForward();
    RunFrames(4);
    EXPECT_TRUE(group.IsRunning());
    RunFrames(4);
    // Two tweens have ended but there is one call, since only the last to finish reports for the
    // group.
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(slow.GetValue(), Vec3(2));
    group.PlayReverse();
    RunFrames(8);
    EXPECT_EQ(finished, 2);
    EXPECT_EQ(quick.GetValue(), Vec3(1));

    const auto& picture = quick.GetSceneObject().Add<Sprite>();
    group.SetObjectsInvisible();
    EXPECT_EQ(picture.GetAlpha(), 0);

    // The activator already knows the tweens of the other groups, so a new number is enough to
    // switch.
    group.Group = 2;
    group.PlayForward();
    RunFrames(1);
    EXPECT_TRUE(group.IsRunning());
    // The tween has a duration of 5 and is far from its end; its destruction alone must stop the
    // group from running.
    Destroy(&other.GetSceneObject());
    RunFrames(1);
    EXPECT_FALSE(group.IsRunning());
    EXPECT_THAT(group.GetAllObjects(), testing::IsEmpty());

    UITweenActivator none(object, 3, true);
    none.onFinished = [&] { ++finished; };
    none.PlayReverse();
    // Playing an empty group in reverse reports nothing, so the count stays at 2, while playing it
    // forward reports at once.
    EXPECT_EQ(finished, 2);
    none.PlayForward();
    EXPECT_EQ(finished, 3);
}

TEST_F(WidgetsTest, BlinksAFewTimes) {
    auto& sprite = object.Add<Sprite>();
    sprite.SetSpriteName("dark");
    auto& blinker = object.Add<UIBlinker>();
    blinker._sprite = &sprite;
    blinker.blinkSpriteName = "bright";
    // This frame lets OnStarted note "dark" as the picture to return to.
    RunFrames(1);
    blinker.Blink(3, 2);
    std::string shown;
    for (int i = 0; i < 8; ++i) {
        shown += sprite.GetSpriteName().substr(0, 1);
        // Two blinks a second make a half period of 0.25 seconds, so each step shows the next
        // picture.
        RunFrame(0.25f);
    }
    // Three blinks fill six readings, beginning with the bright picture at once, and the last two
    // stay dark.
    EXPECT_EQ(shown, "bdbdbddd");
}

TEST_F(WidgetsTest, TurnsWithThePhone) {
    auto& rotation = object.Add<ParallaxRotation>();
    // The first reading becomes the reference, so holding the phone at 10 degrees is no tilt yet.
    GetPhone().gyroscope = {true, FromEuler(0, 10, 0)};
    RunFrames(1);
    GetPhone().gyroscope.attitude = FromEuler(0, 25, 0);
    RunFrames(1);
    // From 10 to 25 degrees is 15, half of the limit of 30, and half of the 4 degrees for a full
    // tilt is 2.
    EXPECT_NEAR(object.GetLocalAngles().y, 2, 0.01f);
    rotation.fakeXParallax = 1;
    RunFrames(1);
    // The fake value of 1 stands for a full tilt, which is 2 degrees about x.
    EXPECT_NEAR(object.GetLocalAngles().x, 2, 0.01f);
}

TEST_F(WidgetsTest, TheGyroTiltIsLimitedAndSinksBack) {
    ParallaxGyroMonitor monitor;
    Gyroscope& gyroscope = GetPhone().gyroscope;
    gyroscope = {true, FromEuler(0, 10, 0)};
    monitor.Update();
    // The yaw turns by 15 of 30 degrees and gives 0.5. The pitch of -45 would give -1.5 and is
    // held at -1.
    gyroscope.attitude = FromEuler(-45, 25, 0);
    monitor.Update();
    EXPECT_NEAR(monitor.ValueX(), 0.5, 0.001);
    EXPECT_EQ(monitor.RotationValue().x, -1);

    UserData::Instance().MotionEnabled = false;
    monitor.Update();
    // Switched off, the tilt is zero at once and doesn't sink slowly.
    EXPECT_EQ(monitor.Value(), Vec3(0));
    UserData::Instance().MotionEnabled = true;
    RunFrames(1);
    // The phone is held still here, so each update brings the reference closer to it and leaves
    // less tilt.
    for (int frame = 0; frame < 60; ++frame) monitor.Update();
    EXPECT_LT(glm::length(monitor.Value()), 0.02);
}

TEST_F(WidgetsTest, ChangesTheColourOfAnOutline) {
    auto& tween = object.Add<TweenLabelEffectColor>();
    tween.SetValue(Colour::red);
    // Without a label the red is dropped, and reading gives the black that stands for none.
    EXPECT_EQ(tween.GetValue(), Colour::black) << "there is no label";
    auto& label = SceneObject::Create("label", &object).Add<Label>();
    tween.to = Colour::red;
    // The label is on a child, and was added after the tween, yet it is found.
    tween.JumpToEnd();
    EXPECT_EQ(label.GetEffectColour(), Colour::red);
}

}  // namespace
}  // namespace game
