/*
 * Tests the temporary panel, the control set, the instruction window and the pointer on a
 * simulated UI. Time only passes when a test runs frames, so each wait is chosen against the
 * durations in the code, above all the half second for which a closing window waits for its next
 * text. The tests check what the player would notice: depths, alphas, texts and positions, and
 * that borrowed controls get their old state back.
 */
#include "dungeon/hud/tutorial/TutorialControlSet.h"
#include "dungeon/hud/tutorial/TutorialInstructionsUI.h"
#include "dungeon/hud/tutorial/TutorialPointerUI.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

// Helpers that build widgets and let time pass in fixed steps.
class TutorialTest : public ScreenTest {
protected:
    SceneObject& AddWidget(const char* name, const Vec3& place = Vec3(0)) {
        SceneObject& object = SceneObject::Create(name, &ui.GetSceneObject());
        object.Add<TextureWidget>().SetSize(100, 100);
        object.SetLocalPosition(place);
        return object;
    }
    // Runs 20 frames per second: 0.2 seconds are 4 frames of 0.05.
    static void Wait(float seconds) { RunFrames(static_cast<int>(seconds * 20), 0.05f); }
    // The window can be dismissed only if there is an action. The wait is shorter than the half
    // second before a fade, so a Show straight after HideInstructions finds the window still open.
    static void Show(const char* text, ScreenSide side, const QZ::Action<>& onDismiss = {}) {
        TutorialInstructionsUI::ShowInstructions(text, side, Vec2(0), false, bool(onDismiss), onDismiss);
        Wait(0.2f);
    }
    // Gives an empty text if there is no window.
    static std::string Shown() {
        auto* window = TutorialInstructionsUI::Current();
        return window ? window->instructionsLabel->GetText() : "";
    }
};

TEST_F(TutorialTest, ATemporaryPanelGivesEverythingBack) {
    SceneObject& plain = AddWidget("plain");
    SceneObject& other = AddWidget("other");
    SceneObject& own = AddWidget("own");
    own.Add<Panel>().depth = 5;
    UITemporaryPanel& panel = *UITemporaryPanel::CreateTemporaryPanel();
    // The first child lies one above the panel's own depth of 100.
    int depth = 101;
    for (SceneObject* object : {&plain, &other, &own}) {
        panel.AddChild(object);
        EXPECT_EQ(object->Get<Panel>()->depth, depth++);
    }
    panel.RemoveChild(&plain);
    // The added panel has to be gone at once, before another frame runs.
    EXPECT_EQ(plain.Get<Panel>(), nullptr);
    panel.Dispose();
    // A second call must neither fail nor restore anything again.
    panel.Dispose();
    EXPECT_EQ(other.Get<Panel>(), nullptr);
    // A panel that the object had before stays, with its old depth.
    EXPECT_EQ(own.Get<Panel>()->depth, 5);
    RunFrame(0.05f);
}

TEST_F(TutorialTest, AControlSetLiftsItsControlsOutOfADarkScreen) {
    SceneObject& button = AddWidget("button");
    SceneObject& pointer = AddWidget("pointer");
    pointer.Add<TutorialPointerUI>();
    TutorialControlSet& controls = TutorialControlSet::Create(0.5f, 1);
    // Turns false when the set is destroyed, which the end of the test relies on.
    const Ref<SceneObject> set = &controls.GetSceneObject();
    controls.AddControls({&button, nullptr, &pointer});
    stack.EnStack(controls, false);
    // Half of the fade of one second, hence an alpha of about 0.5. The tolerance allows for two
    // frames.
    Wait(0.5f);
    EXPECT_GT(button.Get<Panel>()->depth, 100);
    EXPECT_NEAR(pointer.Get<Widget>()->GetAlpha(), 0.5f, 0.1f);
    Wait(1);
    EXPECT_EQ(pointer.Get<Widget>()->GetAlpha(), 1);
    SceneObject* blocker = ui.GetSceneObject().FindName("InputBlocker(Clone)");
    ASSERT_TRUE(blocker);
    // The alpha given to Create must last, although the template has a fade of its own.
    EXPECT_EQ(blocker->GetBelow<Widget>()->GetAlpha(), 0.5f);

    stack.BackStack();
    Wait(0.1f);
    EXPECT_EQ(button.Get<Panel>(), nullptr);
    EXPECT_FALSE(set);
    EXPECT_FALSE(ui.GetSceneObject().FindName("InputBlocker(Clone)"));
}

TEST_F(TutorialTest, WithoutAFadePointersAreThereAtOnce) {
    SceneObject& pointer = AddWidget("pointer");
    pointer.Add<TutorialPointerUI>();
    // A duration of 0 must lead straight to full opacity.
    TutorialControlSet& controls = TutorialControlSet::Create(0, 0);
    controls.AddControls({&pointer});
    stack.EnStack(controls, false);
    Wait(0.1f);
    EXPECT_EQ(pointer.Get<Widget>()->GetAlpha(), 1);
}

