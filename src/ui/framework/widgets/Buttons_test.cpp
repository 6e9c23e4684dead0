/*
 * Plays input to several button components, through a simulated user or by calling their handlers,
 * and checks which objects are shown, which events arrive and which sounds are posted. The fixture
 * has one widget, to which each of its tests adds the component in question.
 */
#include "engine/audio/Sounds.h"
#include "engine/testing/UITest.h"
#include "engine/ui/controls/Button.h"
#include "shell/audio/CorvaneUIPlaySound.h"
#include "ui/framework/widgets/CorvaneUIButtonController.h"
#include "ui/framework/widgets/UIObjectToggle.h"
#include "ui/framework/widgets/UIPressButton.h"
#include "ui/framework/widgets/UITooltipButton.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

class ButtonsTest : public UITest {
protected:
    SceneObject& object = AddWidget("button").GetSceneObject();
};

TEST_F(ButtonsTest, APressedButtonIsAnotherObject) {
    auto& button = object.Add<UIPressButton>();
    button.m_Normal = &SceneObject::Create("normal", &object);
    button.m_Pressed = &SceneObject::Create("pressed", &object);
    int clicks = 0;
    button.onClick.Add([&] { ++clicks; });
    user.Press("button");
    EXPECT_FALSE(button.m_Normal->IsActive());
    user.Release();
    EXPECT_TRUE(button.m_Normal->IsActive());
    EXPECT_FALSE(button.m_Pressed->IsActive());
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonsTest, AToggleBeginsAnewWhenItIsShownAgain) {
    auto& toggle = object.Add<UIObjectToggle>();
    toggle.target = &SceneObject::Create("target");
    user.Click("button");
    EXPECT_FALSE(toggle.target->IsActive());
    // The click has left the target hidden, so only the toggle's reset can bring it back.
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_TRUE(toggle.target->IsActive());
}

TEST_F(ButtonsTest, ALongPressIsNoTap) {
    auto& button = object.Add<UITooltipButton>();
    std::string heard;
    button.LongPressStartEvent = [&](auto&) { heard += "start "; };
    button.LongPressEndEvent = [&](auto&) { heard += "end "; };
    button.TapEvent = [&](auto&) { heard += "tap "; };
    // Presses of 0.1, 0.3 and 0.6 seconds. By 0.3 the long press has started but a release still
    // counts as a tap too; by 0.6 it no longer does.
    const std::pair<int, std::string> cases[] = {{1, "tap "}, {3, "start end tap "}, {6, "start end "}};
    for (const auto& [frames, expected] : cases) {
        heard.clear();
        button.OnPress(true);
        RunFrames(frames, 0.1f);
        button.OnPress(false);
        EXPECT_EQ(heard, expected) << frames;
    }
}

TEST_F(ButtonsTest, SoundsFollowTheirTrigger) {
    auto& sound = object.Add<CorvaneUIPlaySound>();
    // Clears what was posted before, so that the count is the click's alone.
    TakePostedSounds();
    user.Click("button");
    EXPECT_THAT(TakePostedSounds(), SizeIs(1));

    sound.trigger = SoundTrigger::OnPress;
    sound.OnPress(true);
    // A second press without a release between them must stay silent.
    sound.OnPress(true);
    EXPECT_THAT(TakePostedSounds(), SizeIs(1));
    // Released first, or the silence below could come from the repeated press and not from the
    // button that can't be clicked.
    sound.OnPress(false);
    object.Add<Button>().SetClickable(false);
    sound.OnPress(true);
    EXPECT_THAT(TakePostedSounds(), IsEmpty());
}

using HudButtonTest = ScreenTest;

TEST_F(HudButtonTest, APartOfTheHudIsMadeOnce) {
    auto& button = SceneObject::Create("button").Add<CorvaneUIButtonController>();
    button.UITemplate = "UITooltipButton";
    button.uiType = eUIType::Dynamic;
    button.OnButtonClick();
    // No frame runs between the two clicks, so the second must already find what the first one
    // made.
    button.OnButtonClick();
    EXPECT_THAT(ui.GetSceneObject().GetAllBelow<UITooltipButton>(Search::All), SizeIs(1));
}

}  // namespace
}  // namespace game