TEST_F(TutorialTest, OneWindowShowsOneInstructionAfterTheOther) {
    // Left is treated as the middle, so the next text finds its window at the same position.
    Show("One", ScreenSide::Left);
    const Ref<TutorialInstructionsUI> window = TutorialInstructionsUI::Current();
    Show("Two", ScreenSide::Center);
    EXPECT_EQ(TutorialInstructionsUI::Current(), window.Get());
    EXPECT_EQ(Shown(), "Two");

    TutorialInstructionsUI::HideInstructions(10);
    // Together with HideInstructions this is still within the half second, so "Three" interrupts
    // the fade.
    Wait(0.2f);
    Show("Three", ScreenSide::Top);
    // Longer than the half second, to show that the interrupted fade does not destroy the window
    // later.
    Wait(2);
    EXPECT_EQ(Shown(), "Three") << "the next text keeps the window";

    Show("Below", ScreenSide::Bottom);
    EXPECT_EQ(Shown(), "Three") << "the one in the middle has to go first";
    TutorialInstructionsUI::HideInstructions(10);
    Wait(2);
    EXPECT_EQ(Shown(), "Below");
}

TEST_F(TutorialTest, AnInstructionIsDroppedIfItsStepEndsBeforeItAppears) {
    Show("One", ScreenSide::Center);
    TutorialInstructionsUI::HideInstructions(10);
    Show("Below", ScreenSide::Bottom);
    // The first window is still closing here, so this call is meant for "Below", which waits.
    TutorialInstructionsUI::HideInstructions(10);
    Wait(3);
    EXPECT_EQ(Shown(), "");
}

TEST_F(TutorialTest, AnInstructionThatComesLaterLiesOverTheDarkScreenToo) {
    Show("One", ScreenSide::Center);
    TutorialInstructionsUI::HideInstructions(10);
    Show("Below", ScreenSide::Bottom);
    TutorialControlSet& controls = TutorialControlSet::Create(0.5f, 0);
    // The current window is still that of "One". The window of "Below" is created after the dark
    // screen, and has to find its place above it by itself.
    controls.AddControls({&TutorialInstructionsUI::Current()->GetSceneObject()});
    stack.EnStack(controls, false);
    Wait(3);
    ASSERT_EQ(Shown(), "Below");
    const Panel& window = *TutorialInstructionsUI::Current()->GetSceneObject().Get<Panel>();
    const Panel& dark = *ui.GetSceneObject().FindName("InputBlocker(Clone)")->Get<Panel>();
    // The sorting order decides first, and the depth only between equal orders.
    EXPECT_GT(std::pair(window.sortingOrder, window.depth), std::pair(dark.sortingOrder, dark.depth));
}

TEST_F(TutorialTest, TheNextInstructionCanBeDismissedToo) {
    int first = 0, second = 0;
    Show("One", ScreenSide::Center, [&] { ++first; });
    TutorialInstructionsUI::HideInstructions(10);
    Show("Two", ScreenSide::Center, [&] { ++second; });
    // The press and the release need a frame each, since the window looks for the beginning of a
    // touch before its end. The additional frame would reveal a second report of the same tap.
    GetInput().PressFinger(0, {20, 20});
    RunFrame(0.05f);
    GetInput().Release(0);
    RunFrames(2, 0.05f);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
}

TEST_F(TutorialTest, APointerStandsBetweenTheMiddleAndItsTarget) {
    auto& pointer = AddWidget("pointer").Add<TutorialPointerUI>();
    pointer.upDownPointer = &SceneObject::Create("up", &pointer.GetSceneObject());
    pointer.leftRightPointer = &SceneObject::Create("left", &pointer.GetSceneObject());
    struct Case {
        Vec3 target;
        float angle;
        bool isUpDown, isMirrored;
    };
    // Straight up, to the right, and to the lower left. In the last case, atan2(100, -300) is
    // 161.565 degrees, negated because the target is below the middle, and mirrored because it is
    // at least 135.
    for (const Case& item : {Case{{0, 400, 0}, 90, true, false},
                             {{300, 0, 0}, 0, false, false},
                             {{-300, -100, 0}, -161.565f, false, true}}) {
        SceneObject& target = AddWidget("target", item.target);
        pointer.SetTarget(&target, 0.1f);
        // SetTarget has already placed the pointer. Another update must not turn the mirrored
        // picture back.
        pointer.UpdatePosition();
        const SceneObject& object = pointer.GetSceneObject();
        // Angles that differ by full turns are equal: 198.435 and -161.565 are 360 apart, which
        // leaves 0.
        EXPECT_NEAR(std::remainder(object.GetLocalAngles().z - item.angle, 360), 0, 0.1f);
        EXPECT_EQ(pointer.upDownPointer->IsActive(), item.isUpDown);
        EXPECT_EQ(object.GetLocalScale().y < 0, item.isMirrored);
        EXPECT_NEAR(glm::length(Vec2(target.GetPosition())) - glm::length(Vec2(object.GetPosition())), 0.1f, 0.001f);
    }
}

}  // namespace
}  // namespace game
